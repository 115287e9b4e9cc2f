#include "presentation/gui/developer/UIArmController.h"

#include "engine/input/Input.h"
#include "engine/physics/Body.h"

COMPONENT(UIArmController)

void UIArmController::EachStep() {
  const Input& input = object->world.Get<Input>();
  const float torque = input.IsDown(Key::Right) ? inTorque : input.IsDown(Key::Left) ? outTorque : 0;
  const Ref<Body> selfBody = object->Get<Body>();
  if (torque != 0 && selfBody) selfBody->AddTorque(baseTorque * torque, Axes::Own);
}
