// The end of life, by old age or by hunger. The player is warned once before either.
#include "dog/mind/brain/DoggyBrain.h"
#include "core/objects/ObjectUtil.h"
#include "core/space/BoundingBoxComponent.h"
#include "dog/actions/digging/DogDenController.h"
#include "dog/body/appendages/TailController.h"
#include "dog/body/head/DogNoises.h"
#include "dog/body/head/FaceController.h"
#include "dog/body/head/MouthController.h"
#include "dog/body/hub/LegController.h"
#include "dog/genome/looks/DogLooks.h"
#include "dog/mind/decision/DogAI.h"
#include "dog/mind/distractions/DistractionWitnessDeath.h"
#include "dog/registry/memorials/DogCore.h"
#include "dog/registry/roster/DogRegistration.h"
#include "engine/drawing/effects/Outline.h"
#include "engine/scene/IfHere.h"
#include "engine/sound/Sound.h"
#include "gut_garden/flora/DogGutController.h"
#include "persistence/settings/GameSettings.h"
#include "player/camera/PenFocus.h"
#include "player/hand/ObjectGrabber.h"
#include "player/hud/GUIManagerPens.h"
#include "presentation/terms/Terms.h"
#include "progression/goals/GoalsController.h"
#include "progression/tutorial/TutorialController.h"

static bool MayDogsDie() {
  return GameSettings::dogDeathEnabled && !TutorialController::IsTutorialActive();
}

// --- old age

void DoggyBrain::GenerateEndOfLifeModifier() {
  endOfLifeModifier = object->world.random.Between(endOfLifeModifierLow, endOfLifeModifierHigh);
}

/// In seconds since the dog became an adult. A life span of the player's choice stretches the dog's own share too.
float DoggyBrain::GetNaturalEnd() const {
  const float usual = GetDurationOfAge(DogAge::ADULT);
  const float span =
      GameSettings::customAverageAdultDogLifespan ? float(GameSettings::averageAdultDogLifespanInMinutes) * 60 : usual;
  return span + span / usual * endOfLifeModifier;
}

float DoggyBrain::GetLifeExtensionForCore(CoreQuality quality) {
  return quality == CoreQuality::HIGH ? 1200 : quality == CoreQuality::STANDARD ? 300 : 150;
}

void DoggyBrain::AddLifeExtension(float seconds) {
  dogLifeExtension += seconds;
  if (seconds <= 0) return Log::Error("Attempting to add a life extension of: " + std::to_string(seconds));
  hasShownNearDeathPopup = false;
  CheckDeathFromOldAge();
}

/// The end may move away at any time, by a core or by the options. Then the dog lives on, and is announced again.
void DoggyBrain::CheckDeathFromOldAge() {
  if (!initialized || isDisplayDog || isGhost || !IsFullyGrown() || isDead || !GameSettings::dogDeathEnabled) return;
  if (requiresDeath && deathReason != DeathReason::OLD_AGE) return;
  const float naturalEnd = GetNaturalEnd(), secondsLeft = naturalEnd + dogLifeExtension - currentDogAgeProgress;
  if (currentDogAge == DogAge::ADULT && dogLifeExtension > 0 && currentDogAgeProgress > naturalEnd) BecomeAncient();
  if (secondsLeft <= 0) return PrepareToDie(DeathReason::OLD_AGE);
  requiresDeath = false;
  deathReason = DeathReason::NONE;
  if (secondsLeft > nearDeathOffset) hasShownNearDeathPopup = false;
  else if (!hasShownNearDeathPopup)
    hasShownNearDeathPopup = ShowDeathNearPopup(ScriptLocalization::GUI::GUI_POPUP_NEARDEATH_OLD_HEADER(),
                                                ScriptLocalization::GUI::GUI_POPUP_NEARDEATH_OLD());
}

void DoggyBrain::BecomeAncient() {
  currentDogAge = DogAge::ANCIENT;
  const auto dogs = GlobalIfAny<DogRegistration>();
  if (const SaveableDog* record = dogs ? dogs->GetSaveableDogFromDog(object) : nullptr)
    dogs->SaveDog(object, record->inWorld, record->inCocoon, true);
  if (GoalsController::GetCounterForCondition(GoalCondition::ANCIENT_DOG) == 0)
    GoalsController::SetGoalEvent(GoalCondition::ANCIENT_DOG, 1);
}

// --- hunger

/// This clock runs on while the game is paused.
void DoggyBrain::CheckStarvation() {
  timeStarving = hunger.GetValue() == 0 ? timeStarving + FrameSeconds() : 0;
  if (hunger.GetValue() != 0 || !MayDogsDie()) {
    currentMaxHungerTime = 0;
    hasShownHungerPainsPopup = false;
    return;
  }
  currentMaxHungerTime += FrameSeconds();
  if (requiresDeath) return;
  if (currentMaxHungerTime >= hungryForDeathTime) return PrepareToDie(DeathReason::HUNGER);
  if (hasShownHungerPainsPopup || currentMaxHungerTime < hungryForDeathWarningTime) return;
  hasShownHungerPainsPopup = ShowDeathNearPopup(ScriptLocalization::GUI::GUI_POPUP_NEARDEATH_HUNGER_HEADER(),
                                                ScriptLocalization::GUI::GUI_POPUP_NEARDEATH_HUNGER());
}

