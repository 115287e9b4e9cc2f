#include <cstdio>

#include "core/registry/ObjectRegistration.h"
#include "core/space/BoundingBoxComponent.h"
#include "dog/actions/digging/DogDenController.h"
#include "dog/actions/postures/SleepBehavior.h"
#include "dog/body/hub/LegController.h"
#include "dog/mind/behaviors/DogBehaviorBase.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "dog/mind/decision/DogAI.h"
#include "dog/mind/distractions/DistractionBase.h"
#include "dog/mind/fixations/FixationBase.h"
#include "dog/registry/roster/DogRegistration.h"

/// Watches what all dogs do with their time. Report prints it as a table, and a diary each deed as it ends, with what
/// put it into the dog's head, and who gets nowhere; the other fields are for scripts.
class BehaviorCensus : public Component {
 public:
  void EachFrame() override {
    const std::vector<Ref<Object>> dogs = Global<DogRegistration>()->GetAllDogs();
    for (const Ref<Object>& dog : dogs) Watch(*dog);
    for (const Ref<Object>& dog : dogs)
      for (const Ref<Object>& other : dogs)
        if (dog != other) Compare(*dog, *other);
  }

  void Report() const {
    std::vector<std::pair<std::string, Tally>> rows(tallies.begin(), tallies.end());
    std::ranges::stable_sort(rows, std::greater(), [](const auto& row) { return row.second.seconds; });
    std::string never;
    std::printf("%-26s %7s %5s %8s  %s\n", "behaviour", "time", "runs", "longest", "cut short at");
    for (const auto& [name, tally] : rows) {
      if (tally.seconds == 0 && tally.runs == 0) {
        never += " " + name;
        continue;
      }
      std::printf("%-26s %6.2f%% %5d %7.0fs", name.c_str(), 100 * tally.seconds / dogSeconds, tally.runs,
                  tally.longest);
      for (const auto& [step, count] : tally.interruptions) std::printf("  %s %d", step.c_str(), count);
      std::printf("\n");
    }
    std::printf(
        "never:%s\nlongest idle %.0f s, longest stuck %.0f s, lowest hunger %.2f, longest starved beside a dispenser "
        "%.0f s\nmean",
        never.c_str(), longestIdle, longestStuck, lowestHunger, longestStarved);
    for (const auto& [need, sum] : needSums) std::printf("  %s %.2f", NameOf(need).c_str(), sum / dogSeconds);
    std::printf("\ncommands");
    for (const auto& [end, count] : commandEnds) std::printf("  %s %d", end.c_str(), count);
    std::printf("\nothers that do the same as a dog %.2f, that crowd round it %.2f\n", imitators / dogSeconds,
                neighbours / dogSeconds);
  }

 private:
  static constexpr const char* betweenTwo = "(between two)";
  static constexpr const char* told = "told to";
  static constexpr float longWait = 20;  // seconds of walking on the spot that belong into the diary
  static constexpr float headway = 3;    // metres; less may be a struggle on the spot

  struct Tally {
    double seconds = 0;
    float longest = 0;
    int runs = 0;
    std::map<std::string, int> interruptions;  // by step
  };
  struct Watched {
    float sameFor = 0, stuckFor = 0;  // seconds
    Ref<DogBehaviorBase> behavior;
    std::string target, reason;
    bool hasLeftCommand = false;  // just now, and not because it was done
    Vector3 place;
    float starvedFor = 0;
  };

  static std::string ReasonFor(const DogAI& ai) {
    if (ai.IsObeying()) return told;
    const auto& distraction = ai.GetCurrentDistraction();
    const auto& fixation = ai.GetCurrentFixation();
    if (distraction && distraction->IsRunningBehavior()) return distraction->Name();
    if (fixation && fixation->IsRunningBehavior()) return "on its mind: " + NameOf(fixation->GetType());
    return "";
  }

  void WriteDiary(const DogAI& ai, const DogBehaviorBase& behavior, bool isNatural) const {
    const Watched& seen = watched.at(ai.object);
    const std::optional<DogAction> step = behavior.GetCurrentStep();
    std::printf("%6.0f %4.0fs  %-16s %-24s %-16s %-22s %s\n", object->world.clock.now - seen.sameFor, seen.sameFor,
                ai.object->name.c_str(), behavior.Name().c_str(), seen.target.c_str(), seen.reason.c_str(),
                isNatural ? ""
                : step    ? ("cut short at " + NameOf(*step)).c_str()
                          : "cut short at the end");
  }

  void Meet(DogAI& ai) {
    for (const Ref<DogBehaviorBase>& behavior : ai.GetAllBehaviors()) tallies[behavior->Name()];
    ai.behaviorFinished.Listen(this, [this, dog = Ref(&ai)](const DogBehaviorBase& behavior, bool isNatural) {
      if (keepsDiary) WriteDiary(*dog, behavior, isNatural);
      ++tallies[behavior.Name()].runs;
      neverRun = int(std::ranges::count_if(tallies, [&](const auto& row) {
        return row.second.runs == 0 && row.first != betweenTwo && !std::ranges::count(excused, row.first);
      }));
      const std::optional<DogAction> step = behavior.GetCurrentStep();
      if (!isNatural) ++tallies[behavior.Name()].interruptions[step ? NameOf(*step) : "end"];
      Watched& seen = watched[dog->object];
      if (seen.reason != told) return;
      seen.hasLeftCommand = !isNatural;
      if (isNatural) ++commandEnds["done"];
    });
  }

