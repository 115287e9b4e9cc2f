// What the dog looks at, and how its heads turn there.
#include "dog/body/head/FaceController.h"
#include "core/objects/ObjectID.h"
#include "core/registry/ObjectRegistration.h"
#include "core/space/BoundingBoxComponent.h"
#include "core/util/ListUtil.h"
#include "dog/actions/objects/InteractableBase.h"
#include "dog/body/hub/LegController.h"

static constexpr JointDrive slackNeck{100, 0, 1}, stiffNeck{1000000, 0, 1000000};
static constexpr float stiffAngleChangeMax = 90;

// --- focus

static Ref<InteractableBase> InteractableOf(const Ref<Object>& target) {
  return target ? target->Root().Get<InteractableBase>() : nullptr;
}

// A thing is recognised by its root, so moving the gaze to another part of the same thing keeps
// the dog's entry with it and adds no second one. An interactable may name its own point to look
// at, which replaces the one given. A null target ends up as a plain StopFocus.
void FaceController::FocusOnTarget(Ref<Object> target) {
  const Ref<InteractableBase> interactable = InteractableOf(target);
  if (interactable) target = interactable->GetFocusTransform();
  const bool isNew = !target || !currentFocusTarget || &target->Root() != &currentFocusTarget->Root();
  // Must come before the new target is stored, because StopFocus signs the dog off from whatever
  // currentFocusTarget still names.
  if (isNew) StopFocus();
  currentFocusTarget = target;
  ambientFocus = false;  // or it would be dropped like a glance
  if (!isNew || !interactable) return;
  if (const Ref<ObjectID> id = object->Get<ObjectID>()) interactable->AddFocusingDog(id->GetUID());
}

void FaceController::StopFocus() {
  if (const Ref<InteractableBase> interactable = InteractableOf(currentFocusTarget))
    if (const Ref<ObjectID> id = object->Get<ObjectID>()) interactable->RemoveFocusingDog(id->GetUID());
  currentFocusTarget = nullptr;
  // Without a target UpdateFocus leaves this alone, so the heads would otherwise stay turned to
  // the last place they looked at.
  targetFaceRot = {};
}

Ref<Object> FaceController::GetCurrentFocusTarget() const {
  return currentFocusTarget ? Ref<Object>(&currentFocusTarget->Root()) : nullptr;
}

bool FaceController::CanSeeFocusObject() const {
  return currentFocusTarget && !IsFacingAngleOutsideFOV(GetFacingAngleForTarget(*currentFocusTarget));
}

// Takes the direction from chest to target into the chest's own frame. There a y of 270 is
// straight ahead: 240 becomes 30, to the left, while 300 becomes -30.
Vector3 FaceController::GetFacingAngleForTarget(const Object& target) const {
  const Ref<Object>& chest = legControllerRef->bodyFront;
  // From the chest to itself there is no direction to look in, so this counts as straight ahead.
  if (&target == chest.Get()) return {};
  const Quaternion turned = chest->Rotation();
  const Quaternion look = Quaternion::Looking(target.Position() - chest->Position(), turned * Vector3{1, 0, 0});
  const Vector3 angles = (turned.Inverse() * look).Angles();
  // Brings angles above 180 to the negative side, so that the comparison with the field of view
  // works both ways: 350 becomes -10.
  const auto Signed = [](float angle) { return angle > 180 ? angle - 360 : angle; };
  return {Signed(angles.x), Signed(270 - angles.y), angles.z};
}

void FaceController::UpdateFocus() {
  if (debugTestTarget) currentFocusTarget = debugTestTarget;
  if (!currentFocusTarget) return;
  Vector3 angles = GetFacingAngleForTarget(*currentFocusTarget);
  // Only the angles are dropped, not the target, so the heads pick it up again once it is back in
  // view.
  if (IsFacingAngleOutsideFOV(angles)) angles = {};
  // The facing angles and the joint count their axes differently: a target 20 degrees down and 30
  // to the left gives {0, 20, 30}, a nod and a turn without a lean.
  targetFaceRot = Quaternion::FromAngles({0, angles.x, angles.y});
}

// --- glances

