// What of one dog passes through the collision helpers of another.
#include "dog/registry/roster/DogRegistration.h"
#include "dog/body/hub/LegController.h"
#include "engine/physics/Physics.h"

// Switches off contact for every pair of a given collider and a collider on or below a helper. A
// helper may be null and is then passed over.
static void Ignore(const std::vector<Ref<Collider>>& colliders, std::initializer_list<Ref<Object>> helpers) {
  for (const Ref<Object>& helper : helpers) {
    if (!helper) continue;
    Physics& physics = helper->world.Get<Physics>();
    for (const Ref<Collider>& own : helper->GetAllBelow<Collider>())
      for (const Ref<Collider>& other : colliders) physics.Ignore(*own, *other);
  }
}

static void UpdateLegCollision(const LegController& a, const LegController& b) {
  for (const LegStructure& leg : a.GetAllLegStructures())
    Ignore(leg.legHolder->GetAllBelow<Collider>(), {b.collisionHelperFront, b.collisionHelperBack});
}

// The roles are turned round compared with the legs: here the trunk of `b` passes through the
// helpers of `a`. GetAll takes the colliders of the segment itself, not of what hangs below it.
static void UpdateBodyCollision(const LegController& a, const LegController& b) {
  for (const Ref<Object>& segment : {b.bodyFront, b.bodyBack})
    Ignore(segment->GetAll<Collider>(), {a.collisionHelperFrontBody, a.collisionHelperBackBody});
}

// Both functions above work one way, so each is called twice per pair: three other dogs make
// twelve calls. As the newcomer handles both directions, the dogs already there need no update of
// their own.
void DogRegistration::UpdateDogCollision(Object& dog) const {
  const LegController& own = *dog.Get<LegController>();
  for (const Ref<Object>& otherDog : GetAllDogs()) {
    const Ref<LegController> other = otherDog->Get<LegController>();
    if (!other || otherDog == &dog) continue;
    UpdateLegCollision(own, *other);
    UpdateLegCollision(*other, own);
    UpdateBodyCollision(own, *other);
    UpdateBodyCollision(*other, own);
  }
}
