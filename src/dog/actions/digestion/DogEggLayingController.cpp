/*
 * Runs two clocks, one for eggs and one for capsules, and lays what is due in a routine spread
 * over seconds. EachFrame fills the clocks and the queries tell when one is full, but laying
 * starts only with LayEggs. The routine zeroes the clock it serves and reports through the stored
 * callback. When eggsOverride is above zero, duds are laid instead.
 */
#include "dog/actions/digestion/DogEggLayingController.h"

#include "breeding/eggs/DogEgg.h"
#include "dog/actions/digestion/Rear.h"
#include "dog/actions/postures/LieDownBehavior.h"
#include "dog/body/feelings/DogParticleController.h"
#include "dog/body/head/FaceController.h"
#include "dog/genome/MasterDogGene.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "gut_garden/flora/DogGutController.h"
#include "persistence/clock/PauseController.h"
#include "persistence/scenes/SceneManagerBase.h"
#include "player/inventory/InventoryItem.h"
#include "progression/tutorial/TutorialController.h"

COMPONENT(DogEggLayingController)

static constexpr float restAfterRun = 5;  // seconds

static bool IsHomeScene() {
  const auto scene = GlobalIfAny<SceneManagerBase>();
  return scene && scene->currentGameMode == GameMode::HOME;
}

bool DogEggLayingController::IsGrown() const {
  return MindLink(*object).Age() >= DogAge::ADULT;
}

// canStillLayEggs is not asked here: after the last egg the clock rests at 0, as EachFrame no
// longer runs it, and SetEggOverride can still make the dog ready by filling it.
bool DogEggLayingController::ReadyToLayEggs() const {
  return eggTimer >= timeToLayEgg && IsHomeScene() && !TutorialController::IsTutorialActive();
}

bool DogEggLayingController::CanLayCapsule() const {
  return capsuleTimer >= timeToLayCapsule && IsHomeScene();
}

void DogEggLayingController::SetEggOverride(int length) {
  eggsOverride = length;
  eggTimer = timeToLayEgg;
}

void DogEggLayingController::EachFrame() {
  if (eggsRoutine || !IsGrown() || !IsHomeScene()) return;
  const bool isHappy = MindLink(*object).IsHappy();
  if (isHappy && capsuleTimer < timeToLayCapsule && !PauseController::IsGamePaused()) {
    capsuleTimer += FrameSeconds();
    // Rolled once, as the clock fills. Success leaves it full, so the test above bars a second
    // roll; failure costs another 180 seconds by default.
    if (capsuleTimer >= timeToLayCapsule && !object->world.random.Chance(capsuleChance)) capsuleTimer = 0;
  }
  if (canStillLayEggs) eggTimer += FrameSeconds() * (isHappy ? 1 : unhappyEggRateMultiplier);
}

void DogEggLayingController::LayEggs(Callback newCallback, bool layCapsuleInstead) {
  StopEggsRoutine();
  currentEggLaidCallback = std::move(newCallback);
  if (TutorialController::HasInitialEggBeenCollected()) DecideOnDuds();
  eggsRoutine = Run(EggLayingRoutine(layCapsuleInstead));
}

void DogEggLayingController::StopEggsRoutine() {
  if (!eggsRoutine) return;
  eggsRoutine.Stop();
  object->Get<FaceController>()->RequestFace(Face::DEFAULT);
  object->Get<LieDownBehavior>()->RequestStandUp();
}

void DogEggLayingController::DecideOnDuds() {
  Random& random = object->world.random;
  // If no duds are drawn, eggsOverride keeps its value, so a length from SetEggOverride still
  // counts.
  const int spoilers = object->Get<DogGutController>()->GetScaphCount();
  if (spoilers >= dudEggAssuredScaphCount || random.Chance(dudChanceCurve.At(float(spoilers))))
    eggsOverride = random.Whole(dudEggRangeLow, dudEggRangeHigh);
}

Routine DogEggLayingController::EggLayingRoutine(bool layCapsuleInstead) {
  // Fixed at the start, because eggsOverride reaches 0 before the last dud is laid. Starting from
  // 2, duds are laid with 2, 1 and 0 left, which makes three.
  const bool isRun = eggsOverride > 0;
  if (!layCapsuleInstead) canStillLayEggs = true;
  if (isRun) {
    object->Get<LieDownBehavior>()->RequestLieDown();
    object->Get<FaceController>()->RequestFace(Face::SURPRISED);
  }
  do {
    Lay(isRun ? dudEgg : layCapsuleInstead ? capsule : egg);
    // A dog that is stored or saved before it is done must not lay the same one again.
    (layCapsuleInstead ? capsuleTimer : eggTimer) = 0;
    if (!layCapsuleInstead) canStillLayEggs = eggsOverride > 0 || object->world.random.Chance(multipleEggsChance);
    if (eggsOverride <= 0) object->Get<DogParticleController>()->RequestSurpriseParticlesStart(true, false);
    co_await Seconds(eggsOverride > 0 ? object->world.random.Between(0.5f, 1) : 1);
    makeNextEggUnbreakable = false;
    if (layCapsuleInstead) break;
    // In a do loop this jumps to the condition below, where the roll made above decides whether
    // another egg follows.
    if (eggsOverride <= 0) continue;
    --eggsOverride;
    object->Get<DoggyBrain>()->UpdateStress(eggStress);
  } while (canStillLayEggs);
  if (isRun) {
    object->Get<FaceController>()->RequestFace(Face::DEFAULT);
    object->Get<LieDownBehavior>()->RequestStandUp();
    co_await Seconds(restAfterRun);
  }
  // Cleared before the callback runs, so a callback that calls LayEggs finds no routine to stop,
  // and the new callback it stores is kept.
  eggsRoutine = {};
  if (const Callback callback = std::exchange(currentEggLaidCallback, {})) callback();
}

void DogEggLayingController::Lay(const InventoryItem* item) {
  const Ref<Object> laid = DropFromRear(*object, item, eggLayingSound);
  const Ref<DogEgg> laidEgg = laid ? laid->Get<DogEgg>() : nullptr;
  if (!laidEgg) return;
  laidEgg->content.associatedGene = object->Get<MasterDogGene>()->GetSaveableDogGene();
  if (makeNextEggUnbreakable) laidEgg->SetUnbreakable();
}
