/*
 * Turns a bare dog template into a finished dog through one coroutine, Create, which both Make and
 * Begin start. The request travels through it by value and is adjusted on the way: mind and genome
 * are filled first, then the body is grown, then id and record are given, and last the dog is put
 * at its place. Meanwhile physics is switched off, and the waits between steps spread the work
 * over frames. The later steps read what the earlier ones left on the object, so their order
 * matters.
 */
#include "dog/registry/roster/DogCreation.h"

#include "core/cheats/CheatEngine.h"
#include "core/objects/ObjectID.h"
#include "core/objects/RegisterTaggedObject.h"
#include "core/registry/ObjectRegistration.h"
#include "core/space/BoundingBoxComponent.h"
#include "core/space/RaycastUtil.h"
#include "dog/body/head/DogNoises.h"
#include "dog/body/head/FaceController.h"
#include "dog/body/hub/BodyPlan.h"
#include "dog/body/hub/LegController.h"
#include "dog/body/legs/BodyBuck.h"
#include "dog/genome/GeneMigration.h"
#include "dog/genome/gait/DogGeneManager.h"
#include "dog/genome/looks/DogLooks.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "dog/mind/decision/DogAI.h"
#include "dog/registry/portraits/DogPortrait.h"
#include "dog/registry/roster/DogRegistration.h"
#include "dog/registry/roster/LiveState.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "gut_garden/flora/DogGutController.h"
#include "progression/ghosts/GhostManager.h"

COMPONENT(DogCreation)

Ref<Object> DogCreation::Make(World& world, DogRequest request, Ref<DogRegistration> dogs) {
  static const Template dogTemplate("Dogs/Dog");
  const Ref<Object> dog = world.Make(request.IsManual() ? request.manualBlueprint : dogTemplate, outOfSight);
  const Ref<DogCreation> creation = dog->Get<DogCreation>();
  creation->creationRoutine = creation->Run(creation->Create(std::move(request), dogs));
  return dog;
}

void DogCreation::Begin() {
  // Create raises this flag as its first step, so a dog that came from Make is not built a second
  // time here.
  if (isCreating) return;
  // The pose must be read before the next line moves the dog away; PutInPlace brings it back to
  // exactly this one.
  DogRequest request{.pos = object->Position(), .rot = object->Rotation()};
  object->SetWorldPose({outOfSight, {}, object->Scale()});
  creationRoutine = Run(Create(std::move(request), GlobalIfAny<DogRegistration>()));
}

Routine DogCreation::Create(DogRequest request, Ref<DogRegistration> dogs) {
  isCreating = true;
  const Ref<DogLooks> looks = object->Get<DogLooks>();
  const Ref<FaceController> face = object->Get<FaceController>();
  const Ref<LegController> hub = object->Get<LegController>();
  // Without a registry there is nobody to keep a record. From here on `playerOwned` implies that
  // `dogs` is not null, and the code below relies on that.
  request.playerOwned &= bool(dogs);
  if (request.existingDog) request.isGhost |= request.existingDog->isGhost;
  // A ghost gets a temporary id even if it is the player's.
  request.useTemporaryID |= !request.playerOwned || request.isGhost;
  if (!request.dogProfile && CheatEngine::cheatRef) request.dogProfile = CheatEngine::cheatRef->defaultDogProfile;

  PrepareMindAndGenome(request, request.playerOwned && dogs->IsAtHome());
  SetRBGravStatus(false);  // other dogs may be in the making at the same place
  SetCollisionStatus(false);
  co_await EndOfFrame();
  co_await looks->CreateDog(request.isGhost);

  // The first calls reached just the bodies and colliders that existed then. Parts that have come
  // with CreateDog since must be stilled too.
  SetRBGravStatus(false);
  SetCollisionStatus(false);
  face->AssignEyes();
  co_await NextFrame();  // either may have to read its picture from a file
  face->AssignMouth();
  object->Get<DogNoises>()->AssignVoiceSet();
  object->Get<DogNoises>()->GenerateSoundPalette();
  DogPortrait portrait;
  if (request.playerOwned) {
    co_await NextFrame();
    // The record does not exist yet, so the picture waits in a local until IndexDog has made one.
    portrait = DogPortrait::Of(*object);
    co_await NextFrame();
  }
  co_await EndOfFrame();

  SetCollisionStatus(true);
  hub->PreInitialize();
  hub->Initialize();
  if (dogs) dogs->UpdateDogCollision(*object);
  AddDogPhysics(*object);
  object->Get<BodyBuck>()->isGhost = request.isGhost;
  // IndexDog reads the id from the object, and CacheThumbnailForDog finds the record by the dog.
  // Hence the order: identity, record, picture.
  if (dogs) GiveIdentity(request);
  if (request.playerOwned) {
    dogs->IndexDog(object, request);
    dogs->CacheThumbnailForDog(object, portrait);
  }
  object->Get<DoggyBrain>()->Initialize(!request.useTemporaryID);

  // The bodies are still kinematic here, so the jump from `outOfSight` is a plain change of pose.
  // Gravity returns when the dog is in place.
  PutInPlace(request);
  SetRBGravStatus(true);
  hub->PostInitialize();
  object->Get<DogGeneManager>()->Initialize();
  // This must follow SetRBGravStatus(true), which would make the legs and trunk of a display dog
  // movable again.
  if (request.isDisplayDog) DogRegistration::MakeDogSuitableForUIDisplay(*object);
  else if (dogs) Register(request);
  if (dogs && !request.isDisplayDog) object->Get<DogAI>()->Initialize();
  if (request.playerOwned && request.existingDog && request.existingDog->brain)
    ResumeDeath(*request.existingDog->brain);
  Remove();
  // Last of all, so that the receiver gets a dog that has its place and, with a registry, its id.
  if (request.callback) request.callback(object);
}

