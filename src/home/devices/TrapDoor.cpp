#include "engine/input/Input.h"
#include "engine/physics/Body.h"
#include "engine/physics/Joint.h"
#include "engine/scene/World.h"

/// Holds a door by a joint until D is pressed.
class TrapDoor : public Component {
 public:
  Ref<Joint> joint;
  FIELDS(joint)

  void EachFrame() override {
    if (!joint || !object->world.Get<Input>().WasCommanded(Key::D)) return;
    joint->object->Get<Body>()->Wake();
    joint->Remove();
  }
};
COMPONENT(TrapDoor)
