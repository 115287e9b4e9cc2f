#include "dog/actions/developer/ActTrial.h"

#include "core/objects/ObjectUtil.h"
#include "core/registry/ObjectRegistration.h"
#include "dog/actions/acts/RuckusBehavior.h"
#include "dog/actions/acts/ShakeObjectBehavior.h"
#include "dog/actions/acts/TeeterBehavior.h"
#include "dog/actions/acts/ThrowObjectBehavior.h"
#include "dog/actions/digestion/BarfBehavior.h"
#include "dog/actions/digestion/ChokeOnFoodBehavior.h"
#include "dog/actions/digestion/EatBehavior.h"
#include "dog/actions/floating/FlyBehavior.h"
#include "dog/actions/postures/GroundGoofBehavior.h"
#include "dog/actions/postures/LieDownBehavior.h"
#include "dog/actions/postures/PlayBow.h"
#include "dog/actions/postures/PlayDeadBehavior.h"
#include "dog/actions/postures/RollOverBehavior.h"
#include "dog/actions/postures/SitBehavior.h"
#include "dog/actions/postures/SleepBehavior.h"
#include "dog/actions/voice/BarkBehavior.h"
#include "dog/actions/voice/DeathKnellBehavior.h"
#include "dog/actions/voice/HowlBehavior.h"
#include "dog/actions/voice/SneezeBehavior.h"
#include "dog/body/appendages/WingController.h"
#include "dog/body/head/DogNoises.h"
#include "dog/body/head/MouthController.h"
#include "dog/body/hub/LegController.h"
#include "dog/mind/decision/DogAI.h"
#include "engine/physics/Collider.h"

namespace {

/// The dog of a trial, the thing before it, and whom to tell of completion.
struct Stage {
  Object& dog;
  Ref<Object> toy;
  Callback done;
  template <class T>
  T& The() const {
    return *dog.Get<T>();
  }
};

struct TriedAct {
  std::string name;
  float seconds;
  void (*start)(const Stage&);
  void (*stop)(const Stage&);
  bool (*isGood)(const ActResult&);
  std::string thing = {};
};

bool Lies(const ActResult& seen) {
  return seen.tilt > 50 && seen.drift < 2.2f;
}
bool IsUp(const ActResult& seen) {
  return seen.tilt < 45;
}

using S = const Stage&;
using R = const ActResult&;
const std::vector<TriedAct> triedActs = {
    {"sit", 6, [](S s) { s.The<SitBehavior>().RequestSit(s.done); }, [](S s) { s.The<SitBehavior>().RequestStandUp(); },
     [](R r) { return r.slope > 15 && r.rump < 0.5f && r.mostTilt < 80 && r.drift < 1.5f; }},
    {"bow", 1.5f, [](S s) { s.The<PlayBow>().RequestPlayBow(s.done); }, [](S) {},
     [](R r) { return r.isComplete && r.leastSlope < -12 && r.mostTilt < 70; }},
    {"lie", 6, [](S s) { s.The<LieDownBehavior>().RequestLieDown(s.done); },
     [](S s) { s.The<LieDownBehavior>().RequestStandUp(); }, Lies},
    {"sleep", 16, [](S s) { s.The<SleepBehavior>().RequestSleep(s.done); },
     [](S s) { s.The<SleepBehavior>().RequestWakeUp(); }, Lies},
    {"dead", 4, [](S s) { s.The<PlayDeadBehavior>().RequestPlayDead(); },
     [](S s) { s.The<PlayDeadBehavior>().RequestStopPlayingDead(); }, Lies},
    {"knell", 4, [](S s) { s.The<DeathKnellBehavior>().RequestDeathKnell(); },
     [](S s) { s.The<DeathKnellBehavior>().RequestStopDeathKnell(false); }, [](R r) { return Lies(r) && r.wasHeard; }},
    {"roll", 4, [](S s) { s.The<RollOverBehavior>().RequestRollOver(s.done); },
     [](S s) { s.The<RollOverBehavior>().RequestStandUp(); },
     [](R r) { return r.isComplete && r.mostTilt > 145 && r.drift < 8; }},
    {"bark", 4, [](S s) { s.The<BarkBehavior>().RequestBark(); },
     [](S s) { s.The<BarkBehavior>().RequestStopBarking(); },
     [](R r) { return IsUp(r) && r.wasHeard && r.motion > 1; }},
    {"howl", 4, [](S s) { s.The<HowlBehavior>().RequestHowl(s.done); },
     [](S s) { s.The<HowlBehavior>().RequestStop(); }, [](R r) { return IsUp(r) && r.wasHeard && r.isComplete; }},
    {"sneeze", 3, [](S s) { s.The<SneezeBehavior>().RequestSneeze(s.done); },
     [](S s) { s.The<SneezeBehavior>().RequestSneezeStop(); },
     [](R r) { return IsUp(r) && r.wasHeard && r.isComplete; }},
    {"sway", 9, [](S s) { s.The<TeeterBehavior>().RequestTeeter(false); },
     [](S s) { s.The<TeeterBehavior>().RequestTeeterStop(); }, [](R r) { return r.mostTilt < 45 && r.motion > 3; }},
    {"bounce", 7, [](S s) { s.The<TeeterBehavior>().RequestTeeter(true); },
     [](S s) { s.The<TeeterBehavior>().RequestTeeterStop(); }, [](R r) { return r.mostTilt < 45 && r.motion > 5; }},
    {"ruckus", 4, [](S s) { s.The<RuckusBehavior>().RequestRuckus(); },
     [](S s) { s.The<RuckusBehavior>().RequestRuckusEnd(); }, [](R r) { return r.motion > 2 && r.drift < 10; }},
    {"goof", 6, [](S s) { s.The<GroundGoofBehavior>().RequestGoof(); },
     [](S s) { s.The<GroundGoofBehavior>().RequestGoofEnd(); }, [](R r) { return r.motion > 2 && r.drift < 10; }},
    {"barf", 3, [](S s) { s.The<BarfBehavior>().RequestBarf(s.done); },
     [](S s) { s.The<BarfBehavior>().RequestStopBarfing(); },
     [](R r) { return IsUp(r) && r.isComplete && r.motion > 0.5f; }},
    {"choke", 3, [](S s) { s.The<ChokeOnFoodBehavior>().RequestChoke(s.done); },
     [](S s) { s.The<ChokeOnFoodBehavior>().RequestStopChoking(); },
     [](R r) { return IsUp(r) && r.isComplete && r.motion > 0.5f; }},
    {"eat", 11,
     [](S s) {
       s.The<MouthController>().GrabObject(s.toy, true);
       s.The<EatBehavior>().RequestEat(s.toy);
     },
     [](S s) { s.The<EatBehavior>().RequestStopEating(true); }, [](R r) { return IsUp(r) && r.isToyGone; },
     "things/Food/Apple"},
    {"throw", 3.5f, [](S s) { s.The<ThrowObjectBehavior>().RequestThrow(s.toy, s.done); }, [](S) {},
     [](R r) { return r.isComplete && !r.holdsToy && r.toyWay > 2; }, "things/Toys/Bone"},
    {"shake", 3.5f, [](S s) { s.The<ShakeObjectBehavior>().RequestShake(s.toy, s.done); },
     [](S s) { s.The<MouthController>().DropObject(); }, [](R r) { return r.isComplete && r.holdsToy && r.motion > 3; },
     "things/Toys/Bone"},
    {"fly", 5, [](S s) { s.The<FlyBehavior>().RequestFly(); }, [](S s) { s.The<FlyBehavior>().RequestStopFlying(); },
     [](R r) { return r.lift > 1; }},
};

}  // namespace

