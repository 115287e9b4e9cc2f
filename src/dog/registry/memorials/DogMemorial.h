#pragma once
#include "dog/registry/memorials/CoreKeeper.h"
#include "engine/scene/Template.h"
#include "home/rooms/SavedWhenPlaced.h"

class DogCore;
struct InventoryItem;

/// A stone on a room's floor that keeps the core of a dead dog, with some words of the player's. The dog's ghost may
/// come to it. However the stone goes, the core comes back once, unless the player destroys it.
class DogMemorial : public CoreKeeper, public SavedWhenPlaced {
 public:
  std::string epitaph;
  bool moveCoreToInventory = true;  // when it leaves its room

  // How the player has left the dog's figure in the window. Less than the usual zoom is closer.
  static constexpr float usualZoomOrtho = 2.88f;
  float zoomOrtho = usualZoomOrtho;
  Quaternion dogRot = Quaternion::FromAngles({0, -50, -15});

  void SetDogInfo(const DogCore& core);

  void Save(SaveablePlacedObject& record) const override;
  void Load(const SaveablePlacedObject& record) override;
  void OnRemovedFromRoom(bool fromRoomDestruction) override;
  /// The memorial leaves its room; a core that is not destroyed is put down in its place.
  void RemoveCore(bool destroyCore);

  void DisplayMemorialGUI();
  /// Whether the goal for ghosts is claimed and its own is neither out nor coming.
  bool CanSummonGhost() const;
  void SummonGhost();

  void Created() override;
  void Begin() override;
  void Removed() override;

 private:
  void PutDownCore(Vector3 place) const;

  Template memorialGUIBlueprint, removalParticles;
  const InventoryItem* dogCoreObjectRef = nullptr;
  FIELDS_AND(CoreKeeper, epitaph, zoomOrtho, memorialGUIBlueprint, removalParticles, dogCoreObjectRef)

  std::optional<uint64_t> memorialID;  // under which the ghosts know it
};
