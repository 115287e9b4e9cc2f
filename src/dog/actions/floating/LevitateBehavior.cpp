/*
 * Makes a target bob by flipping the sign of its gravity multiplier around a reference height. A
 * request stores the target, its boosters, a strength and a duration, and starts the sound, glow
 * and beam; EachFrame then steers and counts down. Completion only reports back: the boosters keep
 * their last multiplier until RequestStopLevitating clears it, along with the sound, glow, buck
 * lock and beam.
 */
#include "dog/actions/floating/LevitateBehavior.h"

#include "core/space/BoundingBoxComponent.h"
#include "dog/actions/floating/LevitationParabola.h"
#include "dog/body/head/FaceController.h"
#include "dog/body/hub/LegController.h"
#include "dog/body/legs/BodyBuck.h"
#include "dog/body/physics/Gravboost.h"
#include "engine/scene/World.h"
#include "engine/sound/Sound.h"
#include "home/dens/DenInteriorManager.h"
#include "home/rooms/RoomBase.h"
#include "player/hand/ObjectGrabber.h"

COMPONENT(LevitateBehavior)

void LevitateBehavior::RequestLevitate(Ref<Object> target, Callback callback) {
  if (!Accept(std::move(callback), "Attempting to levitate but we're already doing so.")) return;
  // The root is taken so that boosters are found across the whole object, whichever part of it was
  // passed.
  levitationTarget = target ? &target->Root() : object;
  levitationBoosters = levitationTarget->GetAllBelow<GravboostBase>();
  levitationGravMod = Dice().Between(levitationGravModLow, levitationGravModHigh);
  secondsLeft = Dice().Between(levitationTimeLow, levitationTimeHigh);
  currentLevitationLoop = object->world.Get<Sound>().PlayWith(levitateLoop, controllerRef->bodyFront);
  if (const auto hand = GlobalIfAny<ObjectGrabber>())
    for (const Ref<Object>& glowing : {Ref(object), levitationTarget}) hand->HighlightObjectForLevitation(glowing);
  if (const auto buck = levitationTarget->Get<BodyBuck>()) buck->LockBucks();
  if (levitationTarget != object) AimAt(*levitationTarget);
}

void LevitateBehavior::AimAt(Object& target) {
  const Ref<LegController> otherDog = target.Get<LegController>();
  // For a dog the beam ends at its front body, for other things at a body below the target, or at
  // the target itself when it has none.
  const Ref<Body> body = otherDog ? otherDog->bodyFront->Get<Body>() : target.GetBelow<Body>();
  const Ref<Object> aim = body ? body->object : &target;
  faceRef->FocusOnTarget(aim);
  levitationLine = object->world.Make(levitationLineBlueprint);
  levitationLine->Get<LevitationParabola>()->SetTransforms(controllerRef->bodyFront, aim);
  if (otherDog) MindLink(target).OnLevitated(*object);
}

void LevitateBehavior::EachFrame() {
  if (!IsCompletionPending()) return;
  const Ref<BoundingBoxComponent> box = levitationTarget ? levitationTarget->Get<BoundingBoxComponent>() : nullptr;
  // The height cannot be read without the box, so losing it ends the act just as running out of
  // time does.
  if (!box || secondsLeft <= 0) return Complete();
  secondsLeft -= FrameSeconds();
  // With a strength of 0.2 the multiplier is -0.2 below the reference height and 0.2 above it, so
  // the target rises, then sinks gently, and swings about that height.
  const bool isTooLow = box->GetBoxCenter().y < GetReferenceHeight();
  for (const Ref<GravboostBase>& booster : levitationBoosters)
    if (booster) booster->SetCustomMultiplier(isTooLow ? -levitationGravMod : levitationGravMod);
}

float LevitateBehavior::GetReferenceHeight() const {
  const Ref<RoomBase> room = levitationTarget->Get<BoundingBoxComponent>()->GetCurrentRoom(true);
  if (!room) return 0;
  // For a ghost inside a den the middle of the den's interior counts, and hoverHeight plays no
  // part.
  const std::optional<uint64_t> den = DenInteriorManager::GetUIDForDenObjectIsInsideOf(object);
  if (den) return DenInteriorManager::GetInteriorForDenID(*den)->Get<BoundingBoxComponent>()->GetBoxCenter().y;
  const Box inside = room->GetBBC()->ContainmentBox();
  // Maps hoverHeight 0 to the floor, 0.5 to the centre and 1 to the ceiling. With a centre of 3
  // and a half height of 2, 0.75 gives 3 + 0.5 * 2 = 4.
  return inside.centre.y + (2 * hoverHeight - 1) * inside.half.y;
}

void LevitateBehavior::RequestStopLevitating() {
  if (!End()) return;
  currentLevitationLoop.Stop(levitateFadeOutTime);
  // Boosters may have gone since the request, hence the check on each one.
  for (const Ref<GravboostBase>& booster : std::exchange(levitationBoosters, {}))
    if (booster) booster->ClearCustomMultiplier();
  if (const auto buck = levitationTarget ? levitationTarget->Get<BodyBuck>() : nullptr) buck->UnlockBucks();
  if (const auto hand = GlobalIfAny<ObjectGrabber>())
    for (const Ref<Object>& glowing : {Ref(object), levitationTarget}) hand->ClearLevitationObject(glowing);
  if (levitationLine) levitationLine->Remove();
  levitationTarget = nullptr;
}

void LevitateBehavior::Removed() {
  if (object->world.CurrentEnding() == Ending::None) RequestStopLevitating();
}
