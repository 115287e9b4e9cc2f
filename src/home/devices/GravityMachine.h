#pragma once
#include "engine/scene/Template.h"
#include "home/rooms/SavedWhenPlaced.h"

class Particles;
class RoomBase;

/// Multiplies the gravity of the room that it stands in. The room takes the mean of all its machines.
class GravityMachine : public Component, public SavedWhenPlaced {
 public:
  static constexpr float minGrav = -5, maxGrav = 5;
  void SetGravMod(float newMod);
  float GetGravMod() const { return currentGravMod; }
  /// Opens its window.
  void OnClick();

  void Save(SaveablePlacedObject& record) const override;
  void Load(const SaveablePlacedObject& record) override;

  void Begin() override;
  void Removed() override;

 private:
  float currentGravMod = 1;
  Template gravityMachineGUI;
  Ref<Particles> runningParticles;  // play while it makes a difference
  FIELDS(currentGravMod, gravityMachineGUI, runningParticles)

  uint64_t associatedUID = 0;
  Ref<RoomBase> associatedRoom;
};
