#include "dog/mind/behaviors/DogBehaviorBase.h"

#include "core/objects/ObjectUtil.h"
#include "dog/body/feelings/DogParticleController.h"
#include "dog/body/head/FaceController.h"
#include "dog/body/head/MouthController.h"
#include "dog/body/hub/LegController.h"
#include "dog/body/hub/TightSpot.h"
#include "dog/mind/behaviors/TargetPointHelper.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "dog/mind/decision/DogAI.h"
#include "dog/mind/distractions/Distractions.h"
#include "dog/registry/roster/DogRegistration.h"
#include "engine/scene/IfHere.h"
#include "home/dens/DenExpansion.h"
#include "home/rooms/RoomBase.h"
#include "persistence/scenes/GameMode.h"
#include "player/placement/ObjectPlacementManager.h"

COMPONENT(DogBehaviorBase)

// --- set-up

static DogAction WalkFor(BehaviorLocationInfo place) {
  using enum BehaviorLocationInfo;
  switch (place) {
    case PREFER_BUSY_LOCATION: return DogAction::WALK_TO_HIGH_DOG_TRAFFIC_POINT;
    case PREFER_EMPTY_LOCATION: return DogAction::WALK_TO_LOW_DOG_TRAFFIC_POINT;
    case PREFER_NON_DEN_ISOLATED_LOCATION: return DogAction::WALK_TO_ISOLATED_POINT_DEN_DISCOURAGED;
    case PREFER_NEST_ISOLATED_LOCATION: return DogAction::WALK_TO_ISOLATED_POINT_NEST_ENCOURAGED;
    case PREFER_BEDROOM_ISOLATED_LOCATION: return DogAction::WALK_TO_ISOLATED_POINT_BEDROOM_ENCOURAGED;
    default: return DogAction::WALK_TO_ISOLATED_POINT;
  }
}

void DogBehaviorBase::SetAssociatedDog(Object& dog) {
  associatedDog = &dog;
  associatedAI = dog.Get<DogAI>();
  mouthRef = dog.Get<MouthController>();
  reinforcementKey = reinforcementRetarget == DogBehaviorEnum::NONE ? Name() : NameOf(reinforcementRetarget);
  for (const BehaviorLocationInfo place : preferredLocationInfo) preActions.insert(preActions.begin(), WalkFor(place));
  if (debugMustRun)
    Log::Warning("WARNING: Behavior: " + Name() + " is marked DebugMustRun. Make sure this is what you want.");
}

DogBehaviorTargetedEnum DogBehaviorBase::GetTargetedEnum() const {
  Log::Error("Attempting to grab a targeted enum for a non-targeted behavior: " + Name());
  return DogBehaviorTargetedEnum::NONE;
}

// --- whether it can run

bool DogBehaviorBase::InternalStartConditionsMet() const {
  const auto IsMet = [&](const SerializableStartCondition& condition) { return condition.ConditionMet(*associatedAI); };
  return object->world.clock.now >= lockedOutUntil && std::ranges::all_of(startConditions, IsMet) &&
         HeldObjectTagsValid();
}

bool DogBehaviorBase::HeldObjectTagsValid() const {
  if (heldObjectTags.empty()) return true;
  const Ref<Object> held = mouthRef->GetCarriedObject();
  return held && std::ranges::any_of(heldObjectTags, [&](TagsEnum tag) {
           return tag == TagsEnum::ALL || held->tag == Tags::GetTagFromTagsEnum(tag);
         });
}

bool DogBehaviorBase::TargetConditionsMet(Object& potentialTarget) const {
  return std::ranges::all_of(targetConditions, [&](const SerializableTargetCondition& condition) {
    return condition.ConditionMet(*associatedAI, potentialTarget);
  });
}

float DogBehaviorBase::GetNeedAdvertisement(Need need) const {
  if (!advertise) return 0;
  const bool isBoasting = std::ranges::count(falseAds, need, &NeedLoot::dogNeed) > 0;
  float sum = 0;
  for (const NeedLoot& loot : isBoasting ? falseAds : needLoot)
    if (loot.dogNeed == need && (isBoasting || loot.payoutTime != PayoutTime::CONTINUOUS)) sum += loot.amount;
  return sum;
}

// --- a run

void DogBehaviorBase::StartBehavior() {
  if (!ambientFocusAllowed) The<FaceController>().SetAmbientFocusAllowed(false);
  for (SerializableExitCondition& condition : exitConditions) condition.ResetCondition(object->world.random);
  actionIndex = 0;
  canBeReplaced = runningAction = heldObjectTagsOverride = false;
  preActionsFinished = preActions.empty();
  isRunningBehavior = true;
  associatedAI->Brain().StoreNewBehaviorTargetProperties(GetTarget());
  FreeMouth();
}

