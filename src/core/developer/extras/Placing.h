#pragma once
#include "engine/input/Key.h"
#include "engine/scene/Object.h"
#include "engine/scene/Template.h"
#include "player/inventory/InventoryItem.h"

// Small helpers with which a scene puts its objects where they belong.

/// Keeps its object at the offset from another one that it had at the start, without taking its children along.
class Reparenter : public Component {
 public:
  Ref<Object> referenceTransform;
  FIELDS(referenceTransform)

  void Begin() override;
  void EachStep() override;

 private:
  Vector3 originalPosOffset, originalRotOffset;
};

/// Brings some dogs here when a key is pressed.
class DogPositionSetter : public Component {
 public:
  Key keyRef{};
  std::vector<uint64_t> dogList;
  FIELDS(keyRef, dogList)

  void EachFrame() override;
};

/// Takes its object out of its parent when the scene is made, and gives it an id if it stands for an item.
class ObjectUnparenter : public Component {
 public:
  const InventoryItem* itemType = nullptr;
  FIELDS(itemType)

  void Created() override;
};

/// Something else appears in its object's place.
class ObjectSpawner : public Component {
 public:
  Template objectToSpawn;
  FIELDS(objectToSpawn)

  void Begin() override;
};
