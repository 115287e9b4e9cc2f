#include "dog/mind/behaviors/DogBehaviorTargeted.h"

#include "dog/actions/acts/ShakeObjectBehavior.h"
#include "dog/actions/acts/ThrowObjectBehavior.h"
#include "dog/actions/acts/WatchTVBehavior.h"
#include "dog/actions/digestion/EatBehavior.h"
#include "dog/actions/digestion/GhostEatBehavior.h"
#include "dog/actions/digging/DogDenController.h"
#include "dog/actions/objects/InteractableBase.h"
#include "dog/actions/toys/InteractableTV.h"
#include "dog/body/appendages/TailController.h"
#include "dog/body/feelings/DogParticleController.h"
#include "dog/body/head/DogNoises.h"
#include "dog/body/head/FaceController.h"
#include "dog/body/head/MouthController.h"
#include "dog/mind/behaviors/TargetPointHelper.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "dog/mind/decision/DogAI.h"
#include "home/dens/Hole.h"

COMPONENT(DogBehaviorTargeted)
COMPONENT(DogBehaviorPaired)

Ref<Object> DogBehaviorTargeted::GetTarget() const {
  return associatedAI->GetTargetObject();
}

DogBehaviorTargetedEnum DogBehaviorTargeted::GetTargetedEnum() const {
  if (!targetedEnum) targetedEnum = ValueOf<DogBehaviorTargetedEnum>(Name()).value_or(DogBehaviorTargetedEnum::NONE);
  return *targetedEnum;
}

bool DogBehaviorTargeted::IsHeartfelt(FeelingTowardsTarget feeling) const {
  const Opinion fitting = feeling == FeelingTowardsTarget::POSITIVE ? Opinion::LIKE : Opinion::DISLIKE;
  return feelingTowardsTarget == feeling && associatedAI->Brain().GetFeelingTowardsTarget(GetTarget()) == fitting;
}

void DogBehaviorTargeted::StartBehavior() {
  requireTargetInMouth = false;
  updatedFace = IsHeartfelt(FeelingTowardsTarget::NEGATIVE);
  if (updatedFace) The<FaceController>().RequestFace(Face::ANGRY);
  if (updatedFace || IsHeartfelt(FeelingTowardsTarget::POSITIVE))
    for (const Ref<TailController>& tail : associatedDog->GetAllBelow<TailController>())
      tail->SetTailStateOverride(updatedFace ? TailController::TailState::TUCKED : TailController::TailState::WAGGING);
  DogBehaviorBase::StartBehavior();
}

void DogBehaviorTargeted::UpdateBehavior() {
  DogBehaviorBase::UpdateBehavior();
  if (IsRunningBehavior() && requireTargetInMouth && !IsHoldingTarget()) Interrupt();
}

void DogBehaviorTargeted::CleanUp(bool naturalFinish) {
  for (const Ref<TailController>& tail : associatedDog->GetAllBelow<TailController>()) tail->ClearTailStateOverride();
  if (const auto face = associatedDog->Get<FaceController>(); face && updatedFace) face->RequestFace(Face::DEFAULT);
  if (const Ref<Object> target = GetTarget(); target && naturalFinish) {
    if (const auto interactable = target->Root().Get<InteractableBase>())
      interactable->OnObjectInteractedWithByDog(associatedDog, feelingTowardsTarget);
    if (IsHeartfelt(FeelingTowardsTarget::NEGATIVE)) The<DogParticleController>().RequestAngryUpdateParticles();
    if (IsHeartfelt(FeelingTowardsTarget::POSITIVE)) The<DogParticleController>().RequestHappyUpdateParticles();
  }
  associatedAI->ClearTargetObject();
}

// --- steps

