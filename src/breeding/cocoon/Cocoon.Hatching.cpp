// From the click on the hatch button to the newborn's first meal.
#include "breeding/cocoon/Cocoon.h"
#include "breeding/eggs/Wriggle.h"
#include "breeding/mutation/Metamorphosis.h"
#include "breeding/mutation/MutationGUI.h"
#include "core/space/BoundingBoxComponent.h"
#include "dog/body/hub/LegController.h"
#include "dog/body/legs/Limb.h"
#include "dog/genome/MasterDogGene.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "dog/mind/decision/DogAI.h"
#include "dog/mind/distractions/Distractions.h"
#include "dog/registry/roster/DogRegistration.h"
#include "dog/registry/roster/ObjectSpawnParticles.h"
#include "engine/physics/Body.h"
#include "engine/scene/IfHere.h"
#include "engine/sound/Sound.h"
#include "gut_garden/liquids/Liquid.h"
#include "home/DogHome.h"
#include "player/camera/PenFocus.h"
#include "player/hud/GUIManagerPens.h"
#include "progression/goals/GoalsController.h"
#include "progression/tutorial/TutorialController.h"

// Nothing happens while another dog hatches or when the record is gone. Otherwise it takes the
// locks and asks for a display copy of the dog as it still is; OnOriginalDogCreated carries on
// when that copy arrives.
void Cocoon::StartHatchRoutine() {
  const auto dogs = Global<DogRegistration>();
  const SaveableDog* record = dogs->GetSaveableDogFromID(associatedDogID);
  if (dogs->AnyDogHatching() || !record) return;
  // Set together with the locks, because EndHatch releases them only if the step is not None. A
  // cocoon that is removed from here on therefore still unlocks the HUD.
  hatchStep = HatchStep::CopyingTheDog;
  dogs->SetIsHatching(true);
  if (const auto hud = GlobalIfAny<GUIManagerPens>()) hud->SetGUIInteractiveStatus(false, LockReason::COCOON_HATCHING);
  RemoveSigns();
  shell->excitement = 2;

  // The copy may arrive after the cocoon has gone. Nobody would own it then, so it is removed at
  // once.
  const auto Arrived = [self = Ref(this)](Ref<Object> copy) {
    if (self) self->OnOriginalDogCreated(copy);
    else if (copy) copy->Remove();
  };
  // A record without a brain counts as an adult.
  const SaveableDoggyBrain brain = record->brain.value_or(SaveableDoggyBrain{.dogAge = DogAge::ADULT});
  dogs->RequestNewDog({.pos = backstage - Vector3{100, 0, 0},  // it waits there, out of the portraits' way
                       .dogGene = record->dogGene,
                       .callback = Arrived,
                       .customDogAge = brain.dogAge,
                       .isDisplayDog = true,
                       .customDogAgeProgress = brain.dogAgeProgress});
}

// The copy is kept first, so that EndHatch can remove it whatever follows. Without a copy or a
// record there is no metamorphosis, and the dog is sent to the storage.
void Cocoon::OnOriginalDogCreated(Ref<Object> copy) {
  originalDog = copy;
  SaveableDog* record = Global<DogRegistration>()->GetSaveableDogFromID(associatedDogID);
  if (!copy || !record) return Global<DogRegistration>()->StoreDog(associatedDogID);
  // This changes the record itself, which is why the copy had to be made from it beforehand.
  metamorphosis = std::make_shared<Metamorphosis>(Metamorphosis::Undergo(*record, *copy));
  hatchStep = HatchStep::Dripping;
  Run(HatchRoutineCreateDog());
}

// The drip effect sets the pace. If it lasts 3 seconds, the goop spills after 1.5 and the
// hatchling is requested after 3.
Routine Cocoon::HatchRoutineCreateDog() {
  const Ref<Object> goop = object->world.Make(goopParticles, {}, particlesTransform);
  const float halfOfDripping = goop->Get<Particles>()->duration / 2;
  object->world.Get<Sound>().PlayAt(dripSound, particlesTransform->Position());
  co_await Seconds(halfOfDripping);
  Liquid::Spill(LiquidType::COCOON_GOOP, particlesTransform->Position(), false);
  co_await Seconds(halfOfDripping);
  RequestHatchling();
}