void DogBehaviorBase::FreeMouth() {
  if (!mouthRef->IsCarryingObject()) return;
  const bool isTarget = IsHoldingTarget();
  if (requireMouth ? !isTarget : isTarget && dropTargetBeforeRunning) mouthRef->DropObject();
}

void DogBehaviorBase::EachFrame() {
  if (isRunningBehavior) UpdateBehavior();
}

static bool IsDraggingDog(const MouthController& mouth) {
  const Ref<Object> held = mouth.GetCarriedObject();
  return held && held->Root().tag == Tags::DOG;
}

/// At most one step begins in a frame.
void DogBehaviorBase::UpdateBehavior() {
  if (NeedsCancel() || (cancelOnInvalidRotation && !associatedAI->IsValidRotation())) return Interrupt();
  const bool isLetThrough = associatedAI->headway.IsHeld() || The<WalkController>().LeadsThroughFurniture();
  if (The<LegController>().IsWalking() && isLetThrough) TightSpot::Escape(*associatedDog);
  if (IsWalkHopeless()) {
    const bool isDragging = IsDraggingDog(*mouthRef);
    mouthRef->DropObject();  // that may be what holds it back
    associatedAI->headway = {};
    if (!isDragging) return Interrupt();
  }
  if (preActionsFinished) {
    AwardNeedLoot(PayoutTime::CONTINUOUS);
    if (canDistractDogs) DistractNearbyDogs();
  }
  if (isRunningBehavior && !runningAction) {
    const std::optional<DogAction> step = GetCurrentStep();
    runningAction = step.has_value();
    if (step) RunAction(*step);
    else CheckExitConditions();
  }
  if (isRunningBehavior && !heldObjectTags.empty() && !heldObjectTagsOverride && !mouthRef->IsCarryingObject())
    Interrupt();
}

/// Some bodies cannot get by some places. Such a dog would starve there, for all that it has no better idea. Nor does
/// one get far with another dog in its mouth. What the player has said is worth more patience.
bool DogBehaviorBase::IsWalkHopeless() const {
  const float patience = IsDraggingDog(*mouthRef) ? 8 : associatedAI->IsObeying() ? 25 : 18;  // seconds
  return associatedAI->headway.SecondsWithout() > patience;
}

std::optional<DogAction> DogBehaviorBase::GetCurrentStep() const {
  const std::vector<DogAction>& steps = preActionsFinished ? actions : preActions;
  return actionIndex < steps.size() ? std::optional(steps[actionIndex]) : std::nullopt;
}

Callback DogBehaviorBase::WhenDone() {
  return IfHere(this, [this, step = stepNumber] {
    if (step == stepNumber) ActionFinishedCallback();
  });
}

void DogBehaviorBase::ActionFinishedCallback() {
  if (!isRunningBehavior || isFinishing) return;
  ++stepNumber;
  runningAction = false;
  const size_t done = actionIndex++;
  if (preActionsFinished) return;
  if (actionIndex == preActions.size()) {
    actionIndex = 0;
    preActionsFinished = true;
  }
  FinalizeAction(preActions[done], true);
}

void DogBehaviorBase::CheckExitConditions() {
  if (canBeReplaced) return;
  for (SerializableExitCondition& condition : exitConditions) {
    condition.UpdateCondition(FrameSeconds());
    if (!condition.ConditionMet(*associatedAI)) return;
  }
  if (afterExitConditions == AfterExitConditionsMet::FINISH) return FinishBehavior(true);
  canBeReplaced = true;
  if (The<LegController>().IsWalking()) TargetPointHelper::StopWalking(*associatedDog);  // it is there, and stays
}

void DogBehaviorBase::FinishBehavior(bool naturalFinish, Ref<Object> objectCause) {
  isFinishing = true;
  ++stepNumber;
  if (IsBehaviorValidForReinforcement()) associatedAI->Brain().StoreBehaviorForReinforcement(*this);
  lockedOutUntil = object->world.clock.now + lockoutTime;
  if (const auto face = associatedDog->Get<FaceController>(); face && !ambientFocusAllowed)
    face->SetAmbientFocusAllowed(true);
  for (const DogAction action : preActionsFinished ? std::span(actions) : std::span(preActions).subspan(actionIndex))
    FinalizeAction(action, naturalFinish);
  isRunningBehavior = false;

  if (naturalFinish) AwardNeedLoot(PayoutTime::END);
  else if (objectCause)
    for (const NeedLoot& loot : earlyEndLoot) associatedAI->UpdateNeed(loot.dogNeed, loot.amount, false);
  ReleaseReservedTiles();
  if (const Ref<DenExpansion> expansion = std::exchange(storedDenExpansion, nullptr)) expansion->ClearDogRegistration();
  CleanUp(naturalFinish);
  isFinishing = false;
  associatedAI->OnBehaviorFinished(naturalFinish);
}

