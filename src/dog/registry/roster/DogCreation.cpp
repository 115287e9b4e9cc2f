#include "dog/registry/roster/DogCreation.h"

#include "dog/body/head/FaceController.h"
#include "dog/body/hub/BodyPlan.h"
#include "dog/body/hub/LegController.h"
#include "dog/body/legs/BodyBuck.h"
#include "dog/genome/GeneMigration.h"
#include "dog/genome/gait/DogGeneManager.h"
#include "dog/genome/looks/DogLooks.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"

COMPONENT(DogCreation)

Ref<Object> DogCreation::Make(World& world, DogRequest request) {
  static const Template dogTemplate("Dogs/Dog");
  const Ref<Object> dog = world.Make(dogTemplate, outOfSight);
  const Ref<DogCreation> creation = dog->Get<DogCreation>();
  creation->Run(creation->Create(std::move(request)));
  return dog;
}

void DogCreation::Begin() {
  if (isCreating) return;
  DogRequest request{.pos = object->Position(), .rot = object->Rotation()};
  object->SetWorldPose({outOfSight, {}, object->Scale()});
  Run(Create(std::move(request)));
}

Routine DogCreation::Create(DogRequest request) {
  if (std::exchange(isCreating, true)) co_return;
  const Ref<DogLooks> looks = object->Get<DogLooks>();
  const Ref<FaceController> face = object->Get<FaceController>();
  const Ref<LegController> hub = object->Get<LegController>();
  const Ref<DoggyBrain> brain = object->Get<DoggyBrain>();

  brain->currentAge = request.customDogAge;
  if (const std::optional<SaveableDog>& record = request.existingDog) {
    request.dogGene = record->dogGene;
    request.isGhost |= record->isGhost;
    if (record->brain) brain->Load(*record->brain);
  }
  if (request.dogGene) {
    looks->dogGene = *request.dogGene;
    MigrateSaveableDogGene(looks->dogGene);
  }
  if (request.useBaseGeneWithoutMutation) looks->UseUnmutatedBaseGenome();
  looks->randomGenome = request.randomGenome;
  SetRBGravStatus(false);  // other dogs may be in the making at the same place
  SetCollisionStatus(false);
  co_await EndOfFrame();
  looks->overrideLooks = request.overrideLooks;
  co_await looks->CreateDog(request.isGhost);

  SetRBGravStatus(false);
  SetCollisionStatus(false);
  face->AssignEyes();
  co_await NextFrame();  // either may have to read its picture from a file
  face->AssignMouth();
  co_await EndOfFrame();
  SetCollisionStatus(true);
  hub->PreInitialize();
  hub->Initialize();
  AddDogPhysics(*object);
  object->Get<BodyBuck>()->isGhost = request.isGhost;
  brain->Initialize();

  object->SetWorldPose({request.pos, request.rot, object->Scale()});
  SetRBGravStatus(true);
  hub->PostInitialize();
  object->Get<DogGeneManager>()->Initialize();
  if (request.callback) request.callback(object);
  Remove();
}

void DogCreation::SetRBGravStatus(bool on) {
  for (const Ref<Body>& body : object->GetAllBelow<Body>(Include::All)) {
    body->usesGravity = on;
    body->isKinematic = !on;
    body->detection = on ? Detection::Continuous : Detection::ContinuousSpeculative;
  }
}

void DogCreation::SetCollisionStatus(bool on) {
  for (const Ref<Collider>& collider : object->GetAllBelow<Collider>(Include::All)) collider->Enable(on);
}
