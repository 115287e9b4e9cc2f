/*
 * Builds a dog's body from a given BodyBuild instead of genes. The order matters: the plan is
 * built before the hub's first two stages, and the hub's last stage runs only when physics and
 * pose are in place. A template that makes nothing gives nullptr.
 */
#include "dog/body/developer/PlainDog.h"

#include "dog/body/hub/LegController.h"
#include "dog/genome/gait/DogGeneManager.h"
#include "dog/registry/roster/DogCreation.h"
#include "engine/scene/World.h"

Ref<Object> MakeDogBody(World& world, const BodyBuild& build, Vector3 place, float heading) {
  const Ref<Object> dog = world.Make(Template("Dogs/Dog"));
  if (!dog) return nullptr;
  LegController& hub = *dog->Get<LegController>();
  dog->Get<DogCreation>()->Remove();  // no genome shapes this one
  dog->Get<BodyPlan>()->Build(build);
  hub.PreInitialize();
  hub.Initialize();
  dog->Get<DogGeneManager>()->Initialize();
  AddDogPhysics(*dog);
  dog->SetRotation(Quaternion::About({0, 1, 0}, heading));
  dog->SetPosition(place);
  hub.PostInitialize();
  return dog;
}