/// What happens to a new body, whether or not its cocoon is still there.
static void TumbleOut(Object& hatchling, float torque) {
  LegController& legs = *hatchling.Get<LegController>();
  // The limbs give way first, so the newborn drops and rolls instead of standing up against the
  // torque.
  for (const LegStructure& leg : legs.GetAllLegStructures()) leg.limb->ForceGiveOut();
  Liquid::Coat(hatchling, LiquidType::COCOON_GOOP);
  Global<DogRegistration>()->SaveDog(&hatchling, true, false, true);
  Random& random = hatchling.world.random;
  hatchling.SetRotation(RandomRotation(random));
  // The turn has just changed what space the body takes up, so the box is measured again.
  hatchling.Get<BoundingBoxComponent>()->ForceUpdateBoundingBox();
  // Each half draws its own random turn, so the two twist against each other. With a torque of
  // 500, a turn of 90 degrees about an axis gives 45000 about it.
  for (const Ref<Object>& half : {legs.bodyBack, legs.bodyFront})
    half->Get<Body>()->AddTorque(RandomRotation(random).Angles() * torque, Axes::Own);
}

// Hands the dog over from the cocoon to a body that is yet to come. The record must have left the
// cocoon before the spawner is given it.
void Cocoon::RequestHatchling() {
  const auto dogs = Global<DogRegistration>();
  SaveableDog* record = dogs->GetSaveableDogFromID(associatedDogID);
  hatchStep = HatchStep::AwaitingTheBody;
  hasRequestedHatchling = true;
  record->inCocoon = false;  // should no body come, it goes to the storage as the dog that it has become
  dogs->ClearCachedThumbnailsForSaveableDog(*record);  // which makes room for it under the cap

  const Ref<Object> puff = Make(spawnParticles, particlesTransform->Position());
  puff->SetLocalScale(object->Scale());
  ObjectSpawnParticles& spawner = *puff->Get<ObjectSpawnParticles>();
  spawner.SetContainedDog(*record);
  spawner.SetExpectedRoom(object->Get<BoundingBoxComponent>()->GetRoomUID(false));
  spawner.SetSpawnSoundOverride(dogSpawnCocoonSound);
  // The callback holds the torque by value and the cocoon by a Ref that it tests, so a hatchling
  // still tumbles out properly when the cocoon has gone in the meantime.
  spawner.SetSpawnCallback([self = Ref(this), torque = tumbleTorque](Ref<Object> hatchling) {
    if (hatchling) TumbleOut(*hatchling, torque);
    if (self) self->HatchCallback(hatchling);
    else Log::Error("Cocoon destroyed between hatch request and callback.");
  });

  object->Get<Body>()->isKinematic = true;  // nothing would hold one that lies on the floor
  // The hatchling comes out where the shell still is, and the two would push each other apart.
  for (const Ref<Collider>& collider : object->GetAllBelow<Collider>()) collider->Disable();
}

// Without a body the cocoon is destroyed, and its removal releases the locks through EndHatch.
// Otherwise the burst is shown and PostHatchRoutine takes over.
void Cocoon::HatchCallback(Ref<Object> hatchling) {
  if (!hatchling) return DogRegistration::SafeDestroy(object);
  hatchStep = HatchStep::Tumbling;
  hatchlingRef = hatchling;
  const Vector3 place = particlesTransform->Position();
  object->world.Get<Sound>().PlayAt(cocoonBurstSound, place);
  Make(smokeParticles, place)->SetLocalScale(object->Scale() * 2);
  Make(goopParticlesBurst, place);
  // A camera that was watching something else is left alone.
  if (const auto camera = PenFocus::Of(object->world); camera && camera->IsCameraFollowingObject(object))
    camera->RequestFollowCam(hatchling->Get<LegController>()->bodyFront);
  Global<DogRegistration>()->RefreshSelectedDog();
  Run(PostHatchRoutine(hatchling));
}

// The goals for raising a pup need both a step to adulthood in this cocoon and a dog that came
// from an egg. The genetic goals are checked in either case.
static void ReportGrowingUp(const Object& hatchling, bool agedToAdult) {
  using enum GeneticDomRecProperty;
  const MasterDogGene& gene = *hatchling.Get<MasterDogGene>();
  if (agedToAdult && hatchling.Get<DoggyBrain>()->DidDogHatchFromEgg()) {
    GoalsController::ReportGoalEvent(GoalCondition::DOG_RAISED_FROM_PUP_TO_ADULT);
    const auto legs = {MISSING_FRONT_LEFT_LEG, MISSING_FRONT_RIGHT_LEG, MISSING_BACK_LEFT_LEG, MISSING_BACK_RIGHT_LEG};
    // All four genes must hold: a dog that lacks three legs does not count.
    if (std::ranges::all_of(legs, [&](GeneticDomRecProperty leg) { return gene.GetDomRecPropertyStatus(leg); }))
      GoalsController::ReportGoalEvent(GoalCondition::DOG_RAISED_FROM_PUP_TO_ADULT_NO_LEGS);
  }
  gene.CheckGeneticGoals();
}

