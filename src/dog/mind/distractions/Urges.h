#pragma once
#include "dog/mind/brain/Need.h"
#include "dog/mind/distractions/DistractionBase.h"

// The distractions that come from the dog's body, and keep an eye on their behaviour while it runs.

/// Serves a need, with one behaviour after the other, as long as it is the most urgent one.
class DistractionNeed : public DistractionBase {
 public:
  DistractionNeed(DogAI& ai, float weight, Need needToSatisfy);
  void Update() override;

 private:
  bool Request() override;
  Need needToSatisfy;
};

/// Something that the dog would rather do at a good place.
class DistractionErrand : public DistractionBase {
 protected:
  DistractionErrand(std::string name, DogAI& ai, float weight)
      : DistractionBase(std::move(name), ai, weight, DistractionPriority::HIGH) {}
  /// A dog that is impatient, hungry or tired stops walking and does it where it is.
  void CutWalkShort(bool isImpatient);

 private:
  bool setToImmediate = false;
};

class DistractionPoop : public DistractionErrand {
 public:
  DistractionPoop(DogAI& ai, float weight) : DistractionErrand("Poop", ai, weight) {}
  void Update() override;

 private:
  bool Request() override { return RequestFirstOf(FixationType::POOP); }
};

class DistractionLayEggs : public DistractionErrand {
 public:
  DistractionLayEggs(DogAI& ai, float weight, bool layCapsule)
      : DistractionErrand("LayEggs", ai, weight), layCapsuleInstead(layCapsule) {}
  void Update() override;

 private:
  bool Request() override;
  static constexpr float timeAllowed = 30;  // seconds
  bool layCapsuleInstead;
  float timePassed = 0;
};