void DogBehaviorBase::Interrupt() {
  associatedAI->ForceInterruptBehavior();
}

bool DogBehaviorBase::IsBehaviorValidForReinforcement() const {
  return canReinforce && associatedDog && (preActionsFinished || IsHoldingTarget());
}

bool DogBehaviorBase::IsHoldingTarget() const {
  const Ref<Object> target = GetTarget(), held = mouthRef->GetCarriedObject();
  return target && held && &target->Root() == &held->Root();
}

void DogBehaviorBase::HandleLoudNoise(Ref<Object> noiseSource) {
  if (cancelFromLoudNoises) HandleInterruption(noiseSource, true);
}

void DogBehaviorBase::HandleInterruption(Ref<Object> source, bool surpriseParticles) {
  if (surpriseParticles) The<DogParticleController>().RequestSurpriseParticlesStart(true, false);
  associatedAI->ForceInterruptBehavior(source);
}

// --- what comes of it

void DogBehaviorBase::AwardNeedLoot(PayoutTime time, std::optional<float> customAmount) {
  const float share = time == PayoutTime::CONTINUOUS ? FrameSeconds() / continuousPayoutLootTimer : 1;
  for (const NeedLoot& loot : needLoot)
    if (loot.payoutTime == time)
      associatedAI->UpdateNeed(loot.dogNeed, customAmount.value_or(loot.amount * share), true);

  const Ref<Object> target = needLootForTarget.empty() ? nullptr : GetTarget();
  if (const Ref<DogAI> other = target ? target->Root().Get<DogAI>() : nullptr)
    for (const NeedLoot& loot : needLootForTarget)
      if (loot.payoutTime == time) other->UpdateNeed(loot.dogNeed, loot.amount * share, true);
}

void DogBehaviorBase::DistractNearbyDogs() {
  if (associatedAI->GetCurrentGameMode() == GameMode::BREEDING) return;
  currentDistractionTimer -= FrameSeconds();
  if (currentDistractionTimer > 0) return;
  currentDistractionTimer = distractionTimerMin;

  const DoggyBrain& brain = associatedAI->Brain();
  const Ref<Object> target = GetTarget() ? &GetTarget()->Root() : nullptr;
  std::vector<Ref<Object>> dogList;
  Global<DogRegistration>()->GetNearbyDogList(associatedDog, dogList);
  for (const Ref<Object>& dog : dogList) {
    const Opinion opinion = brain.GetFeelingTowardsTarget(dog);
    float weight = defaultDogDistractionWeight;
    if (opinion == Opinion::LIKE) weight *= positiveRelationshipDistractionMultiplier;
    if (opinion == Opinion::DISLIKE) weight *= negativeRelationshipDistractionMultiplier;
    if (brain.personality.Is(SocialPersonalityType::SOCIAL)) weight *= socialDistractionMultiplier;
    if (brain.personality.Is(SocialPersonalityType::ALOOF)) weight *= aloofDistractionMultiplier;
    if (const Ref<DogAI> other = dog->Get<DogAI>())
      other->TryAddNewDistraction(std::make_shared<DistractionDogBehavior>(*other, weight, this, target));
  }
}

// --- floor cells

void DogBehaviorBase::ReservePositionInRoom(Vector3 position, RoomBase& room) {
  ReleaseReservedTiles();
  const Cell middle = ObjectPlacementManager::GetGridSquareForPositionAndRoom(position, room);
  for (const int x : {-1, 0, 1})
    for (const int y : {-1, 0, 1}) reservedTiles.push_back({middle.x + x, middle.y + y});
  reservedTilesRoom = &room;
  for (const Cell cell : reservedTiles) room.ReserveTile(cell);
}

void DogBehaviorBase::ReleaseReservedTiles() {
  if (reservedTilesRoom)
    for (const Cell cell : reservedTiles) reservedTilesRoom->ReleaseTile(cell);
  reservedTiles.clear();
  reservedTilesRoom = nullptr;
}
