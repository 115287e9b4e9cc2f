#pragma once
#include <vector>

#include "engine/input/Key.h"
#include "engine/scene/Component.h"
#include "engine/scene/Ref.h"

/// Keys that count as held by every dog of the scene, or by one alone.
class InputSimulator : public Component {
 public:
  void SimulateInputList(std::vector<Key> keys) { simulatedInput = std::move(keys); }
  void SimulateInputForDog(const Ref<Object>& dog, std::vector<Key> keys);
  void ClearInput();
  void ClearInputForDog(const Ref<Object>& dog);

  const std::vector<Key>& GetSimulatedInput() const { return simulatedInput; }
  bool HasSimulatedInput() const { return !simulatedInput.empty(); }
  bool IsHeldBy(const Object& dog, Key key) const;

 private:
  struct OneDog {
    Ref<Object> dog;
    std::vector<Key> keys;
  };
  std::vector<Key> simulatedInput;
  std::vector<OneDog> dogSpecificSimulatedInput;
};