// Counted from the burst, the shell opens after 0.5 seconds, the goals are reported after 1.5 and
// the screen comes after 2.5. The hatchling is tested again because it may vanish during the
// waits.
Routine Cocoon::PostHatchRoutine(Ref<Object> hatchling) {
  co_await Seconds(0.5f);
  LeaveOpenedShell();
  co_await Seconds(1);
  if (hatchling) ReportGrowingUp(*hatchling, metamorphosis->AgedToAdult());
  co_await Seconds(1);
  CreateHatchGUI();
}

// Only the shell's object is switched off. The cocoon itself has to last until the screen closes,
// since it holds the locks and listens for that. The opened shell is an item of its own and stays
// behind.
void Cocoon::LeaveOpenedShell() {
  Disattach();
  shell->object->Deactivate();
  ambience.Stop();
  instantiatedOpenedCocoon = Global<DogHome>()->TrySpawnItem(
      openedCocoonItem, particlesTransform->Position(), object->Get<BoundingBoxComponent>()->GetRoomUID(false), true,
      object->LocalPose().scale * openedCocoonScale, object->Rotation(), {object});
}

// If the record has gone there is nothing to show, and the hatch ends as if the screen had been
// closed.
void Cocoon::CreateHatchGUI() {
  const SaveableDog* record = Global<DogRegistration>()->GetSaveableDogFromID(associatedDogID);
  if (!record) return MutationUIFinishedCallback();
  hatchStep = HatchStep::ShowingResults;
  MutationGUI& screen = *object->world.Make(mutationGUI)->Get<MutationGUI>();
  screen.closed.Listen(this, [this] { MutationUIFinishedCallback(); });
  // The screen takes over the copy. Emptying originalDog keeps EndHatch from removing it a second
  // time.
  screen.SetAssociatedDog(*record, std::exchange(originalDog, nullptr), *metamorphosis);
}

// EndHatch comes before the destruction. It sets the step back to None, so Removed then neither
// logs a hatch cut short nor releases the locks twice.
void Cocoon::MutationUIFinishedCallback() {
  EndHatch();
  // The newborn is drawn to its opened shell as food, provided that both still exist.
  if (hatchlingRef && instantiatedOpenedCocoon) {
    DogAI& mind = *hatchlingRef->Get<DogAI>();
    mind.TryAddNewDistraction(std::make_shared<DistractionFood>(mind, 1.f, instantiatedOpenedCocoon));
  }
  DogRegistration::SafeDestroy(object);
}

// Has to run before EndHatch, which clears the step. A cocoon lost while AwaitingTheBody is logged
// by the spawn callback instead.
void Cocoon::ReportCutShort() const {
  if (hatchStep == HatchStep::Dripping) Log::Error("Cocoon destroyed before currentHatchRoutine finished.");
  if (hatchStep == HatchStep::Tumbling) Log::Error("Cocoon destroyed before currentPostHatchRoutine finished.");
  if (hatchStep == HatchStep::ShowingResults)
    Log::Error("Cocoon destroyed after mutation UI was created but before mutation UI was closed.");
}

/// However the hatch ends.
void Cocoon::EndHatch() {
  // None means that no locks are held, so a second call, or the removal of a cocoon that never
  // began to hatch, changes nothing.
  if (std::exchange(hatchStep, HatchStep::None) == HatchStep::None) return;
  const auto dogs = Global<DogRegistration>();
  dogs->SetIsHatching(false);
  if (const auto hud = GlobalIfAny<GUIManagerPens>()) hud->SetGUIInteractiveStatus(true, LockReason::COCOON_HATCHING);
  if (originalDog) originalDog->Remove();
  // Without a metamorphosis the record has not grown up. It stays marked as in a cocoon, and the
  // tutorial hears nothing.
  if (!metamorphosis) return;

  // Cut short, it must not grow up a second time when it is brought out of the storage.
  if (SaveableDog* record = dogs->GetSaveableDogFromID(associatedDogID)) record->inCocoon = false;
  if (TutorialController::IsTutorialActive()) TutorialController::OnDogMutationFinished();
}
