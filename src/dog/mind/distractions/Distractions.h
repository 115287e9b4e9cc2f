#pragma once
#include "dog/mind/distractions/DistractionBase.h"

// The distractions that start one behaviour and are done when it ends.

/// Runs a certain template, on a certain target if it has one.
class DistractionByName : public DistractionBase {
 protected:
  DistractionByName(std::string name, DogAI& ai, float weight, Ref<DogBehaviorBase> behavior, Ref<Object> target,
                    DistractionPriority priority);
  /// A passing fancy, which is the likelier the more the dog was praised for it.
  DistractionByName(std::string name, DogAI& ai, float weight, Ref<DogBehaviorBase> behavior,
                    Ref<Object> target = nullptr);
  bool Request() override;

  Ref<DogBehaviorBase> behavior;
  Ref<Object> target;
};

struct DistractionBarf : DistractionByName {
  DistractionBarf(DogAI& ai, float weight);
};
struct DistractionChoke : DistractionByName {
  DistractionChoke(DogAI& ai, float weight);
};
struct DistractionSleepImmediately : DistractionByName {
  DistractionSleepImmediately(DogAI& ai, float weight);
};
struct DistractionMoveAwayFromDogs : DistractionByName {
  DistractionMoveAwayFromDogs(DogAI& ai, float weight);
};
struct DistractionMoveTowardsDogs : DistractionByName {
  DistractionMoveTowardsDogs(DogAI& ai, float weight);
};
/// About a need that it cannot meet.
struct DistractionBark : DistractionByName {
  DistractionBark(DogAI& ai, float weight);
};
struct DistractionBarkRandomly : DistractionByName {
  DistractionBarkRandomly(DogAI& ai, float weight, bool rapid);
};
struct DistractionDance : DistractionByName {
  DistractionDance(DogAI& ai, float weight, bool shouldSway);
};
struct DistractionComplain : DistractionByName {
  DistractionComplain(DogAI& ai, float weight, Ref<Object> target);
};
struct DistractionGrowl : DistractionByName {
  DistractionGrowl(DogAI& ai, float weight, Ref<Object> target);
};
/// Does what another dog does, to the same target.
struct DistractionDogBehavior : DistractionByName {
  DistractionDogBehavior(DogAI& ai, float weight, Ref<DogBehaviorBase> behavior, Ref<Object> target);
  std::string ToString() const override;
};

/// Does anything with an object. It is also done when that is gone.
class DistractionObject : public DistractionBase {
 public:
  DistractionObject(DogAI& ai, float weight, Ref<Object> target) : DistractionObject("Object", ai, weight, target) {}
  void Update() override;

 protected:
  DistractionObject(std::string name, DogAI& ai, float weight, Ref<Object> target);
  bool Request() override;
  Ref<Object> distractionTarget;
};

/// Eats it.
class DistractionFood : public DistractionObject {
 public:
  DistractionFood(DogAI& ai, float weight, Ref<Object> food) : DistractionObject("Food", ai, weight, food) {}

 private:
  bool Request() override;
};

/// Shows something that it was praised for.
class DistractionReinforcement : public DistractionBase {
 public:
  DistractionReinforcement(DogAI& ai, float weight) : DistractionBase("Reinforcement", ai, weight) {}
  void Update() override;
  std::string ToString() const override;

 private:
  bool Request() override;
};

/// Does something happy.
class DistractionHappy : public DistractionBase {
 public:
  DistractionHappy(DogAI& ai, float weight) : DistractionBase("Happy", ai, weight) {}

 private:
  bool Request() override;
};

/// Goes to a place, which a marker that nobody sees stands for.
class DistractionLocation : public DistractionBase {
 public:
  DistractionLocation(DogAI& ai, float weight, Vector3 targetLocation)
      : DistractionBase("Location", ai, weight, DistractionPriority::HIGH), targetLocation(targetLocation) {}
  ~DistractionLocation() override;

 private:
  bool Request() override;
  Vector3 targetLocation;
  Ref<Object> distractionLocationTarget;
};
