#include "core/developer/extras/Placing.h"

#include "core/registry/ObjectRegistration.h"
#include "dog/body/hub/LegController.h"
#include "dog/registry/roster/DogRegistration.h"
#include "engine/input/Input.h"

COMPONENT(Reparenter)
COMPONENT(DogPositionSetter)
COMPONENT(ObjectUnparenter)
COMPONENT(ObjectSpawner)

void Reparenter::Begin() {
  if (!referenceTransform) return;
  originalPosOffset = object->Position() - referenceTransform->Position();
  originalRotOffset = object->Rotation().Angles() - referenceTransform->Rotation().Angles();
}

void Reparenter::EachStep() {
  if (!referenceTransform) return;
  const std::vector<Ref<Object>> children = object->Children();
  for (const Ref<Object>& child : children) child->AttachTo(nullptr);
  object->SetPosition(referenceTransform->Position() + originalPosOffset);
  object->SetRotation(Quaternion::FromAngles(referenceTransform->Rotation().Angles() + originalRotOffset));
  for (const Ref<Object>& child : children) child->AttachTo(object);
}

void DogPositionSetter::EachFrame() {
  if (!object->world.Get<Input>().WasPressed(keyRef)) return;
  const auto dogs = Global<DogRegistration>();
  for (uint64_t id : dogList) {
    const Ref<Object> dog = dogs ? dogs->GetDogFromID(id) : nullptr;
    const auto legs = dog ? dog->Get<LegController>() : nullptr;
    if (legs) dog->SetPosition(dog->Position() + object->Position() - legs->bodyFront->Position());
  }
}

void ObjectUnparenter::Created() {
  if (itemType) ObjectRegistration::registryRef->AssignID(object, itemType, false);
  object->AttachTo(nullptr);
  Remove();
}

void ObjectSpawner::Begin() {
  if (const Ref<Object> spawned = object->world.Make(objectToSpawn, object->Position()))
    spawned->SetRotation(object->Rotation());
  object->Remove();
}
