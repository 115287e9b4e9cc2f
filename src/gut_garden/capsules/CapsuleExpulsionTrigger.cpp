/*
 * Reports capsules that touch its trigger to the machine, and pushes them along the machine's
 * negative z axis for as long as they stay.
 */
#include "core/util/Tags.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "gut_garden/capsules/CapsuleMachine.h"

/// Lies behind the gate of a capsule machine, and gives what rolls out a push.
class CapsuleExpulsionTrigger : public Component {
 public:
  float expulsionForce = 300;  // newtons
  Ref<CapsuleMachine> machineRef;
  FIELDS(expulsionForce, machineRef)

  void TriggerEntered(Collider& other) override { Release(other.object->Root()); }
  void TriggerStays(Collider& other) override {
    Object& thing = other.object->Root();
    if (const Ref<Body> body = Release(thing) ? thing.GetBelow<Body>() : nullptr)
      body->AddForce(machineRef->object->Rotation() * Vector3{0, 0, -expulsionForce});
  }

 private:
  // Answers whether the thing is a capsule, so that nothing else gets pushed. A capsule that stays
  // is reported again each time, so the machine has to bear repeated reports.
  bool Release(Object& thing) {
    if (thing.tag == Tags::CAPSULE) machineRef->OnCapsuleExpulled(&thing);
    return thing.tag == Tags::CAPSULE;
  }
};
COMPONENT(CapsuleExpulsionTrigger)
