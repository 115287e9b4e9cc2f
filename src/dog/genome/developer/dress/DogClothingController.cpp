#include "dog/genome/developer/dress/DogClothingController.h"

#include "core/registry/ObjectRegistration.h"
#include "dog/body/head/FaceController.h"
#include "dog/registry/roster/DogCreation.h"
#include "engine/physics/Physics.h"
#include "player/inventory/InventoryItem.h"

COMPONENT(DogClothingController)

void DogClothingController::WearHat(const InventoryItem* newHat) {
  if (!newHat) return;
  if (currentHat) currentHat->Remove();
  if (hatJoint) hatJoint->Remove();

  const Ref<Object> skull = object->Get<FaceController>()->GetAllDogHeads().front().armatureStart;
  currentHat = object->world.Make(newHat->itemBlueprint);
  currentHat->name = newHat->itemName;
  ObjectRegistration::registryRef->AssignID(currentHat, newHat, false);
  currentHat->SetWorldPose(skull->WorldPose().Outward(Pose{hatPosition}));
  currentHat->AttachTo(object);

  hatJoint = skull->Add<Joint>();
  hatJoint->settings = JointSettings::Fixed(currentHat->GetBelow<Body>());
  hatJoint->settings.breakForce = hatJoint->settings.breakTorque = breakForce;
  IgnoreHatCollisions(true);
}

void DogClothingController::EachFrame() {
  if (hat && !object->Get<DogCreation>()) WearHat(std::exchange(hat, nullptr));  // the dog has its heads by now
  if (!currentHat || (hatJoint && hatJoint->settings.connected)) return;
  currentHat->AttachTo(nullptr);
  IgnoreHatCollisions(false);
  if (hatJoint) hatJoint->Remove();
  currentHat = nullptr;
}

void DogClothingController::IgnoreHatCollisions(bool ignore) {
  const std::vector<Ref<Collider>> ofDog = object->GetAllBelow<Collider>(Include::All);
  for (const Ref<Collider>& ofHat : currentHat->GetAllBelow<Collider>(Include::All))
    for (const Ref<Collider>& other : ofDog)
      if (other != ofHat) object->world.Get<Physics>().Ignore(*ofHat, *other, ignore);
}
