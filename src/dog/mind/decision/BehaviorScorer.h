#pragma once
#include <map>
#include <optional>

#include "engine/scene/Object.h"

class ConstructionManager;
class DogAI;
class DogBehaviorBase;
class DoggyBrain;
struct DogPersonality;

/// A dog's taste: how much it wants to do something right now. One scorer serves one choice, and remembers meanwhile
/// where things are.
class BehaviorScorer {
 public:
  explicit BehaviorScorer(DogAI& ai);

  /// Nothing for a target that the behaviour cannot be done to at all.
  std::optional<float> GetBehaviorScore(const DogBehaviorBase& behavior, Ref<Object> target);
  /// Whether it is in the dog's room, or in one that pipes lead to.
  bool IsWithinReach(Object& target) { return PlaceOf(target).isConnected; }

 private:
  struct Place {
    bool isConnected = false;
    float roomFactor = 1, distanceFactor = 1;
  };
  const Place& PlaceOf(Object& target);

  float GetNeedTerm(const DogBehaviorBase& behavior) const;
  std::optional<float> GetAppeal(const DogBehaviorBase& behavior, Ref<Object> target) const;
  float GetTargetFactor(Object& target) const;
  float GetMischiefFactor() const;
  float GetTemperFactor(const DogBehaviorBase& behavior) const;
  float GetOpinionFactor(const DogBehaviorBase& behavior, Ref<Object> target) const;

  DogAI& ai;
  const DoggyBrain& brain;
  const DogPersonality& personality;
  Ref<ConstructionManager> home;
  std::optional<uint64_t> startRoom;
  Vector3 mouth;
  uint64_t dogID;
  Ref<Object> heldByPlayer;
  std::map<const Object*, Place> places;
};
