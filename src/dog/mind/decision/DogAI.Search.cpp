// How a dog chooses: every behaviour that fits the wish is scored on every target, and one pair is drawn.
#include "dog/mind/decision/DogAI.h"
#include "core/objects/ObjectConnectionsManager.h"
#include "core/objects/ObjectUtil.h"
#include "core/registry/ObjectRegistration.h"
#include "core/util/ListUtil.h"
#include "dog/body/head/FaceController.h"
#include "dog/body/hub/LegController.h"
#include "dog/mind/behaviors/DogBehaviorBase.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "dog/mind/decision/BehaviorScorer.h"
#include "home/construction/ConstructionManager.h"
#include "home/construction/NodeAssociationController.h"
#include "home/rooms/RoomBase.h"
#include "persistence/scenes/GameMode.h"
#include "player/hand/ObjectGrabber.h"

bool DogAI::FindNewBehavior(const BehaviorWish& wish) {
  if (behaviorScripts.empty() || (currentBehavior && currentBehavior->IsFinishing())) return false;
  if (!wish.userIssued) {
    const Ref<FaceController> face = object->Get<FaceController>();
    if (!AIEnabled || (face && face->AILocked())) return false;
    const bool isBusy = currentCommandUserIssued || (currentBehavior && !currentBehavior->CanBeReplaced());
    if (isBusy && !wish.forceInterrupt) return false;
  }
  const std::optional<BehaviorTargetCombo> chosen = ChooseBehavior(FindCandidates(wish), wish);
  if (!chosen) return false;
  if (currentBehavior) ForceInterruptBehavior();
  if (currentBehavior || (chosen->behavior->NeedsTarget() && !chosen->target)) return false;  // that had consequences
  currentCommandUserIssued = wish.userIssued;
  SetCurrentBehavior(*chosen, wish.associatedPosition);
  return true;
}

bool DogAI::FindNewNeedBehavior(Need need, bool forceInterrupt, Ref<Object> neededTarget) {
  return WillBehaviorSolveForNeed(currentBehavior, need) ||
         FindNewBehavior({.neededTarget = neededTarget, .neededNeed = need, .forceInterrupt = forceInterrupt});
}

bool DogAI::FindNewFixationTypeBehavior(FixationType group, bool forceInterrupt, Ref<Object> neededTarget) {
  return (currentBehavior && currentBehavior->fixationType == group) ||
         FindNewBehavior({.neededTarget = neededTarget, .neededFixationType = group, .forceInterrupt = forceInterrupt});
}

bool DogAI::FindNewTargetedBehavior(Ref<Object> target, bool forceInterrupt) {
  if (!target) return false;
  const Ref<Object> present = currentBehavior ? currentBehavior->GetTarget() : nullptr;
  return (present && &present->Root() == &target->Root()) ||
         FindNewBehavior({.neededTarget = target, .forceInterrupt = forceInterrupt});
}

bool DogAI::FindNewReinforcedBehavior(bool forceInterrupt, Ref<Object> neededTarget) {
  return (currentBehavior && brainRef->GetReinforcementMultiplierForBehavior(*currentBehavior) > 0) ||
         FindNewBehavior(
             {.neededTarget = neededTarget, .requireReinforcement = true, .forceInterrupt = forceInterrupt});
}

bool DogAI::TryRunBehavior(Ref<DogBehaviorBase> behavior, Ref<Object> target, bool forceInterrupt, bool userIssued,
                           std::optional<Vector3> associatedPosition) {
  if (!behavior) return false;
  if (currentBehavior && currentBehavior->Name() == behavior->Name() && targetObject == target &&
      (!associatedPosition || *associatedPosition == currentBehavior->storedPosition)) {
    currentCommandUserIssued |= userIssued;
    return true;
  }
  return FindNewBehavior({.neededTarget = target,
                          .neededBehavior = behavior,
                          .forceInterrupt = forceInterrupt,
                          .userIssued = userIssued,
                          .associatedPosition = associatedPosition});
}

bool DogAI::FindBetterBehavior() {
  static constexpr double timeBetweenIdeas = 1;
  const double now = object->world.clock.now;
  if (now < nextIdeaTime) return false;
  nextIdeaTime = now + timeBetweenIdeas;
  return FindNewBehavior();
}

void DogAI::SetTargetNeedOverride(Need need) {
  currentNeedOverride = need;
  if (need != Need::None && currentBehavior && !WillBehaviorSolveForNeed(currentBehavior, need))
    ForceInterruptBehavior();
}

bool DogAI::WillBehaviorSolveForNeed(Ref<DogBehaviorBase> behavior, Need need, bool inverse) {
  const float promised = behavior ? behavior->GetNeedAdvertisement(need) : 0;
  return inverse ? promised < 0 : promised > 0;
}

// --- candidates

DogAI::Candidates DogAI::FindCandidates(const BehaviorWish& wish) {
  BehaviorScorer scorer(*this);
  std::vector<Ref<DogBehaviorBase>> behaviors;
  for (const Ref<DogBehaviorBase>& behavior : behaviorScripts)
    if (IsPotentialBehavior(*behavior, wish) && CanBehaviorReplaceCurrent(*behavior, wish, scorer))
      behaviors.push_back(behavior);
  ListUtil::ShuffleList(behaviors, object->world.random);  // where all weigh nothing, the first one wins

  Candidates candidates;
  const auto Add = [&](Ref<DogBehaviorBase> behavior, Ref<Object> target) {
    const std::optional<float> score = scorer.GetBehaviorScore(*behavior, target);
    if (!score) return;
    candidates.combos.push_back({behavior, target});
    candidates.weights.push_back(*score * *score * 1000);
  };
  for (const Ref<DogBehaviorBase>& behavior : behaviors) {
    if (!behavior->NeedsTarget()) Add(behavior, nullptr);
    else
      for (const Ref<Object>& target : FindPotentialTargets(*behavior, wish.neededTarget))
        if (scorer.IsWithinReach(*target)) Add(behavior, target);
  }
  return candidates;
}

