#pragma once
#include "engine/drawing/meshes/Material.h"
#include "engine/scene/Template.h"
#include "persistence/records/DogRecords.h"
#include "player/inventory/InventoryItem.h"

class MeshRenderer;
class ObjectSpawnParticles;

/// A shell of two halves that the player opens from its ring. It unlocks something new to place, or drops a toy when
/// there is nothing left; and it may hold a dog.
class Capsule : public Component {
 public:
  void Open();
  CALLS(Open)

  /// A stored dog, for which a place in the world is kept from now on.
  void SetContainedDog(const SaveableDog& dog);
  void SetSpawnNewDog() { spawnNewDog = true; }
  /// A living dog, which is hidden until then.
  void SetSpawnExistingDog(Ref<Object> dog);
  using OnCapsuleOpenedCallback = Callback;
  void SetOnOpenCallback(OnCapsuleOpenedCallback callback) { openCallback = std::move(callback); }

  void Created() override { RandomizeColors(); }
  void Removed() override;

 private:
  void RandomizeColors();
  bool UnlockCustomizationObject();
  void FillSmoke(ObjectSpawnParticles& puff);

  Ref<MeshRenderer> top, bot;
  std::vector<std::shared_ptr<Material>> materialListTop, materialListBot;
  Template smoke, confetti;
  std::vector<const InventoryItem*> itemsToSpawnAfterUpgrades;
  bool canOpen = true, spawnNewDog = false, spawnCustomizationObject = true;
  std::string capsuleOpenSound = "capsule_open";
  FIELDS(top, bot, materialListTop, materialListBot, smoke, confetti, itemsToSpawnAfterUpgrades, canOpen, spawnNewDog,
         spawnCustomizationObject, capsuleOpenSound)

  std::optional<SaveableDog> containedDog;
  Ref<Object> existingDogToSpawn;
  OnCapsuleOpenedCallback openCallback;
};
