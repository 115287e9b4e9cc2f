#pragma once
#include "dog/registry/memorials/CoreKeeper.h"
#include "dog/registry/memorials/CoreQuality.h"
#include "engine/scene/Template.h"

struct InventoryItem;
struct RoomCustomizationObject;

/// What a dead dog leaves: the dog can be remembered by it. It sits on the dog's trunk until that is eaten up, and then
/// on a thing of its own, which goes into the inventory when it is merely removed.
class DogCore : public CoreKeeper {
 public:
  /// The record must know how the dog has died.
  void SetDog(const SaveableDog& record);
  void TransferDogDataFromCore(const DogCore& oldCore) { Restore(oldCore.dog); }

  SaveableDogCore Save() const { return dog; }
  void Load(const SaveableDogCore& record) { Restore(record); }

  CoreQuality GetCoreQuality() const;

  /// Becomes a memorial where it lies, if there is room for one.
  void Memorialize();
  /// Becomes food that lengthens a life.
  void Crack();

 private:
  Ref<Object> PlaceMemorial() const;
  void DisplayMemorialError();

  const InventoryItem* crackedCoreObject = nullptr;
  const RoomCustomizationObject* dogMemorialObject = nullptr;
  Template coreCrackParticles, memorialParticles, worldMessageBlueprint;
  Vector3 messageOffset{0, 1.5f, 0};
  Color messageColor;
  std::string dogCoreCrackSound = "dogCore_crack";
  FIELDS_AND(CoreKeeper, crackedCoreObject, dogMemorialObject, coreCrackParticles, memorialParticles,
             worldMessageBlueprint, messageOffset, messageColor, dogCoreCrackSound)
};
