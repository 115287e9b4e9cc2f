#include "dog/mind/decision/DogAI.h"

#include "core/cheats/CheatEngine.h"
#include "core/util/ListUtil.h"
#include "dog/body/head/FaceController.h"
#include "dog/body/hub/LegController.h"
#include "dog/body/walking/WalkController.h"
#include "dog/mind/behaviors/DogBehaviorBase.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "dog/mind/developer/DebugBrainPanel.h"
#include "dog/mind/distractions/DistractionBase.h"
#include "dog/mind/fixations/FixationKinds.h"
#include "dog/registry/labels/DogIndicatorController.h"
#include "home/construction/ConstructionManager.h"
#include "home/rooms/RoomBase.h"
#include "persistence/scenes/SceneManagerBase.h"

COMPONENT(DogAI)

// --- set-up

void DogAI::Created() {
  brainRef = object->Get<DoggyBrain>();
}

DoggyBrain& DogAI::Brain() const {
  return *brainRef;
}

void DogAI::Initialize() {
  const auto scene = GlobalIfAny<SceneManagerBase>();
  if (!scene || !GlobalIfAny<ConstructionManager>() || !behaviorScripts.empty()) return;
  gameMode = scene->currentGameMode;
  InitializeDogBehaviors();
  SetEnabled(true);
#ifdef DEVELOPER
  AddDebugBrainPanel(*object);
#endif
}

void DogAI::InitializeDogBehaviors() {
  static std::map<std::string, std::vector<std::string>> folders;  // each is read once
  const auto [folder, isNew] = folders.try_emplace(templatePath);
  if (isNew) folder->second = Resources::List(templatePath);

  const Ref<Object> holder = object->world.Make("behavior_holder", object);
  for (const std::string& path : folder->second) {
    const Ref<Object> copy = object->world.Make(Template(path), {}, holder);
    copy->name = path.substr(path.rfind('/') + 1);
    const Ref<DogBehaviorBase> behavior = copy->Get<DogBehaviorBase>();
    if (!behavior || !behavior->autoAddToDog) {
      copy->Remove();
      continue;
    }
    behavior->SetAssociatedDog(*object);
    behaviorScripts.push_back(behavior);
    if (behavior->fixationType != FixationType::NONE)
      fixationTypeBehaviorMapping[behavior->fixationType].push_back(behavior);
  }
}

void DogAI::SetEnabled(bool enabledVal) {
  AIEnabled = enabledVal && (!CheatEngine::cheatRef || CheatEngine::cheatRef->AIEnabled);
  if (!enabledVal && currentBehavior && currentBehavior->userCancelable) ForceInterruptBehavior();
}

/// When all ends at once, nobody needs what the dog has reserved.
void DogAI::Removed() {
  AIEnabled = false;
  if (currentBehavior && object->world.CurrentEnding() == Ending::None) ForceInterruptBehavior();
}

const std::vector<Ref<DogBehaviorBase>>& DogAI::GetBehaviorsOfGroup(FixationType group) const {
  static const std::vector<Ref<DogBehaviorBase>> none;
  const auto found = fixationTypeBehaviorMapping.find(group);
  return found == fixationTypeBehaviorMapping.end() ? none : found->second;
}

Ref<DogBehaviorBase> DogAI::GetFirstBehaviorOfGroup(FixationType group) const {
  const auto& behaviors = GetBehaviorsOfGroup(group);
  return behaviors.empty() ? nullptr : behaviors.front();
}

Ref<DogBehaviorBase> DogAI::GetBehaviorForIndicatorAction(IndicatorAction action) const {
  Ref<DogBehaviorBase> last;
  for (const Ref<DogBehaviorBase>& behavior : behaviorScripts)
    if (action != IndicatorAction::NONE && behavior->associatedIndicatorAction == action) last = behavior;
  return last;
}

// --- each frame

void DogAI::EachFrame() {
  const float seconds = FrameSeconds();
  headway.Update(*object->Get<LegController>(), seconds);
  if (!AIEnabled || behaviorScripts.empty() || brainRef->IsDead()) return;
  if (currentGracePeriodTimer > 0) {
    currentGracePeriodTimer -= seconds;
    return;
  }
  for (auto& [kind, left] : fixationLockoutMap) left -= seconds;
  std::erase_if(fixationLockoutMap, [](const auto& lockout) { return lockout.second <= 0; });
  if (!currentFixation && (!currentBehavior || currentBehavior->CanBeReplaced())) FindNewFixation();

  timeSinceLastDistraction += seconds;
  if (const auto distraction = currentDistraction; distraction && !currentCommandUserIssued) distraction->Update();
  const bool isDistracted = currentDistraction && !(currentBehavior && currentBehavior->CanBeReplaced());
  if (const auto fixation = currentFixation; fixation && !isDistracted && !currentCommandUserIssued)
    fixation->Update(seconds);

  if (currentBehavior && currentBehavior->NeedsCancel()) ForceInterruptBehavior();
}

// --- fixations