void DogBehaviorTargeted::RunAction(DogAction action) {
  using enum DogAction;
  const Ref<Object> target = GetTarget();
  const Callback done = WhenDone();
  const auto Walk = [&](Ref<Object> goal, const WalkRequest& how) {
    TargetPointHelper::TargetGivenPoint(*associatedDog, goal, done, how);
  };
  switch (action) {
    case WALK_TO_TARGET: return Walk(target, {});
    case FACE_TARGET: return Walk(target, {.useLooseOffset = true});
    case FACE_TARGET_FAR: return Walk(target, {.useSuperLooseFacingOffset = true});
    case WALK_TO_TARGET_CLOSE_GROUND: return Walk(target, {.getClose = true, .isGroundPosition = true});
    case WALK_TO_INTERACTION_POINT: {
      const Ref<Object> point = target->Root().Get<InteractableBase>()->GetInteractionPointTransform();
      return Walk(point ? point : target, {.usePointDirectly = bool(point)});
    }
    case GRAB_TARGET:
      associatedAI->headway = {};  // it has got there, however long that took
      return mouthRef->GrabObject(target, true, done);
    case BITE_TARGET: return mouthRef->GrabObject(target, false, done);
    case THROW_TARGET: return The<ThrowObjectBehavior>().RequestThrow(target, done);
    case SHAKE_TARGET: return The<ShakeObjectBehavior>().RequestShake(target, done);
    case WATCH_TV: return The<WatchTVBehavior>().RequestWatch(target->Get<InteractableTV>(), done);
    case GHOST_EAT: return The<GhostEatBehavior>().RequestEat(target, done);
    case FINALIZE_DEN_CONSTRUCTION: return The<DogDenController>().FinalizeDenConstruction(target, done);
    default: return DoAtOnceToTarget(action, *target) ? done() : DogBehaviorBase::RunAction(action);
  }
}

bool DogBehaviorTargeted::DoAtOnceToTarget(DogAction action, Object& target) {
  using enum DogAction;
  switch (action) {
    case EAT: The<EatBehavior>().RequestEat(&target); break;
    case DROP_TARGET: mouthRef->DropObject(); break;
    case TARGET_HELD_REQUIREMENT: requireTargetInMouth = true; break;
    case RELEASE_TARGET_HELD_REQUIREMENT: requireTargetInMouth = false; break;
    case GROWL:
      The<DogNoises>().RequestGrowl(true);
      if (const Ref<DogAI> other = target.Root().Get<DogAI>()) other->OnGrowledAtByDog(associatedDog);
      break;
    case COMPLAIN:
      The<DogNoises>().RequestComplain();
      if (const Ref<DogAI> other = target.Root().Get<DogAI>()) other->OnComplainedAtByDog(associatedDog);
      break;
    case BURY_HELD_OBJECT: {
      const Ref<Object> treasure = mouthRef->GetCarriedObject();
      mouthRef->DropObject();
      if (const Ref<Hole> hole = target.Get<Hole>(); hole && treasure) hole->BuryObject(treasure);
      break;
    }
    case DIG_UP_HOLE:
      if (const Ref<Hole> hole = target.Get<Hole>()) hole->DigUp();
      break;
    default: return false;
  }
  return true;
}

void DogBehaviorTargeted::FinalizeAction(DogAction action, bool naturalFinish) {
  using enum DogAction;
  switch (action) {
    case WALK_TO_TARGET:
    case FACE_TARGET:
    case FACE_TARGET_FAR:
    case WALK_TO_TARGET_CLOSE_GROUND:
    case WALK_TO_INTERACTION_POINT: return TargetPointHelper::StopWalking(*associatedDog);
    case THROW_TARGET: return The<ThrowObjectBehavior>().RequestStopThrowing();
    case SHAKE_TARGET: return The<ShakeObjectBehavior>().RequestStopShaking();
    case WATCH_TV: return The<WatchTVBehavior>().RequestStop();
    case EAT: return The<EatBehavior>().RequestStopEating(true);
    case GHOST_EAT: return The<GhostEatBehavior>().RequestStopEating(true);
    default: return DogBehaviorBase::FinalizeAction(action, naturalFinish);
  }
}