void DogCreation::PrepareMindAndGenome(const DogRequest& request, bool hasGut) {
  DogLooks& looks = *object->Get<DogLooks>();
  DoggyBrain& brain = *object->Get<DoggyBrain>();
  // Must know at once whether a saved state follows, for a dog that existed before gets its mind
  // from GiveBackLiveState below and not from the request.
  brain.PreCreate(request.existingDog.has_value(), request.traitsAllowed, request.customDogPersonality);
  if (request.isGhost) brain.SetIsGhost();
  if (hasGut) object->Get<DogGutController>()->OnCreate(request.customFloraPool);
  if (request.existingDog) {
    GiveBackLiveState(*object, *request.existingDog);
  } else {
    // Comes before LoadDogAgeFromSavedDog, which is handed the request's own modifier. The cheat
    // `forceBrainAge` skips that call, and the generated modifier stays.
    brain.GenerateEndOfLifeModifier();
    if (!CheatEngine::cheatRef || !CheatEngine::cheatRef->forceBrainAge)
      brain.LoadDogAgeFromSavedDog(request.customDogAge, request.customDogAgeProgress, request.customEndOfLifeModifier,
                                   request.customLifeExtension);
    if (request.dogGene) looks.dogGene = *request.dogGene;
  }
  // Saved and requested genomes both pass here. An empty one has nothing to migrate.
  if (!looks.dogGene.dogGene.empty()) MigrateSaveableDogGene(looks.dogGene);
  if (request.useBaseGeneWithoutMutation) looks.UseUnmutatedBaseGenome();
  looks.randomGenome = request.randomGenome;
  looks.overrideLooks = request.overrideLooks;
}

void DogCreation::GiveIdentity(const DogRequest& request) {
  // The player's dog with record id 42 comes back as 42. If it is a ghost, or not the player's, it
  // gets a temporary id instead, and so cannot clash with the dog that owns 42.
  const bool keepsID = request.playerOwned && request.existingDog && !request.isGhost;
  if (keepsID) object->Add<ObjectID>()->SetUID(request.existingDog->dogID);
  else ObjectRegistration::registryRef->AssignID(object, nullptr, request.useTemporaryID);
  object->Add<BoundingBoxComponent>()->markDogPosition = !request.isDisplayDog;
}

void DogCreation::PutInPlace(const DogRequest& request) {
  object->SetWorldPose({request.pos, request.rot, object->Scale()});
  if (!request.posIsChest) return;

  // It may have been lying, or have had shorter legs: it must not stand in the floor now.
  static constexpr float clearance = 0.1f;
  // The object stands at `request.pos` now, so this is the way from its origin to its chest.
  // Subtracting it puts the chest where the origin was asked to be.
  const Vector3 toChest = object->Get<LegController>()->bodyFront->Position() - request.pos;
  Vector3 feet = request.pos - toChest;
  // The ray ends `clearance` below the feet, so it hits if they would be less than that above the
  // floor. With the chest wanted at 0.3, legs that hold it at 0.8 and a floor at 0, the feet would
  // be at -0.5; the ray hits, and they go to 0.1.
  if (const auto floor = RaycastUtil::StageRaycast(object->world, request.pos, {0, -1, 0}, toChest.y + clearance))
    feet.y = floor->point.y + clearance;
  object->SetPosition(feet);
}

void DogCreation::Register(const DogRequest& request) {
  const auto registration = object->Add<RegisterTaggedObject>();
  registration->objectType = TagsEnum::DOG;
  registration->ManualRegister(request.playerOwned);
  const auto ghosts = GlobalIfAny<GhostManager>();
  if (ghosts && !request.isGhost) ghosts->UpdateGhostCollisionsForNewDog(object);
}

/// A dog that was saved dead bursts as soon as it stands.
void DogCreation::ResumeDeath(const SaveableDoggyBrain& record) {
  const Ref<DoggyBrain> brain = object->Get<DoggyBrain>();
  // The call is put off, so it holds the brain and a copy of the reason: `record` belongs to the
  // request, which ends with the coroutine.
  if (record.isDead && !brain->IsGhost())
    brain->CallIn(0, [brain, reason = record.deathReason] { brain->Die(reason); });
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
