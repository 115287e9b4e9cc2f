#pragma once
#include <vector>

#include "engine/input/Key.h"
#include "engine/scene/Component.h"

/// Keys that count as held by every dog of the scene.
class InputSimulator : public Component {
 public:
  void SimulateInputList(std::vector<Key> keys) { simulatedInput = std::move(keys); }
  void ClearInput() { simulatedInput.clear(); }
  const std::vector<Key>& GetSimulatedInput() const { return simulatedInput; }
  bool HasSimulatedInput() const { return !simulatedInput.empty(); }

 private:
  std::vector<Key> simulatedInput;
};
