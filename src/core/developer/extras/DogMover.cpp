#include "core/developer/extras/DogMover.h"

#include "core/space/RaycastUtil.h"
#include "core/util/Tags.h"
#include "engine/drawing/Drawing.h"
#include "engine/input/Input.h"

COMPONENT(DogMover)

void DogMover::EachFrame() {
  const Input& input = object->world.Get<Input>();
  if (!dragEnabled) return;
  if (!dogRef) {
    if (input.WasPressed(Key::MouseLeft)) TakeUnderPointer();
  } else if (!input.IsDown(Key::MouseLeft)) {
    Drop();
  } else {
    Drag();
  }
}

void DogMover::TakeUnderPointer() {
  const Input& input = object->world.Get<Input>();
  const Ref<Camera> camera = object->world.Get<Drawing>().MainCamera();
  if (!camera) return;
  const Camera::Ray ray = camera->RayThrough(input.Pointer());
  const auto hit = RaycastUtil::GoodRaycast(object->world, ray.from, ray.direction, raycastDist);
  if (!hit || hit->object->Root().tag != Tags::DOG || !hit->object->Get<Body>()) return;
  dogRef = hit->object;
  lastMousePos = input.PointerInView();
  quickClickFrameCounter = 0;
}

void DogMover::Drag() {
  const Input& input = object->world.Get<Input>();
  Vector3 movement;
  if (++quickClickFrameCounter >= quickClickFrameLimit) {
    dogRef->Get<Body>()->isKinematic = true;
    const Vector2 moved = (input.PointerInView() - lastMousePos) * moveMultiplier;
    movement = {moved.x, moved.y, 0};
    lastMousePos = input.PointerInView();
  }
  const float wheel = input.Axis("Mouse ScrollWheel");
  if (wheel != 0) movement.z = std::copysign(zScrollSpeed * FrameSeconds(), wheel);
  if (movement != Vector3{}) dogRef->SetPosition(dogRef->Position() + movement);
}

void DogMover::Drop() {
  const Ref<Object> part = std::exchange(dogRef, nullptr);
  const Ref<Body> body = part->Get<Body>();
  const Ref<Camera> camera = object->world.Get<Drawing>().MainCamera();
  body->isKinematic = false;
  if (quickClickFrameCounter >= quickClickFrameLimit || !camera) return;
  const Vector2 pointer = object->world.Get<Input>().Pointer();
  body->AddImpulse((camera->ScreenToWorld({pointer.x, pointer.y, 0}) - part->Position()) * -agitationForce);
}