void DoggyBrain::DebugSetCurrentMaxHungerTimeToRightBeforeWarning() {
  hunger.SetValue(0);
  currentMaxHungerTime = hungryForDeathWarningTime - 3;
}

// --- warnings

/// False while the player is busy with something else.
bool DoggyBrain::ShowDeathNearPopup(const std::string& header, const std::string& body) {
  const auto gui = GlobalIfAny<GUIManagerPens>();
  if (!gui || !gui->GUIInteractiveStatus) return false;
  const SaveableDog* record = Global<DogRegistration>()->GetSaveableDogFromDog(object);
  gui->RequestNewsOfDog(header, FillPlaceholder(body, record ? record->dogName : object->name),
                        IfHere(this, [this] { MoveCameraToDog(); }), nullptr);
  return true;
}

void DoggyBrain::MoveCameraToDog() {
  if (const auto camera = PenFocus::Of(object->world))
    camera->RequestFollowCam(object->Get<LegController>()->bodyFront, false);
  Global<DogRegistration>()->SelectDog(object);
}

// --- dying

void DoggyBrain::PrepareToDie(DeathReason reason) {
  if (!MayDogsDie()) return;
  requiresDeath = true;
  deathReason = reason;
}

void DoggyBrain::RegisterWitness(uint64_t dogID) {
  if (!std::ranges::count(witnesses, dogID)) witnesses.push_back(dogID);
}

void DoggyBrain::Die(DeathReason reason) {
  if (isDead || !deathEnabled || !GameSettings::dogDeathEnabled) return;
  const auto camera = PenFocus::Of(object->world);
  const bool wasFollowed = camera && camera->IsCameraFollowingObject(object);
  const Ref<DogDenController> den = object->Get<DogDenController>();
  const bool wasInDen = den && den->IsInDen();
  isDead = true;
  requiresDeath = false;
  deathReason = reason;
  aiRef->ForceInterruptBehavior();
  aiRef->AIEnabled = false;
  mouthRef->OnDie();
  if (const auto hand = GlobalIfAny<ObjectGrabber>(); hand && hand->GetGrabbedObject() == object) hand->DropObject();
  object->Get<DogNoises>()->OnDie();

  std::vector<Ref<Object>> pieces;
  const Ref<Object> body = BurstIntoPieces(pieces);
  const auto dogs = Global<DogRegistration>();
  if (const SaveableDog* stored = dogs->GetSaveableDogFromDog(object)) {
    SaveableDog record = *stored;
    record.brain = Save();
    body->Add<DogCore>()->SetDog(record);
    dogs->ReleaseAndRemoveDog(record);
  } else {
    DogRegistration::SafeDestroy(object, false);
  }

  for (const uint64_t id : witnesses)
    if (const Ref<Object> witness = dogs->GetDogFromID(id))
      if (auto* mourning = dynamic_cast<DistractionWitnessDeath*>(witness->Get<DogAI>()->GetCurrentDistraction().get()))
        mourning->RegisterPartsToEat(pieces);
  if (wasFollowed) camera->RequestFollowCam(body->GetBelow<Body>()->object, wasInDen);
  GoalsController::ReportGoalEvent(GoalCondition::WITNESS_DEATH, 1);
  if (reason == DeathReason::HUNGER) GoalsController::ReportGoalEvent(GoalCondition::STARVATION_DEATH, 1);
}

/// Answers the trunk, which is one of them.
Ref<Object> DoggyBrain::BurstIntoPieces(std::vector<Ref<Object>>& pieces) {
  static constexpr float legForce = 6000, headAndTailForce = 1000, trunkForce = 3000;
  const Ref<BoundingBoxComponent> box = object->Get<BoundingBoxComponent>();
  DeathBlast blast{.centre = box->GetBoxCenter(), .radius = box->GetMaxBound(), .particles = dogDeathPopParticleEffect};
  if (gutRef) {
    blast.additionalFlora = gutRef->GetAllFloraTypes(false);
    blast.additionalFloraBoosted = gutRef->GetAllFloraTypes(true);
  }
  const auto As = [&](const InventoryItem* item, float force) -> const DeathBlast& {
    blast.item = item;
    blast.force = force;
    return blast;
  };
  const Ref<LegController> hub = object->Get<LegController>();
  hub->OnDie(As(legItem, legForce), pieces);
  object->Get<FaceController>()->OnDie(As(headItem, headAndTailForce), pieces);
  for (const Ref<TailController>& tail : object->GetAllBelow<TailController>())
    tail->OnDie(As(tailItem, headAndTailForce), pieces);

  const Ref<Object> body = object->world.Make("Dog Body");
  body->SetPosition(blast.centre);
  const Ref<MeshRenderer> skin = object->Get<DogLooks>()->bodyRenderer;
  for (const Ref<Object>& part : {hub->bodyFront, hub->bodyBack, Ref<Object>(skin->object)}) part->AttachTo(body);
  if (bodyItem)
    ObjectUtil::ConvertObjectToFood(body, *bodyItem, DeathBlast::ColorOf(skin), true, dogCoreItem,
                                    blast.additionalFlora, blast.additionalFloraBoosted);
  for (const Ref<Outline>& outline : body->GetAllBelow<Outline>()) outline->Hide();
  hub->bodyFront->Get<Body>()->AddExplosion(trunkForce, blast.centre, blast.radius, blast.upwardsMod);
  object->world.Get<Sound>().PlayAt(deathPop, blast.centre);
  pieces.push_back(body);
  return body;
}
