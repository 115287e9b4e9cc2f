#include "dog/body/walking/InputSimulator.h"

#include "engine/scene/Template.h"

COMPONENT(InputSimulator)

void InputSimulator::SimulateInputForDog(const Ref<Object>& dog, std::vector<Key> keys) {
  ClearInputForDog(dog);
  dogSpecificSimulatedInput.push_back({dog, std::move(keys)});
}

void InputSimulator::ClearInput() {
  simulatedInput.clear();
  dogSpecificSimulatedInput.clear();
}

void InputSimulator::ClearInputForDog(const Ref<Object>& dog) {
  std::erase_if(dogSpecificSimulatedInput, [&](const OneDog& one) { return one.dog == dog; });
}

bool InputSimulator::IsHeldBy(const Object& dog, Key key) const {
  return std::ranges::count(simulatedInput, key) > 0 ||
         std::ranges::any_of(dogSpecificSimulatedInput, [&](const OneDog& one) {
           return one.dog.Get() == &dog && std::ranges::count(one.keys, key) > 0;
         });
}
