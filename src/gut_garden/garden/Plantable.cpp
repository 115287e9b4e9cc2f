#include "gut_garden/garden/Plantable.h"

#include "core/objects/RegisterTaggedObject.h"
#include "core/util/Layers.h"
#include "dog/actions/objects/InteractableBase.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Scene.h"
#include "gut_garden/garden/Ivy.h"
#include "gut_garden/garden/PlantController.h"
#include "home/pipes/Pipe.h"

COMPONENT(Plantable)

bool Plantable::IsHeld() const {
  const auto interactable = object->Root().Get<InteractableBase>();
  return interactable && (interactable->IsObjectHeldByPlayer() || !interactable->GetUseList().empty());
}

void Plantable::TouchStays(const Contact& contact) {
  Object& other = *contact.other.object;
  const bool isGround =
      (other.layer == Layers::stageLayer || other.layer == Layers::navmeshObjectLayer) && !other.Root().Get<Pipe>();
  if (isGround && !groundCollision && !object->Get<Body>()->isKinematic && !IsHeld()) OnGroundCollision(contact);
}

void Plantable::OnGroundCollision(const Contact& contact) {
  Object& root = object->Root();
  const Vector3 up{0, 1, 0};
  const ContactPoint& ground = contact.points.front();
  const Quaternion tilt = Quaternion::Between(root.Rotation() * up, ground.normal) * root.Rotation();
  const float turn = turnsAtRandom ? object->world.random.Between(0, 360) : 0;
  root.SetWorldPose({ground.place, tilt * Quaternion::About(up, turn), root.Scale()});
  object->SetLocalPose({{}, {}, object->LocalPose().scale});
  TakeRoot();

  if (!advanceOnCollision) return;
  if (ivyRef) ivyRef->OnSeedPlanted();
  if (controllerRef) controllerRef->SetPlantStage(PlantStage::MOUND, false);
}

void Plantable::TakeRoot() {
  groundCollision = true;
  object->Get<Body>()->isKinematic = true;

  Object& root = object->Root();
  root.tag = Tags::PLANT;
  root.Get<InteractableBase>()->applyRegisteredComponentsToChildren = false;  // it will neither fall nor thud again
  RegisterTaggedObject& registration = *root.Get<RegisterTaggedObject>();
  registration.SetSafeDestroy(false);
  registration.Unregister();
  registration.objectType = TagsEnum::PLANT;
  registration.ManualRegister(true);
}