std::vector<std::string> ActTrial::Acts() {
  std::vector<std::string> names;
  for (const TriedAct& act : triedActs) names.push_back(act.name);
  return names;
}

Ref<Object> LayBeforeMouth(Object& dog, const std::string& thing) {
  const Vector3 ahead = dog.Get<LegController>()->bodyFront->Rotation() * Vector3{-0.5f, 0, 0};
  const Vector3 above = dog.Get<MouthController>()->MouthPosition(0) + ahead;
  const Ref<Object> toy =
      dog.world.Make(Template(thing), ObjectUtil::GetStageHitpoint(dog.world, above).value_or(above));
  ObjectRegistration::registryRef->AssignID(toy, nullptr, false);
  return toy;
}

Routine ActTrial::TrialRoutine(std::string name) {
  const TriedAct& act = *std::ranges::find(triedActs, name, &TriedAct::name);
  const Ref<LegController> hub = object->Get<LegController>();
  const Ref<MouthController> mouth = object->Get<MouthController>();
  const auto Rump = [&] { return hub->bodyBack->Get<Collider>()->Bounds().Low().y; };
  object->Get<DogAI>()->SetEnabled(false);
  result.isFit = name == "fly" ? object->GetAllBelow<WingController>().size() == 2 : hub->GetLegCount() >= 4;
  const Stage stage{*object, act.thing.empty() ? nullptr : LayBeforeMouth(*object, act.thing),
                    [this] { result.isComplete = true; }};
  co_await Seconds(1);

  const Vector3 start = hub->bodyFront->Position(), toyStart = stage.toy ? stage.toy->Position() : Vector3{};
  const float standingRump = Rump();
  Vector3 lastMouth = mouth->MouthPosition(0);
  act.start(stage);
  for (float time = 0; time < act.seconds; time += StepSeconds()) {
    co_await NextStep();
    const Vector3 chest = hub->bodyFront->Position();
    result.tilt = std::acos(std::clamp((hub->bodyFront->Rotation() * Vector3{0, 1, 0}).y, -1.f, 1.f)) * 180 / pi;
    result.mostTilt = std::max(result.mostTilt, result.tilt);
    result.slope = std::asin((chest - hub->bodyBack->Position()).Normalized().y) * 180 / pi;
    result.leastSlope = std::min(result.leastSlope, result.slope);
    result.lift = std::max(result.lift, chest.y - start.y);
    result.motion +=
        (mouth->MouthPosition(0) - std::exchange(lastMouth, mouth->MouthPosition(0))).Length() / hub->GetScale();
    result.wasHeard |= object->Get<DogNoises>()->IsAnyVocalizationPlaying();
    if (stage.toy) result.toyWay = std::max(result.toyWay, (stage.toy->Position() - toyStart).Length());
  }
  result.rump = Rump() / standingRump;
  result.drift = ((hub->bodyFront->Position() - start) * Vector3{1, 0, 1}).Length();
  result.holdsToy = mouth->IsCarryingObject();
  result.isToyGone = !stage.toy;
  act.stop(stage);

  for (int second = 0; second < 10 && !result.standsAgain; ++second) {
    co_await Seconds(1);
    result.standsAgain = hub->IsValidRotation() && Rump() > 0.5f * standingRump;
  }
  result.isGood = result.standsAgain && act.isGood(result);
  isOver = true;
}
