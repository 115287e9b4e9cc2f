#include "Kennel.h"
#include "dog/actions/acts/MindLink.h"
#include "dog/actions/acts/RuckusBehavior.h"
#include "dog/actions/acts/ShakeObjectBehavior.h"
#include "dog/actions/acts/TeeterBehavior.h"
#include "dog/actions/acts/ThrowObjectBehavior.h"
#include "dog/actions/developer/ActTrial.h"
#include "dog/actions/postures/LieDownBehavior.h"
#include "dog/actions/voice/DeathKnellBehavior.h"
#include "dog/actions/voice/HowlBehavior.h"
#include "dog/body/developer/DogTrials.h"
#include "dog/body/feelings/DogParticleController.h"
#include "dog/body/head/DogNoises.h"
#include "dog/body/legs/Limb.h"
#include "engine/sound/Sound.h"

using Acts = Kennel;

TEST_F(Acts, TheBaseDogCanDoThemAllAndStandsAfterwards) {
  for (const std::string& act : ActTrial::Acts()) {
    const Ref<Object> dog = Grow();
    const Ref<ActTrial> trial = dog->Add<ActTrial>();
    trial->Perform(act);
    while (trial->result.isFit && !trial->isOver) Wait(1);
    EXPECT_TRUE(trial->result.isGood || !trial->result.isFit) << act;
    dogs->StoreDog(ID(dog));
    Frame();
  }
  EXPECT_EQ(Errors(), "");
}

/// Metres that a dog's chest goes in three seconds, on average sizes, and how far it gets by that.
struct Restlessness {
  float way = 0, distance = 0;
};

template <class Act>
static Restlessness RestlessnessOf(const GrownDog& dog, int number, void (*begin)(Act&)) {
  DogTrial trial(dog, number, TrialHeading(number));
  trial.dog->Get<DogAI>()->SetEnabled(false);
  trial.TickFor(1);
  begin(*trial.dog->Get<Act>());
  trial.TickFor(2);  // the jolt at the start is over
  Restlessness found;
  const Vector3 start = trial.hub->bodyFront->Position();
  for (int step = 0; step < 150; ++step) {
    const Vector3 before = trial.hub->bodyFront->Position();
    trial.Tick();
    found.way += (trial.hub->bodyFront->Position() - before).Length() / trial.scale;
  }
  found.distance = ((trial.hub->bodyFront->Position() - start) * Vector3{1, 0, 1}).Length() / trial.scale;
  return found;
}

TEST(ActsTest, ARuckusGoesOnAndASlowDanceStaysInItsPlace) {
  const auto IsWild = [](int number) {
    const auto begin = [](RuckusBehavior& ruckus) { ruckus.RequestRuckus(); };
    return RestlessnessOf<RuckusBehavior>(BredDog(number), number, begin).way > 1;
  };
  const auto StaysThere = [](int number) {
    const auto begin = [](TeeterBehavior& dance) { dance.RequestTeeter(false); };
    const Restlessness seen = RestlessnessOf<TeeterBehavior>(RandomGrownDog(number), number, begin);
    return seen.way > 0.2f && seen.distance < 1;
  };
  EXPECT_GE(std::ranges::count(Collect<char>(16, IsWild), 1), 12);
  EXPECT_GE(std::ranges::count(Collect<char>(16, StaysThere), 1), 14);
}

TEST_F(Acts, CompleteOnceGoOnAfterwardsAndUndoOnlyTheirOwnWork) {
  const Ref<Object> dog = Grow();
  LieDownBehavior& lying = *dog->Get<LieDownBehavior>();
  const std::vector<LegStructure>& legs = dog->Get<LegController>()->GetAllLegStructures();
  legs[0].limb->RequestSleep();
  lying.RequestLieDown(count);
  lying.RequestLieDown([] { FAIL() << "a second request keeps the first callback"; });
  EXPECT_TRUE(Log::Has("Attempting to lie down but"));
  Wait(0.7f);
  EXPECT_EQ(calls, 0);
  Wait(2);
  EXPECT_EQ(calls, 1);
  EXPECT_TRUE(legs[1].limb->IsSuppressed());
  lying.RequestStandUp();
  EXPECT_TRUE(legs[0].limb->IsSuppressed());
  EXPECT_FALSE(legs[1].limb->IsSuppressed());

  lying.RequestLieDown(count);
  lying.RequestStandUp();
  Wait(1);
  EXPECT_EQ(calls, 1) << "a stop drops the callback";
}

