/*
 * Funnels a dog's grabs, throws and bites into one virtual hook, OnAttackedByDog, which tells the
 * PlantController if there is one. The tree extends that hook with random pushes and changes which
 * body the hand pulls at.
 */
#include "dog/actions/objects/InteractablePlant.h"

#include "engine/physics/Body.h"
#include "gut_garden/garden/PlantController.h"

COMPONENT(InteractablePlant)
COMPONENT(InteractableTree)

void InteractablePlant::OnObjectGrabbedByDog(Ref<Object> dog) {
  // The base call keeps the holder list and the quarrels going, so it must stay.
  InteractableBase::OnObjectGrabbedByDog(dog);
  OnAttackedByDog(dog);
}

void InteractablePlant::OnAttackedByDog(Ref<Object>) {
  if (const Ref<PlantController> plant = object->Get<PlantController>()) plant->OnAttackedByDog();
}

void InteractableTree::OnAttackedByDog(Ref<Object> dog) {
  InteractablePlant::OnAttackedByDog(dog);
  // Each axis is drawn separately, so with 500 the whole force can reach about 866 N along a
  // diagonal.
  const auto Shake = [&] { return object->world.random.Between(-shakeForce, shakeForce); };
  for (const Ref<Body>& body : object->GetAllBelow<Body>())
    if (!body->isKinematic) body->AddForce({Shake(), Shake(), Shake()});
}

Ref<Body> InteractableTree::GetGrabbedBody(Ref<Object> clickedBody) {
  const Ref<PlantController> plant = object->Get<PlantController>();
  // Until the final plant exists and is active, the hand pulls at the clicked body as usual.
  const bool isGrown = plant && plant->finalPlant && plant->finalPlant->IsActive();
  return isGrown ? plant->finalPlant->GetBelow<Body>() : InteractablePlant::GetGrabbedBody(clickedBody);
}
