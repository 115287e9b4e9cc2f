#pragma once
#include "engine/scene/Object.h"

enum class HoleStage { INVISIBLE, EMPTY, FILLED };

/// A hole in the ground, perhaps with something buried in it.
class Hole : public Component {
 public:
  /// It will be removed because the scene is left, so nothing may come out of it.
  void MarkForTravel() { isMarkedForTravel = true; }
  bool isMarkedForTravel = false;

  // Stand-in: nothing can be buried yet.
  HoleStage currentStage = HoleStage::EMPTY;
  void BuryObject(Ref<Object> /*treasure*/) {}
  void DigUp() {}

  bool IsEmpty() const { return currentStage == HoleStage::EMPTY; }
  bool IsFilled() const { return currentStage == HoleStage::FILLED; }
  // Stand-in: its ring calls these.
  void FillIn() {}
  void OpenSeedGUI() {}
};
