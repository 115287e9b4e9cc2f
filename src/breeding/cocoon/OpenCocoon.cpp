#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"

/// What a dog has grown out of: a cup, and the lid that hangs on its rim.
class OpenCocoon : public Component {
 public:
  /// The halves may lie in each other.
  void Created() override {
    std::vector<Ref<Collider>> shell = colliderObjectA->GetAllBelow<Collider>();
    for (const Ref<Collider>& other : colliderObjectB->GetAllBelow<Collider>()) shell.push_back(other);
    object->world.Get<Physics>().IgnoreEachOther(shell);
  }

 private:
  Ref<Object> colliderObjectA, colliderObjectB;
  FIELDS(colliderObjectA, colliderObjectB)
};

COMPONENT(OpenCocoon)