  void Watch(Object& dog) {
    const float seconds = FrameSeconds();
    DogAI& ai = *dog.Get<DogAI>();
    if (ai.GetAllBehaviors().empty()) return;
    if (!watched.contains(&dog)) Meet(ai);
    Watched& seen = watched[&dog];

    const Ref<DogBehaviorBase> behavior = ai.GetCurrentBehavior();
    seen.sameFor = std::exchange(seen.behavior, behavior) == behavior ? seen.sameFor + seconds : 0;
    if (behavior && seen.sameFor == 0) {
      seen.target = behavior->GetTarget() ? behavior->GetTarget()->Root().name : "";
      seen.reason = ReasonFor(ai);
    }
    if (std::exchange(seen.hasLeftCommand, false)) ++commandEnds[behavior ? "left for " + seen.reason : "given up"];
    Tally& tally = tallies[behavior ? behavior->Name() : betweenTwo];
    tally.seconds += seconds;
    tally.longest = std::max(tally.longest, seen.sameFor);
    if (!behavior) longestIdle = std::max(longestIdle, seen.sameFor);

    const LegController& hub = *dog.Get<LegController>();
    if ((hub.bodyFront->Position() - seen.place).Length() > headway) {
      seen.place = hub.bodyFront->Position();
      seen.stuckFor = 0;
    }
    const float before = seen.stuckFor;
    if (hub.IsWalking()) seen.stuckFor += seconds;
    longestStuck = std::max(longestStuck, seen.stuckFor);
    if (keepsDiary && int(seen.stuckFor / longWait) > int(before / longWait))
      std::printf("%6.0f        %-16s got nowhere for %.0f s at %.1f %.1f %.1f, wants %s %s\n", object->world.clock.now,
                  dog.name.c_str(), seen.stuckFor, seen.place.x, seen.place.y, seen.place.z,
                  behavior ? behavior->Name().c_str() : "nothing", seen.target.c_str());

    if (dog.Get<SleepBehavior>()->IsSleeping() && dog.Get<DogDenController>()->IsInDen()) sleepInDens += seconds;
    dogSeconds += seconds;
    for (const Need need : realNeeds) needSums[need] += ai.Brain().GetPercentageValueForNeed(need) * seconds;
    lowestHunger = std::min(lowestHunger, ai.Brain().GetCurrentHunger());
    seen.starvedFor = ai.Brain().GetCurrentHunger() == 0 && IsBesideDispenser(dog) ? seen.starvedFor + seconds : 0;
    longestStarved = std::max(longestStarved, seen.starvedFor);
  }

  static bool IsBesideDispenser(Object& dog) {
    const auto RoomOf = [](Object& thing) { return thing.GetOrAdd<BoundingBoxComponent>()->GetRoomUID(true); };
    const std::optional<uint64_t> room = RoomOf(dog);
    return room && std::ranges::any_of(ObjectRegistration::registryRef->GetAllObjectsForTag(TagsEnum::FOOD_DISPENSOR),
                                       [&](const Ref<Object>& dispenser) { return RoomOf(*dispenser) == room; });
  }

  void Compare(const Object& dog, const Object& other) {
    static constexpr float crowding = 3;  // metres
    const auto DeedOf = [](const Object& doer) { return doer.Get<DogAI>()->GetCurrentBehavior(); };
    const auto ChestOf = [](const Object& body) { return body.Get<LegController>()->bodyFront->Position(); };
    if (DeedOf(dog) && DeedOf(other) && DeedOf(dog)->Name() == DeedOf(other)->Name()) imitators += FrameSeconds();
    if ((ChestOf(dog) - ChestOf(other)).Length() < crowding) neighbours += FrameSeconds();
  }

  bool keepsDiary = false;
  float longestIdle = 0;   // seconds without any behaviour
  float longestStuck = 0;  // seconds of walking, in one or many walks, without making headway
  float lowestHunger = 1;
  float longestStarved = 0;          // seconds with an empty stomach, in the room of a food dispenser
  std::vector<std::string> excused;  // behaviours for which the scene lacks something
  int neverRun = -1;                 // of the others; known when the first has ended
  float sleepInDens = 0;             // seconds, of all dogs together
  FIELDS(keepsDiary, longestIdle, longestStuck, lowestHunger, longestStarved, excused, neverRun, sleepInDens)
  CALLS(Report)

  std::map<std::string, Tally> tallies;
  std::map<Ref<Object>, Watched> watched;
  std::map<Need, double> needSums;
  std::map<std::string, int> commandEnds;
  double dogSeconds = 0, imitators = 0, neighbours = 0;
};
COMPONENT(BehaviorCensus)
