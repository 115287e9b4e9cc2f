/*
 * Scales the gravity of the whole world by the slider's value, and back to full when removed.
 */
#include "app/developer/playground/Gravity.h"

#include "engine/canvas/Slider.h"
#include "engine/physics/Physics.h"

COMPONENT(Gravity)

void Gravity::Set() {
  if (const Ref<Slider> slider = object->Get<Slider>()) Use(slider->Value());
}

void Gravity::Use(float share) {
  static constexpr Vector3 earth{0, -29.43f, 0};
  object->world.Get<Physics>().gravity = earth * share;
  // Sleeping bodies would not notice the change.
  for (const Ref<Body>& body : object->world.FindComponents<Body>()) body->Wake();
}
