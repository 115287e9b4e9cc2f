/*
 * Makes a copy of a template on a click and pushes it along the forward axis of a starting pose.
 * EachFrame checks the enabled mouse buttons, StartingPose picks the origin and direction, and
 * Toss makes, adjusts and pushes the copy.
 */
#include "engine/drawing/Drawing.h"
#include "engine/input/Input.h"
#include "engine/physics/Body.h"
#include "engine/scene/Scene.h"

/// Throws something at each click, to see how the world takes it: from the camera, or from its own object.
class BlockTosser : public Component {
 public:
  Template objectToToss;
  float tossForce = 1000;
  bool modifyObject = true;  // to this mass and size
  float mass = 1000, scale = 5;
  bool rotationJiggle = false, onRightClick = false, onLeftClick = true, fromObjectPos = false;
  FIELDS(objectToToss, tossForce, modifyObject, mass, scale, rotationJiggle, onRightClick, onLeftClick, fromObjectPos)

  void EachFrame() override {
    const Input& input = object->world.Get<Input>();
    if (onLeftClick && input.WasPressed(Key::MouseLeft)) Toss();
    if (onRightClick && input.WasPressed(Key::MouseRight)) Toss();
  }

 private:
  Pose StartingPose() const {
    const Ref<Camera> camera = object->world.Get<Drawing>().MainCamera();
    // Without a main camera the object's own pose serves, even if fromObjectPos is off.
    if (fromObjectPos || !camera) return object->WorldPose();
    const Vector2 pointer = object->world.Get<Input>().Pointer();
    // The start lies one unit above the camera, and the aim is corrected for that: it runs from
    // there to the point under the pointer at depth 10.
    const Vector3 from = camera->object->Position() + Vector3{0, 1, 0};
    return {from, Quaternion::Looking(camera->ScreenToWorld({pointer.x, pointer.y, 10}) - from)};
  }

  void Toss() {
    const Pose start = StartingPose();
    const Ref<Object> block = Make(objectToToss, start.position);
    const Ref<Body> body = block->GetBelow<Body>();
    if (!body) return;
    block->SetRotation(rotationJiggle ? RandomRotation(object->world.random) : start.rotation);
    if (modifyObject) {
      block->SetLocalScale({scale, scale, scale});
      // Set before the push, so that the push meets the new mass.
      body->mass = mass;
    }
    // The direction comes from the starting pose, so a random rotation turns the block but not its
    // flight.
    body->AddImpulse(start.rotation * Vector3{0, 0, tossForce});
  }
};
COMPONENT(BlockTosser)
