#pragma once
#include "engine/scene/Component.h"

class Hole;
class PlantPicker;

/// The window in which the player plants one of his packets in a hole, or throws one away.
class SeedPlantingGUIController : public Component {
 public:
  static void Open(Ref<Hole> hole);

  void OnPlantButtonPressed();
  void OnTrashSeedPacketButtonPressed();
  CALLS(OnPlantButtonPressed, OnTrashSeedPacketButtonPressed)

  void Begin() override;

 private:
  void RefreshBoxes();

  Ref<PlantPicker> picker;
  Ref<Object> trashSeedButton;
  FIELDS(picker, trashSeedButton)

  Ref<Hole> holeRef;
};
