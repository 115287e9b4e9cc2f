/*
 * Carries a body on a spring joint to an unseen kinematic hand that follows the pointer. Pressing
 * notes the grip, the start of a drag makes hand and joint from it, each move puts the hand where
 * PlaceFor says, and LetGo takes both away.
 */
#include "app/developer/playground/Draggable.h"

#include "engine/drawing/Drawing.h"
#include "engine/sound/Sound.h"

COMPONENT(Draggable)

void Draggable::PointerPressed(const PointerEvent& event) {
  gripSeen = event.point;
  grip = object->WorldPose().Inward(event.point);
}

void Draggable::DragBegan(const PointerEvent&) {
  const Ref<Body> body = object->Get<Body>();
  // Without a body no hand is made, and the moves that follow do nothing.
  if (!body) return;
  hand = object->world.Make("Hand")->Add<Body>();
  hand->isKinematic = true;
  hand->object->SetPosition(gripSeen);

  hold = object->Add<Joint>();
  // Scaled by the mass, so that light and heavy things hang and swing alike.
  hold->settings = JointSettings::Spring(hand, spring * body->mass, damper * body->mass);
  hold->settings.anchor = grip;
  body->Wake();
  object->world.Get<Sound>().PlayAt(sound, gripSeen);
}

/// In the upright plane in which the thing was taken. Below the floor the pointer pulls it nearer instead.
Vector3 Draggable::PlaceFor(Vector2 pointer) {
  static constexpr float lowest = 0.25f;
  const Ref<Camera> camera = object->world.Get<Drawing>().MainCamera();
  if (!camera) return gripSeen;
  const auto [from, way] = camera->RayThrough(pointer);
  // The lower bound keeps a ray that runs along the plane or away from it from dividing by zero or
  // landing behind the camera.
  Vector3 place = from + way * ((gripSeen.z - from.z) / std::max(way.z, 0.01f));
  if (place.y < lowest && way.y < 0) {
    place = from + way * ((lowest - from.y) / way.y);
    // The plane moves along, so the next move goes on from the nearer depth.
    gripSeen.z = place.z;
  }
  return place;
}

void Draggable::Dragged(const PointerEvent& event) {
  if (hand) hand->MoveTo(PlaceFor(event.position));
}

// Runs both at the end of a drag and when disabled; clearing the two makes a second call harmless.
void Draggable::LetGo() {
  if (hold) hold->Remove();
  if (hand) hand->object->Remove();
  hold = nullptr;
  hand = nullptr;
}
