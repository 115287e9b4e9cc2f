#pragma once
#include "dog/mind/fixations/FixationBase.h"

/// Nothing in particular.
class FixationDefault : public FixationBase {
 public:
  explicit FixationDefault(DogAI& ai) : FixationBase(ai, FixationType::DEFAULT, 0) {}
  static void ScoreAndAddFixations(DogAI& ai, FixationOffers& offers);
  void Update(float seconds) override;

 private:
  bool FindNewBehavior() override;
};

/// How good life is.
class FixationHappy : public FixationBase {
 public:
  explicit FixationHappy(DogAI& ai) : FixationBase(ai, FixationType::HAPPINESS, 0) {}
  static void ScoreAndAddFixations(DogAI& ai, FixationOffers& offers);
  void Update(float seconds) override;

 private:
  bool FindNewBehavior() override;
};

/// A dog nearby, as long as it is in sight.
class FixationDog : public FixationBase {
 public:
  FixationDog(DogAI& ai, Ref<Object> dog) : FixationBase(ai, FixationType::DOG, 0), currentFixationObject(dog) {}
  static void ScoreAndAddFixations(DogAI& ai, FixationOffers& offers);

 private:
  bool FindNewBehavior() override;
  bool CanSeeDog() const;
  Ref<Object> currentFixationObject;
};

/// A thing in its room. All of them together weigh the same, however many there are.
class FixationObject : public FixationBase {
 public:
  FixationObject(DogAI& ai, Ref<Object> thing)
      : FixationBase(ai, FixationType::OBJECT, 10), currentFixationObject(thing) {}
  static void ScoreAndAddFixations(DogAI& ai, FixationOffers& offers);

 private:
  bool FindNewBehavior() override;
  Ref<Object> currentFixationObject;
};

/// One trip to another room.
class FixationRoom : public FixationBase {
 public:
  explicit FixationRoom(DogAI& ai) : FixationBase(ai, FixationType::ROOM, 60) {}
  static void ScoreAndAddFixations(DogAI& ai, FixationOffers& offers);

 private:
  bool FindNewBehavior() override;
};

/// Carrying one thing into a den.
class FixationHoardObjects : public FixationBase {
 public:
  explicit FixationHoardObjects(DogAI& ai) : FixationBase(ai, FixationType::HOARD_OBJECTS, 10) {}
  static void ScoreAndAddFixations(DogAI& ai, FixationOffers& offers);

 private:
  bool FindNewBehavior() override;
};