void DogAI::FindNewFixation() {
  FixationOffers offers;
  if (gameMode != GameMode::BREEDING)
    for (const FixationKind& kind : fixationKinds)
      if (!fixationLockoutMap.contains(kind.type) && (kind.isForGhosts || !brainRef->IsGhost()))
        kind.scoreAndAddFixations(*this, offers);
  if (offers.fixations.empty()) {
    if (currentBehavior) FindBetterBehavior();
    else FindNewBehavior();
    return;
  }
  const ScorableFixation drawn = ListUtil::GetWeightedRandom(offers.fixations, offers.scores, object->world.random);
  currentFixation =
      std::ranges::find(fixationKinds, drawn.fixationType, &FixationKind::type)->make(*this, drawn.target);
  fixationLockoutMap[drawn.fixationType] = currentFixation->GetLockoutTime();
}

void DogAI::OnFixationDone() {
  currentFixation = nullptr;
  ForceInterruptBehavior();
}

// --- distractions

bool DogAI::TryAddNewDistraction(std::shared_ptr<DistractionBase> newDistraction, bool useTimeSinceLastDistraction,
                                 bool autoTest, bool ignoreLocks) {
  if (!brainRef || brainRef->IsDead()) return false;
  if (autoTest && (!CanTryRunDistraction(*newDistraction, useTimeSinceLastDistraction, ignoreLocks, false) ||
                   !DoesNewDistractionPassRandomCheck(*newDistraction)))
    return false;
  const bool wasObeying = IsObeying();
  if (!newDistraction->FindNewBehavior()) return false;
  if (wasObeying && !IsObeying()) ExcuseItself();
  currentDistraction = std::move(newDistraction);
  timeSinceLastDistraction = 0;
  return true;
}

bool DogAI::CanTryRunDistraction(const DistractionBase& newDistraction, bool useTimeSinceLastDistraction,
                                 bool ignoreLocks, bool ignorePriority) const {
  if (distractionsLocked && !ignoreLocks) return false;
  if (!ignorePriority && currentDistraction && currentDistraction->GetPriority() >= newDistraction.GetPriority())
    return false;
  return !useTimeSinceLastDistraction || timeSinceLastDistraction >= minTimeBetweenDistractions;
}

bool DogAI::DoesNewDistractionPassRandomCheck(const DistractionBase& newDistraction) const {
  const float weight = newDistraction.GetWeight();
  return weight >= 1 || object->world.random.Chance(currentDistraction ? weight / 2 : weight);
}

void DogAI::OnDistractionDone(const DistractionBase& distraction) {
  if (currentDistraction.get() == &distraction) currentDistraction = nullptr;
}

// --- the running behaviour

void DogAI::SetCurrentBehavior(const BehaviorTargetCombo& chosen, std::optional<Vector3> associatedPosition) {
  const auto& [behavior, target] = chosen;
  if (debugLogging)
    Log::Info(object->name + " Starting: " + behavior->Name() + " (Target: " + (target ? target->name : "") + ")");
  currentGracePeriodTimer = 0;
  if (currentCommandUserIssued) headway = {};
  else headway.BeginErrand();
  currentBehavior = behavior;
  if (behavior->IsRoomBehavior()) targetRoom = target->Get<RoomBase>();
  else if (behavior->IsReserveBehavior()) SetTargetReservableObject(target->Get<ReservableObject>());
  else if (target) SetTargetObject(target);
  if (associatedPosition) behavior->storedPosition = *associatedPosition;
  behavior->StartBehavior();
}

void DogAI::ForceInterruptBehavior(Ref<Object> objectCause) {
  if (currentBehavior) {
    if (currentBehavior->IsFinishing()) return;
    if (objectCause && currentBehavior->priority == BehaviorPriority::Critical) return;
    currentBehavior->FinishBehavior(false, objectCause);
  }
  if (const Ref<WalkController> walk = object->Get<WalkController>()) walk->RemoveFacingTarget();
  behaviorInterrupted();
}

void DogAI::StopForPlayer() {
  currentCommandUserIssued = false;
  ForceInterruptBehavior();
}

void DogAI::OnBehaviorFinished(bool naturalFinish) {
  if (debugLogging)
    Log::Info(object->name + " Finishing: " + currentBehavior->Name() +
              " Natural: " + (naturalFinish ? "True" : "False"));
  const bool hasGivenUp =
      std::exchange(currentCommandUserIssued, false) && AIEnabled && !naturalFinish && currentBehavior->WasInVain();
  if (const auto indicator = object->Get<DogIndicatorController>()) {
    indicator->OnCommandFinished();
    if (hasGivenUp) indicator->OnCommandIgnored();
  }
  behaviorFinished(*std::exchange(currentBehavior, nullptr), naturalFinish);
  SetGracePeriodTimer();
  object->Get<LegController>()->StopSimulatedWalk();
}

// --- targets

void DogAI::SetTargetObject(Ref<Object> newObj) {
  targetObject = newObj->tag == Tags::DOG ? newObj->Get<LegController>()->bodyFront : newObj;
  object->Get<WalkController>()->SetFacingTarget(targetObject);
}

void DogAI::ClearTargetObject() {
  targetObject = nullptr;
  if (const Ref<WalkController> walk = object->Get<WalkController>()) walk->RemoveFacingTarget();
}

void DogAI::SetTargetReservableObject(Ref<ReservableObject> obj) {
  if (targetReservableObject && targetReservableObject != obj) targetReservableObject->RemoveReservation(GetDogID());
  targetReservableObject = obj;
}