TEST_F(Acts, ADogHasRoomToRollOverWithAThingInItsMouthAndWhereItLies) {
  const Ref<Object> dog = Grow();
  const auto HasRoom = [&] { return !MindLink(*dog).IsSideBlocked(1) || !MindLink(*dog).IsSideBlocked(-1); };
  dog->Get<MouthController>()->GrabObject(LayBefore(dog, "Items/Toys/Rope"), true);
  Wait(1);
  EXPECT_TRUE(HasRoom());
  dog->Get<MouthController>()->DropObject();
  dog->Get<LieDownBehavior>()->RequestLieDown();
  Wait(5);
  EXPECT_TRUE(HasRoom());
  for (const float side : {-1.f, 1.f}) {
    const Ref<Object> wall = world.Make("Wall");
    wall->layer = Layers::placedPhysicsObjectLayer;
    wall->SetPosition(dog->Get<LegController>()->bodyFront->Position() + Vector3{0, 0, 1.5f * side});
    wall->Add<BoxCollider>()->SetShape({{}, {5, 2, 0.5f}});
  }
  EXPECT_FALSE(HasRoom());
}

TEST_F(Acts, ThrowAndShakeReportEveryEnd) {
  const Ref<Object> dog = Grow();
  Ref<Object> toy = LayBefore(dog, bone);
  dog->Get<ThrowObjectBehavior>()->RequestThrow(toy, count);
  dog->Get<ThrowObjectBehavior>()->RequestThrow(toy, count);
  EXPECT_EQ(calls, 1) << "refused";
  Log::Clear();
  Wait(0.3f);
  toy->Remove();
  Wait(1);
  EXPECT_EQ(calls, 2) << "the toy is gone";

  toy = LayBefore(dog, bone);
  dog->Get<ShakeObjectBehavior>()->RequestShake(toy, count);
  Wait(0.7f);
  dog->Get<MouthController>()->DropObject();
  Wait(0.1f);
  EXPECT_EQ(calls, 3) << "the toy was taken away";
  EXPECT_EQ(dog->Get<LegController>()->GetNumPlantedLegs(), 0);
  EXPECT_EQ(Errors(), "");
}

TEST_F(Acts, ADogThatSurvivesItsKnellCanHowlAgain) {
  const Ref<Object> dog = Grow();
  dog->Get<DeathKnellBehavior>()->RequestDeathKnell();
  Wait(4.5f);
  dog->Get<DeathKnellBehavior>()->RequestStopDeathKnell(false);
  Wait(1);
  dog->Get<HowlBehavior>()->RequestHowl(count);
  Wait(dog->Get<DogNoises>()->GetHowlTimer() - 0.1f);
  EXPECT_EQ(calls, 0) << "the howl is heard out";
  Wait(1);
  EXPECT_EQ(calls, 1);
  EXPECT_EQ(Errors(), "");
}

TEST_F(Acts, TheMouthHoldsByAJointUntilAHardPull) {
  const Ref<Object> dog = Grow(), toy = LayBefore(dog, bone);
  MouthController& mouth = *dog->Get<MouthController>();
  mouth.GrabObject(toy, true, count);
  Wait(1);
  EXPECT_EQ(calls, 1);
  EXPECT_FALSE(toy->Parent());
  EXPECT_LT((ObjectUtil::GetObjCenter(toy) - mouth.MouthPosition(0)).Length(), 0.7f);
  EXPECT_FLOAT_EQ(mouth.GetCarriedWeight(), toy->Get<Body>()->mass);
  toy->Get<Body>()->AddForce({-20000, 0, 0});
  Wait(0.1f);
  EXPECT_FALSE(mouth.IsCarryingObject());
  EXPECT_FALSE(ObjectConnectionsManager::IsObjectGrabbedByDog(dog, toy));
  EXPECT_EQ(Errors(), "");
}

TEST_F(Acts, EachDogHasOneVoiceOfItsOwn) {
  const Ref<DogNoises> rex = Grow()->Get<DogNoises>(), bello = Grow({0, 0, 8})->Get<DogNoises>();
  rex->RequestHowl();
  rex->RequestBark();
  bello->RequestHowl();
  EXPECT_FALSE(rex->IsVocalizationPlaying("dog_bark"));
  rex->StopCurrentVocalization();
  Wait(0.3f);
  EXPECT_TRUE(bello->IsVocalizationPlaying("dog_howl"));

  rex->object->SetLocalScale({0.5f, 0.5f, 0.5f});
  rex->GenerateSoundPalette();
  rex->UpdateVoiceSetIndex(3);
  rex->RequestBark();
  const PlayingSound bark = world.Get<Sound>().Playing().back();
  EXPECT_EQ(bark.Id(), "dog_bark_4");
  EXPECT_GT(bark.Pitch(), 1.2f);
}

TEST_F(Acts, OneMoodShowsAtATime) {
  DogParticleController& effects = *Grow()->Get<DogParticleController>();
  EXPECT_GT(effects.RequestHappyUpdateParticles(), 0);
  const int sleep = effects.RequestSleepParticlesStart();
  Wait(1);
  EXPECT_EQ(effects.RequestAngryUpdateParticles(), -1);
  Wait(1.1f);
  EXPECT_GT(effects.RequestAngryUpdateParticles(), sleep);
  EXPECT_TRUE(world.Find("SleepParticles"));
  effects.RequestParticlesEnd(sleep);
  Frame();
  EXPECT_FALSE(world.Find("SleepParticles"));
}
