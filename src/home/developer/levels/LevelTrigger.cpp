#include "core/util/Layers.h"
#include "core/util/Tags.h"
#include "engine/drawing/Renderer.h"
#include "engine/physics/Physics.h"

/// A place in a level that notices dogs. What shows it to its designer is hidden in play.
class LevelTrigger : public Component {
 public:
  void Created() override {
    if (const Ref<Renderer> looks = object->Get<Renderer>()) looks->Disable();
    object->layer = Layers::triggerLayer;
  }
  void TriggerEntered(Collider& other) override {
    if (Object& root = other.object->Root(); root.tag == Tags::DOG) OnDogEnter(root);
  }

 private:
  virtual void OnDogEnter(Object& dog) = 0;
};

/// The first dog sets bodies loose, or pins them.
class LevelTriggerRigidbody : public LevelTrigger {
  void OnDogEnter(Object&) override {
    for (const Ref<Body>& body : rigidbodies) {
      if (!body || !setIsKinematic) continue;
      body->isKinematic = *setIsKinematic;
      body->Wake();
    }
    Remove();
  }

  std::vector<Ref<Body>> rigidbodies;
  std::optional<bool> setIsKinematic;
  FIELDS(rigidbodies, setIsKinematic)
};

COMPONENT(LevelTriggerRigidbody)