bool DogAI::IsPotentialBehavior(DogBehaviorBase& behavior, const BehaviorWish& wish) {
  if (wish.neededBehavior ? behavior.Name() != wish.neededBehavior->Name() : !behavior.advertise) return false;
  if (wish.neededFixationType != FixationType::NONE && behavior.fixationType != wish.neededFixationType) return false;
  if (wish.neededTarget && !behavior.IsTargeted()) return false;
  if (gameMode == GameMode::BREEDING && !behavior.allowedInBreedingCenter) return false;
  if (behavior.ghostsAllowed == (brainRef->IsGhost() ? GhostAllowance::NOT_ALLOWED : GhostAllowance::REQUIRED))
    return false;
  if (wish.requireReinforcement && brainRef->GetReinforcementMultiplierForBehavior(behavior) <= 0) return false;
  for (const Need need : {wish.neededNeed, currentNeedOverride})
    if (need != Need::None && !WillBehaviorSolveForNeed(&behavior, need)) return false;
  return behavior.InternalStartConditionsMet();
}

bool DogAI::CanBehaviorReplaceCurrent(DogBehaviorBase& behavior, const BehaviorWish& wish, BehaviorScorer& scorer) {
  if (!currentBehavior) return true;
  const bool isSameAgain = currentBehavior == &behavior && wish.neededTarget == behavior.GetTarget();
  if (isSameAgain && !wish.associatedPosition) return false;
  if (wish.forceInterrupt || wish.userIssued) return true;
  return currentBehavior->CanBeReplaced() && scorer.GetBehaviorScore(*currentBehavior, currentBehavior->GetTarget()) <
                                                 scorer.GetBehaviorScore(behavior, wish.neededTarget);
}

/// Wherever they are.
std::vector<Ref<Object>> DogAI::FindPotentialTargets(const DogBehaviorBase& behavior, Ref<Object> neededTarget) {
  const ObjectRegistration& registry = *ObjectRegistration::registryRef;
  std::vector<Ref<Object>> targets;
  if (behavior.IsRoomBehavior()) {
    targets = Global<ConstructionManager>()->GetAllRooms();
    if (const Ref<RoomBase> own = GetCurrentRoom()) std::erase(targets, Ref<Object>(own->object));
  } else if (behavior.IsReserveBehavior()) {
    for (const Ref<ReservableObject>& thing : registry.GetAllReservableObjectsOfType(behavior.targetReservableType))
      if (thing && thing->CanReserveObject(GetDogID()) != behavior.flipReservationRequirements)
        targets.push_back(thing->object);
  } else {
    for (const TagsEnum tag : behavior.tags)
      for (const Ref<Object>& thing : registry.GetAllObjectsForTag(tag))
        if (thing && thing != object && (!neededTarget || thing == neededTarget) &&
            !ObjectConnectionsManager::IsObjectConsumedByAnyGhost(thing) && behavior.TargetConditionsMet(*thing))
          targets.push_back(thing);
  }
  return targets;
}

// --- the draw

std::optional<DogAI::BehaviorTargetCombo> DogAI::ChooseBehavior(Candidates candidates, const BehaviorWish& wish) {
  auto& [combos, weights] = candidates;
  const bool isPlaceGiven = wish.neededTarget && wish.associatedPosition;  // the dog goes there instead
  while (!combos.empty()) {
    const BehaviorTargetCombo drawn = ListUtil::GetWeightedRandom(combos, weights, object->world.random);
    const bool isTooHigh = drawn.target && drawn.behavior->requireMouth && LiesTooHigh(*drawn.target);
    if (!drawn.target || isPlaceGiven || (!isTooHigh && CanWalkTo(*drawn.target))) return drawn;
    for (size_t i = combos.size(); i-- > 0;) {  // the same is true of all else that could be done to it
      if (combos[i].target != drawn.target || (isTooHigh && !combos[i].behavior->requireMouth)) continue;
      combos.erase(combos.begin() + i);
      weights.erase(weights.begin() + i);
    }
  }
  return {};
}

bool DogAI::CanWalkTo(Object& target) const {
  return !object->Get<NodeAssociationController>()->GetPathToTarget(&target, false).empty();
}

/// For its mouth, as on a tall lamp. What moves or hangs from the player's hand may still come down.
bool DogAI::LiesTooHigh(Object& thing) const {
  static constexpr float reach = 2.5f, slow = 0.1f;
  const Ref<Body> body = thing.Get<Body>();
  const Ref<Collider> shape = thing.GetBelow<Collider>();
  const auto hand = GlobalIfAny<ObjectGrabber>();
  if (!body || !shape || body->Velocity().Length() > slow || (hand && hand->GetGrabbedObject() == &thing)) return false;
  const Vector3 lowest = shape->Bounds().Low();
  const std::optional<Vector3> floor = ObjectUtil::GetStageHitpoint(object->world, thing.Position());
  return floor && lowest.y > floor->y + object->Get<LegController>()->GetMouthHeight() + reach;
}
