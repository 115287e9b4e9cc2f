#pragma once
#include "dog/mind/fixations/FixationType.h"
#include "engine/scene/Object.h"

class DogAI;
class DogBehaviorBase;

struct ScorableFixation {
  FixationType fixationType = FixationType::NONE;
  Ref<Object> target;
};

/// What a dog could set its mind on, each with its weight in the draw.
struct FixationOffers {
  std::vector<ScorableFixation> fixations;
  std::vector<float> scores;

  void Add(FixationType type, float score, Ref<Object> target = nullptr) {
    fixations.push_back({type, target});
    scores.push_back(score);
  }
};

/// What a dog has on its mind for a while. Whenever its behaviour has ended it starts another one, until its time is up
/// or none gets anywhere. Each kind also has a static ScoreAndAddFixations, and a line in FixationKinds.cpp.
class FixationBase {
 public:
  static constexpr float baseScore = 0.025f;

  virtual ~FixationBase() = default;
  FixationType GetType() const { return type; }
  /// Seconds from when it was chosen until its kind can be chosen again.
  float GetLockoutTime() const { return lockoutTime; }
  bool IsRunningBehavior() const;

  /// In each frame in which no distraction or command goes before it.
  virtual void Update(float seconds);

 protected:
  FixationBase(DogAI& ai, FixationType type, float lockoutTime, float maxFixationTime = 60)
      : ai(ai), type(type), lockoutTime(lockoutTime), maxFixationTime(maxFixationTime) {}

  /// Starts the next behaviour, by force. False ends the fixation.
  virtual bool FindNewBehavior() = 0;
  bool IsTimeUp() const { return currentFixationTime >= maxFixationTime; }

  DogAI& ai;                                    // its owner
  Ref<DogBehaviorBase> currentRunningBehavior;  // the last one that it has started

 private:
  FixationType type;
  float lockoutTime, maxFixationTime, currentFixationTime = 0;
  int startsInVain = 0;  // behaviours in a row that were over at once, as no way leads there
};