void FaceController::GlanceAround() {
  if (!ambientFocusAllowed) {
    if (ambientFocus) StopFocus();
    return;
  }
  // A focus that is not marked as a glance keeps glances away, and the timer stands still
  // meanwhile.
  if (currentFocusTarget && !ambientFocus) return;
  currentAmbientFocusTimer -= FrameSeconds();
  if (currentAmbientFocusTimer > 0) return;
  ambientFocus = false;
  Random& random = object->world.random;
  currentAmbientFocusTimer = random.Between(ambientFocusCheckTimerMin, ambientFocusCheckTimerMax);
  if (random.Fraction() > ambientFocusChance || !ObjectRegistration::registryRef) return;

  std::vector<Ref<Object>> around = ObjectRegistration::registryRef->GetAllObjectsForTag(TagsEnum::ALL);
  // The loop below takes the first thing that fits, so the order decides; shuffled, it is not the
  // same thing every time.
  ListUtil::ShuffleList(around, random);
  const Vector3 chest = legControllerRef->bodyFront->Position();
  for (const Ref<Object>& each : around) {
    const Ref<BoundingBoxComponent> box = each && each != object ? each->Get<BoundingBoxComponent>() : nullptr;
    if (!box || (box->GetBoxCenter() - chest).Length() > maxAmbientFocusDistance) continue;
    const Ref<Body> body = each->GetBelow<Body>();
    const Ref<Object> lookPoint = body ? Ref<Object>(body->object) : each;
    if (IsFacingAngleOutsideFOV(GetFacingAngleForTarget(*lookPoint))) continue;
    FocusOnTarget(lookPoint);
    // Set after FocusOnTarget, which clears the mark.
    ambientFocus = true;
    return;
  }
}

// --- turning the heads

void FaceController::SteerHeads() {
  if (useOldHead) return;
  const Quaternion target = overrideFaceRot ? targetFaceRotOverride : targetFaceRot;
  const float most = overrideAngleChangeMax >= 0 ? overrideAngleChangeMax : focusAngleChangeMax;
  for (const DogHead& head : allDogHeads) {
    if (!head.emoteJoint) continue;
    Quaternion& now = head.emoteJoint->settings.targetRotation;
    const float angle = AngleBetween(now, target);
    if (angle == 0) continue;
    // The part of the remaining angle to cover in this frame. With 40 degrees to go, a limit of 4
    // and a frame of 0.02 seconds it is 0.1, thus 4 degrees; a frame of 0.01 seconds covers 2.
    const float share = std::min(1.f, most / angle) * 50 * FrameSeconds();
    now = Quaternion::Slerp(now, target, std::min(share, 1.f));
  }
}

// Focus goes on updating targetFaceRot underneath, so the heads return to a current aim when the
// override is cleared.
void FaceController::SetOverrideFaceRot(Quaternion rotation) {
  targetFaceRotOverride = rotation;
  overrideFaceRot = true;
}

void FaceController::ClearOverrideFaceRot() {
  targetFaceRotOverride = {};
  overrideFaceRot = false;
}

// --- necks

void FaceController::SetNeckDrives(const JointDrive& x, const JointDrive& yz) {
  for (const DogHead& head : allDogHeads) {
    if (!head.emoteJoint) continue;
    head.emoteJoint->settings.angularXDrive = x;
    head.emoteJoint->settings.angularYZDrive = yz;
  }
}

// Keeps the main head's drives as the defaults for all heads. May run only while neckTension is
// still true, or the replacement would be saved as the default; both callers check that, and that
// the main head has a joint.
void FaceController::ReplaceNeckDrives(const JointDrive& drive) {
  const JointSettings& main = allDogHeads[0].emoteJoint->settings;
  defaultXDrive = main.angularXDrive;
  defaultYZDrive = main.angularYZDrive;
  neckTension = false;
  SetNeckDrives(drive, drive);
}

bool FaceController::CanChangeNecks() const {
  return !useOldHead && !allDogHeads.empty() && allDogHeads[0].emoteJoint;
}

void FaceController::RemoveNeckTension() {
  if (neckTension && CanChangeNecks()) ReplaceNeckDrives(slackNeck);
}

// Slack necks do not become stiff directly: RestoreNeckTension has to come in between. While
// stiff, the heads may also turn 90 degrees instead of focusAngleChangeMax per 50th of a second.
void FaceController::MaximizeNeckTension() {
  if (!neckTension || !CanChangeNecks()) return;
  overrideAngleChangeMax = stiffAngleChangeMax;
  ReplaceNeckDrives(stiffNeck);
}

// Returns early when nothing was replaced, as the saved drives may then never have been filled.
void FaceController::RestoreNeckTension() {
  if (neckTension) return;
  neckTension = true;
  overrideAngleChangeMax = -1;
  SetNeckDrives(defaultXDrive, defaultYZDrive);
}
