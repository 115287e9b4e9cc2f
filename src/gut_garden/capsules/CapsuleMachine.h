#pragma once
#include <deque>

#include "engine/scene/Template.h"
#include "player/inventory/InventoryItem.h"

struct SaveableDog;

/// Makes capsules with a new dog in each, and keeps them behind its gate until its crank is turned.
class CapsuleMachine : public Component {
 public:
  /// Opens the gate until all have rolled out, or shuts it before that.
  void OnCrankClicked();
  /// Nothing comes of it when the home is full of dogs.
  void SpawnDogCapsule();
  CALLS(OnCrankClicked, SpawnDogCapsule)

  void OnCapsuleExpulled(Ref<Object> capsule) { std::erase(containedCapsules, capsule); }
  bool ContainsCapsules() const;

  void EachFrame() override { SpawnCapsules(); }
  void EachStep() override { AgitateCapsules(); }
  void Removed() override;

 private:
  void SpawnCapsule(const SaveableDog& containedDog);
  void SpawnCapsules();
  Routine ExpelCapsules();
  void OnExpelFinished();
  void AgitateCapsules();

  static constexpr float agitationTurnRate = 25;  // degrees a second
  Ref<Object> capsuleBlocker, capsuleSpawner, agitationRod;
  const InventoryItem* capsuleBlueprint = nullptr;
  float capsuleSpawnRate = 0.1f;  // seconds between two that appear
  FIELDS(capsuleBlocker, capsuleSpawner, agitationRod, capsuleBlueprint, capsuleSpawnRate)

  float currentSpawnRate = 0;
  Running expelRoutine;
  std::deque<Ref<Object>> capsulesToSpawn;  // made, but still hidden
  std::vector<Ref<Object>> containedCapsules;
};
