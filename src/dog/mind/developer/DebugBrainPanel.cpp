#include "dog/mind/developer/DebugBrainPanel.h"

#include "core/objects/ObjectID.h"
#include "dog/body/developer/SideSight.h"
#include "dog/body/hub/LegController.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "dog/mind/decision/DogAI.h"
#include "dog/mind/developer/BehaviorWords.h"
#include "dog/mind/distractions/DistractionBase.h"
#include "dog/mind/fixations/FixationBase.h"
#include "dog/registry/roster/DogRegistration.h"

class DebugBrainPanel : public Component {
 public:
  void EachFrame() override {
    if (!debugEnabled) return;
    DogAI& ai = *object->Get<DogAI>();
    ApplySwitches(ai.Brain());
    MirrorBrain(ai.Brain());
    MirrorDecisions(ai);
    const LegController& hub = *object->Get<LegController>();
    isLeftObscured = SideSight::IsLeftFrontObscured(hub);
    isRightObscured = SideSight::IsRightFrontObscured(hub);
  }

 private:
  void ApplySwitches(DoggyBrain& brain) {
    const auto Apply = [&](bool& isSet, Need need, float value) {
      if (std::exchange(isSet, false)) brain.SetNeed(need, value);
    };
    Apply(makeFull, Need::Hunger, 1);
    Apply(makeHungry, Need::Hunger, std::min(brain.GetCurrentHunger(), 0.5f));
    Apply(makeStressed, Need::Stress, 0);
    Apply(makeNotStressed, Need::Stress, 1);
    Apply(makeTired, Need::Energy, 0);
    Apply(makeNotTired, Need::Energy, 1);
    Apply(makeAngry, Need::Anger, 0);
    Apply(makeNotAngry, Need::Anger, 1);
    Apply(makeBored, Need::Boredom, 0);
    Apply(makeNotBored, Need::Boredom, 1);
  }

  void MirrorBrain(const DoggyBrain& brain) {
    ageProgress = brain.GetCurrentDogAgeProgress();
    hunger = brain.GetCurrentHunger();
    stress = brain.GetCurrentStress();
    energy = brain.GetCurrentEnergy();
    anger = brain.GetCurrentAnger();
    boredom = brain.GetCurrentBoredom();
    personality = brain.personality;
    dogOpinions.clear();
    for (const auto& [id, opinion] : brain.GetDogOpinions()) {
      const SaveableDog* record = Global<DogRegistration>()->GetSaveableDogFromID(id);
      dogOpinions.push_back((record ? record->dogName : "Missing Name ") + "(" + std::to_string(id) +
                            "): " + NameOf(opinion));
    }
  }

  void MirrorDecisions(const DogAI& ai) {
    const Ref<DogBehaviorBase> behavior = ai.GetCurrentBehavior();
    currentBehavior = behavior ? behavior->Name() : "No Behavior";
    behaviorKind = behavior ? KindOf(*behavior) : "";
    awaitedNeed = "";
    if (behavior)
      for (const SerializableExitCondition& exit : behavior->exitConditions)
        if (exit.type == ExitConditionType::NEED_CONDITION) awaitedNeed = TextOf(exit.needCondition);
    currentTarget = "No Target";
    if (const Ref<Object> target = ai.GetTargetObject()) {
      const Ref<ObjectID> id = target->Root().Get<ObjectID>();
      currentTarget = target->Root().name + " : " + (id ? std::to_string(id->GetUID()) : "");
    }
    fixation = ai.GetCurrentFixation() ? NameOf(ai.GetCurrentFixation()->GetType()) : "";
    distraction = ai.GetCurrentDistraction() ? ai.GetCurrentDistraction()->ToString() : "";
  }

  bool debugEnabled = false;
  std::string currentBehavior, behaviorKind;
  std::string awaitedNeed;  // what ends the behaviour, like "Energy >= 0.97"
  std::string currentTarget, fixation, distraction;
  float ageProgress = 0;
  float hunger = 0, stress = 0, energy = 0, anger = 0, boredom = 0;
  bool makeFull = false, makeHungry = false, makeStressed = false, makeNotStressed = false, makeTired = false;
  bool makeNotTired = false, makeAngry = false, makeNotAngry = false, makeBored = false, makeNotBored = false;
  SaveableDogPersonality personality;
  std::vector<std::string> dogOpinions;
  bool isLeftObscured = false, isRightObscured = false;  // by a wall beside its chest
  FIELDS(debugEnabled, currentBehavior, behaviorKind, awaitedNeed, currentTarget, fixation, distraction, ageProgress,
         hunger, stress, energy, anger, boredom, makeFull, makeHungry, makeStressed, makeNotStressed, makeTired,
         makeNotTired, makeAngry, makeNotAngry, makeBored, makeNotBored, personality, dogOpinions, isLeftObscured,
         isRightObscured)
};
COMPONENT(DebugBrainPanel)

void AddDebugBrainPanel(Object& dog) {
  dog.Add<DebugBrainPanel>();
}
