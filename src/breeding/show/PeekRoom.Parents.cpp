// The two dogs in the machine's paws.
#include "breeding/show/PeekRoom.h"
#include "breeding/show/DogBreedingMachine.h"
#include "dog/body/appendages/WingController.h"
#include "dog/body/hub/LegController.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "dog/registry/roster/DogRegistration.h"
#include "engine/drawing/Renderer.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Joint.h"
#include "engine/physics/Physics.h"

// The hands must be set before the requests, since PlacePeekDog hangs each dog by its hand as soon
// as it arrives.
void PeekRoom::RequestParents(const SaveableDog& dogA, const SaveableDog& dogB) {
  left.hand = breedingMachineRef->leftArmAttachTransform;
  right.hand = breedingMachineRef->rightArmAttachTransform;
  RequestParent(dogA, left);
  RequestParent(dogB, right);
}

void PeekRoom::RequestParent(const SaveableDog& record, Parent& parent) {
  DogRequest request{.pos = object->Position(), .dogGene = record.dogGene, .isDisplayDog = true};
  if (record.brain) {
    request.customDogAge = record.brain->dogAge;
    request.customDogAgeProgress = record.brain->dogAgeProgress;
  }
  // The room may be gone when the dog comes, as after a skip. `parent` is a member of the room, so
  // `self` is tested before it is touched, and a late dog is destroyed.
  request.callback = [self = Ref(this), &parent](Ref<Object> dog) {
    if (!self) return DogRegistration::SafeDestroy(dog);
    --self->parentsAwaited;
    parent.body = dog;
    // A dog that could not be made still counts as arrived, and the show goes on without it.
    if (dog) self->PlacePeekDog(parent);
  };
  ++parentsAwaited;
  Global<DogRegistration>()->RequestNewDog(std::move(request));
}

void PeekRoom::PlacePeekDog(Parent& parent) {
  for (const Ref<Renderer>& renderer : parent.body->GetAllBelow<Renderer>()) {
    renderer->Disable();
    parent.hiddenRenderers.push_back(renderer);
  }
  PrepareDog(*parent.body);
  AttachDog(*parent.body, *parent.hand, &parent == &right);
  // Only the second dog gets past this, when both sets of colliders exist. Each pair is then
  // ignored, so that the two cannot push each other.
  if (!left.body || !right.body) return;
  Physics& physics = object->world.Get<Physics>();
  for (const Ref<Collider>& one : left.body->GetAllBelow<Collider>())
    for (const Ref<Collider>& other : right.body->GetAllBelow<Collider>()) physics.Ignore(*one, *other);
}

/// A display dog neither thinks nor speaks. This one dangles too.
void PeekRoom::PrepareDog(Object& dog) {
  dog.Get<DoggyBrain>()->SetNeedsFrozen(true);
  dog.Get<DoggyBrain>()->LockEmotionParticles();
  for (const Ref<WingController>& wing : dog.GetAllBelow<WingController>())
    wing->SetWingState(WingController::WingState::LOCKED);
  for (const Ref<Body>& body : dog.GetAllBelow<Body>()) body->isKinematic = false;
}

/// The paw holds it by the far flank.
void PeekRoom::AttachDog(Object& dog, Object& hand, bool isFlipped) {
  // Turned before the chest is measured, as turning the dog can move its chest.
  if (isFlipped) dog.SetRotation(Quaternion::FromAngles({0, 180, 0}));
  const Ref<Object> chest = dog.Get<LegController>()->bodyFront;
  const Vector3 place = hand.Position() - Vector3{0, 0, chest->Scale().z / 2};
  // Moves the whole dog by what the chest lacks: with the chest at 7, the dog at 5 and the place
  // at 20, the dog goes to 18. The joint comes after, as it fixes the pose it finds.
  dog.SetPosition(dog.Position() + place - chest->Position());
  const Ref<Joint> grip = chest->Add<Joint>();
  grip->settings = JointSettings::Fixed(hand.Parent()->Get<Body>());
  grip->Rebuild();
}
