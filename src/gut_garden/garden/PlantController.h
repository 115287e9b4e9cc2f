#pragma once
#include "engine/scene/Component.h"
#include "persistence/records/WorldRecords.h"

/// A plant's growth. So far it only keeps it.
class PlantController : public Component {
 public:
  SaveablePlant growth;
  FIELDS(growth)

  // Stand-in: nothing grows or suffers yet.
  Ref<Object> finalPlant;
  void OnAttackedByDog() {}

  SaveablePlant Save() const { return growth; }
  void Load(const SaveablePlant& record) { growth = record; }
};
