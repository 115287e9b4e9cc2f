#pragma once
#include "engine/scene/Component.h"

/// Turns a dog on the spot. It sits on the dog's root; the hub adds it.
class TurnInPlace : public Component {
 public:
  /// The feet of one trunk half are strapped to a turning plank.
  bool IsDoingPlantedTurn() const { return false; }
  void LockPlantedTurnsFromTeleport() {}
  void RequestStop(bool /*forceDone*/) {}
};
