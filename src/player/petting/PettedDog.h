#pragma once
#include "engine/physics/Physics.h"
#include "engine/scene/Object.h"

class DogNoises;
class DoggyBrain;
class FaceController;
class LegController;
class Limb;

/// Times are seconds, rates are a second's worth, chances and pushes a sixtieth's.
struct PettingTuning {
  float petForceStandard = 0.1f, petForceLegs = 1;  // N s
  float stressReliefRate = 0.175f, angerRefliefRate = 0.175f, boredomReliefRate = 0.075f, angerAdditionRate = -0.075f;
  float particleRate = 3, happyEyesTime = 1, madEyesTime = 1, legsGiveoutTime = 5;
  float timeToStartHeadReaction = 0.5f, timeToStartBellyReaction = 0.15f, timeToCancelBodyPartReaction = 0.5f;
  float growlChance = 0.05f, lowWhineChance = 0.001f, mediumWhineChance = 0.0025f, highWhineChance = 0.005f;
  float randomKickJitter = 10;
  FIELDS(petForceStandard, petForceLegs, stressReliefRate, angerRefliefRate, boredomReliefRate, angerAdditionRate,
         particleRate, happyEyesTime, madEyesTime, legsGiveoutTime, timeToStartHeadReaction, timeToStartBellyReaction,
         timeToCancelBodyPartReaction, growlChance, lowWhineChance, mediumWhineChance, highWhineChance,
         randomKickJitter)
};

/// A dog under the player's hand. It holds still and thinks of nothing else until it is released; most dogs melt, some
/// get angry.
class PettedDog {
 public:
  PettedDog(Object& dog, const PettingTuning& tuning);
  /// Gives back every lock. Not for a dog that is gone.
  void Release();

  /// A frame in which the hand strokes, if only beside the dog.
  void Stroke(const std::optional<Hit>& hit, Vector3 eye, float seconds);
  /// A frame in which it has not for a while.
  void Rest();
  /// Each physics step.
  void Kick(float seconds);

  bool HasNoticed() const { return currentPetTime >= tuning.happyEyesTime; }

 private:
  /// For how long a part has been rubbed. A short slip does not count.
  struct Rub {
    float on = 0, off = 0;
    bool Lasts(bool isHit, float seconds, float timeToStart, float timeToCancel);
  };

  void Notice();
  void SetHeadRubbed(bool isRubbed);
  void SetKicking(bool kicks);
  bool IsBelly(const Hit& hit) const;
  void ChangeMood(float seconds);
  void RestoreFace();
  void GiveOut();
  void RestoreLegs();

  Object& dog;
  const PettingTuning& tuning;
  Ref<DoggyBrain> brain;
  Ref<LegController> legs;
  Ref<FaceController> face;
  Ref<DogNoises> noises;
  bool likesIt;
  float currentPetTime = 0, currentParticleTimer = 0, currentLegTime = 0, whineChance;
  Rub head, belly;
  bool faceChanged = false, hasRequestedAngryFace = false, isPettedEmoting = false, isKicking = false;
  std::vector<std::pair<Ref<Limb>, int>> strengthModKeys;
};
