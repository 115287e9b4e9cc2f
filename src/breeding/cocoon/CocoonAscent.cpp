/*
 * Moves a cocoon through its phases. After the wait it looks for something overhead, ties a joint
 * to it, lets the drawn string fly there, and then shortens the joint's limit until the cocoon
 * hangs at ascensionDist. EachFrame drives the phases, and AfterFrame draws the string between the
 * current ends. Finding nothing above, or losing the body it hangs from, ends in Dropped. Load
 * rebuilds the joint from the record, or shoots anew when the old hold cannot be found.
 */
#include "breeding/cocoon/CocoonAscent.h"

#include "breeding/cocoon/AttachmentString.h"
#include "core/objects/ObjectConnectionsManager.h"
#include "core/objects/ObjectID.h"
#include "core/registry/ObjectRegistration.h"
#include "core/space/BoundingBoxComponent.h"
#include "core/space/RaycastUtil.h"
#include "engine/drawing/effects/Particles.h"
#include "engine/physics/Body.h"
#include "engine/physics/Joint.h"
#include "engine/sound/Sound.h"
#include "home/pipes/Pipe.h"
#include "persistence/records/WorldRecords.h"

COMPONENT(CocoonAscent)

void CocoonAscent::EachFrame() {
  // A joint without a connected body is normal for a string fixed to a point in the world. Only
  // one that was tied to a body has lost its hold.
  if (attachedToWorldObject && !(attachmentJoint && attachmentJoint->settings.connected)) Disattach();
  switch (phase) {
    case Phase::Waiting:
      waitTime -= FrameSeconds();
      if (waitTime <= 0) FindAndAttachToPoint(true);
      break;
    case Phase::Shooting: Shoot(); break;
    case Phase::Ascending: Ascend(); break;
    default: break;
  }
}

void CocoonAscent::AfterFrame() {
  // When the holder has gone, the anchor is still in its measures and would be misread as a point
  // in the world. Nothing is drawn until EachFrame lets go.
  if (!cocoonString || (attachedToWorldObject && !attachmentJoint->settings.connected)) return;
  const Vector3 from = attachmentTransform->Position();
  Vector3 tip = GetAttachmentPoint();
  // In flight the tip is drawn only as far as the string has come: after 10 of 20 metres it is
  // halfway.
  if (phase == Phase::Shooting) tip = from + (tip - from).Normalized() * lastStringDist;
  cocoonString->AttachString(from, tip);
  if (stringDustParticles) stringDustParticles->SetPosition(tip);
}

// The anchor of a connected body is turned from its measures into the world's, so the point moves
// along with the holder.
Vector3 CocoonAscent::GetAttachmentPoint() const {
  const JointSettings& joint = attachmentJoint->settings;
  return joint.connected ? joint.connected->object->WorldPose().Outward(joint.connectedAnchor) : joint.connectedAnchor;
}

float CocoonAscent::DistanceToAttachmentPoint() const {
  return (GetAttachmentPoint() - attachmentTransform->Position()).Length();
}

// --- shooting

static constexpr float reach = 50;  // of the string, in metres

// The ray starts inside the cocoon, so hits on the cocoon itself are skipped, and so are pipes.
// The rest are compared by distance rather than trusted to come in order. No more than 100 hits
// are looked at.
static std::optional<Hit> WhatIsAbove(Object& cocoon) {
  const Vector3 from = cocoon.Get<BoundingBoxComponent>()->GetBoxCenter();
  std::array<Hit, 100> hits;
  const size_t count = RaycastUtil::GoodRaycastAllNonAlloc(cocoon.world, from, {0, 1, 0}, reach, hits);
  std::optional<Hit> nearest;
  for (const Hit& hit : std::span(hits).first(count)) {
    const Object& root = hit.object->Root();
    if (&root != &cocoon && !root.Get<Pipe>() && (!nearest || hit.distance < nearest->distance)) nearest = hit;
  }
  return nearest;
}

// Serves both the first shot and a load whose old hold is lost. With nothing overhead the cocoon
// drops for good.
void CocoonAscent::FindAndAttachToPoint(bool playSounds) {
  const std::optional<Hit> hit = WhatIsAbove(*object);
  if (!hit) return Disattach();
  if (playSounds) object->world.Get<Sound>().PlayAt(cocoonStringSound, attachmentTransform->Position());
  cocoonString = object->world.Make(cocoonStringBlueprint)->Get<AttachmentString>();
  // The string ends short of the hit, so that the blob, not the string, touches it. With an offset
  // of 0.075, a hit at height 3 puts the end at 2.925 and the blob back at 3.
  const Vector3 point = cocoonString->GetOffsetAttachmentPoint(hit->point);
  CreateString(hit->body, hit->body ? hit->body->object->WorldPose().Inward(point) : point);
  stringDustParticles = Make(movableDustParticles, attachmentTransform->Position());
  stringDustParticles->SetLocalScale(Vector3{1, 1, 1} * dustScale);
  // Needs the joint from CreateString to measure the distance. The smaller value wins, so the
  // climb never has to lengthen the string: with 2.2 drawn and a ceiling 1.4 away, it stays at
  // 1.4.
  ascensionDist = std::min(object->world.random.Between(minDist, maxDist), DistanceToAttachmentPoint());
  phase = Phase::Shooting;
}

// Load comes here without a drawn string, while FindAndAttachToPoint has already made one, because
// it needed the blob's offset.
void CocoonAscent::CreateString(Ref<Body> holder, Vector3 anchor) {
  if (!cocoonString) cocoonString = object->world.Make(cocoonStringBlueprint)->Get<AttachmentString>();
  attachmentJoint = object->Add<Joint>();
  JointSettings& joint = attachmentJoint->settings;
  joint.connected = holder;
  joint.enableCollision = true;
  joint.configuredInWorldSpace = true;
  joint.anchor = attachmentTransform->LocalPose().position;
  joint.autoConfigureConnectedAnchor = false;
  joint.connectedAnchor = anchor;
  // Measured through the joint, so the holder and the anchor must be set before this. The limit
  // does not bind until FinalizeString makes the motions Limited.
  joint.linearLimit = {DistanceToAttachmentPoint(), 0.5f};
  attachedToWorldObject = bool(holder);
  if (holder) ObjectConnectionsManager::OnCocoonAttachedToObject(object, &holder->object->Root());
}

// At 50 metres a second, a point 5 metres away is reached in 0.1 seconds. The distance is taken
// anew in each frame, since either end may move.
void CocoonAscent::Shoot() {
  lastStringDist += stringAttachRate * FrameSeconds();
  if (lastStringDist < DistanceToAttachmentPoint()) return;
  FinalizeString();
  // The dust is left to run out instead of vanishing at once.
  if (stringDustParticles) stringDustParticles->Get<Particles>()->loops = false;
  Make(smokeParticles, GetAttachmentPoint())->SetLocalScale(Vector3{2, 2, 2} * dustScale);
  object->world.Get<Sound>().PlayAt(cocoonStringAttachSound, GetAttachmentPoint());
  StartAscent();
}

/// From now on the string holds.
void CocoonAscent::FinalizeString() {
  JointSettings& joint = attachmentJoint->settings;
  joint.xMotion = joint.yMotion = joint.zMotion = JointMotion::Limited;
  joint.linearLimitSpring = {500, 0};
  // Measured again, because the cocoon or its holder may have moved while the string flew.
  joint.linearLimit.limit = DistanceToAttachmentPoint();
}

// --- climbing

void CocoonAscent::StartAscent() {
  phase = Phase::Ascending;
  ascendLoop = object->world.Get<Sound>().PlayWith(cocoonAscendSound, attachmentTransform);
}

// The speed is drawn anew in each frame, between 1 and 3 metres a second with the default values.
// At 2.5, a frame of 0.02 seconds shortens a string of 2 metres to 1.95.
void CocoonAscent::Ascend() {
  const float rate = ascensionRate + object->world.random.Between(ascensionRateModLow, ascensionRateModHigh);
  float& length = attachmentJoint->settings.linearLimit.limit;
  // The length stops exactly at ascensionDist, which the test below relies on to end the climb.
  length = std::max(length - rate * FrameSeconds(), ascensionDist);
  // A body that has gone to sleep would not follow the shortened limit.
  object->Get<Body>()->Wake();
  if (length <= ascensionDist) FinishAscent();
}

// Also called by Load for a cocoon that already hung, so that it gets its drag back.
void CocoonAscent::FinishAscent() {
  phase = Phase::Hanging;
  Body& shell = *object->Get<Body>();
  shell.drag = shell.angularDrag = drag;
  ascendLoop.Stop(0.25f);
}

// --- dropping

void CocoonAscent::Disattach() {
  // The manager has to be told first, since the holder can be reached only through the joint that
  // DestroyString removes.
  if (attachmentJoint && attachmentJoint->settings.connected)
    ObjectConnectionsManager::OnCocoonDisattachedFromObject(object,
                                                            &attachmentJoint->settings.connected->object->Root());
  DestroyString();
  // A sleeping body would stay in the air without its string.
  object->Get<Body>()->Wake();
  attachedToWorldObject = false;
  phase = Phase::Dropped;
}

void CocoonAscent::DestroyString() {
  if (cocoonString) cocoonString->object->Remove();
  if (stringDustParticles) stringDustParticles->Remove();
  if (attachmentJoint) attachmentJoint->Remove();
  ascendLoop.Stop(0.25f);
}

// --- saved games

void CocoonAscent::Save(SaveableCocoon& record) const {
  record.hasString = phase != Phase::Dropped;
  // Relies on the order of the phases: Waiting, Shooting and Ascending all come before Hanging. A
  // cocoon saved in mid-shot has its joint already, and so goes straight on to climbing when
  // loaded.
  record.isAscending = phase < Phase::Hanging;
  record.ascensionDist = ascensionDist;
  // No joint exists yet, so the time left is what counts. Load takes it over, finds no anchor and
  // leaves the cocoon waiting.
  if (phase == Phase::Waiting) {
    record.ascensionLinearLimit = -1;
    record.ascensionWaitTimer = waitTime;
  }
  if (!attachmentJoint) return;
  const JointSettings& joint = attachmentJoint->settings;
  record.ascensionLinearLimit = joint.linearLimit.limit;
  record.anchorPos = joint.connectedAnchor;
  record.attachedToWorldObject = attachedToWorldObject;
  if (!joint.connected) return;
  Object& root = joint.connected->object->Root();
  record.attachedTransformName = joint.connected->object->PathFrom(root);  // legs share their names
  record.attachedToDog = root.tag == Tags::DOG;
  if (const auto id = root.Get<ObjectID>()) record.attachedObjectID = id->GetUID();
}

// Looks for the saved path first, then for the same text as a name anywhere below the root. Null
// if the object, the part or its body is missing.
static Ref<Body> HolderIn(const SaveableCocoon& record) {
  const Ref<Object> root = ObjectRegistration::registryRef->GetObjectForUID(record.attachedObjectID);
  if (!root) return nullptr;
  Ref<Object> part = root->Find(record.attachedTransformName);
  if (!part) part = root->FindBelow(record.attachedTransformName);
  return part ? part->Get<Body>() : nullptr;
}

void CocoonAscent::Load(const SaveableCocoon& record) {
  if (!record.hasString) return Disattach();
  // The wait can only get shorter: with the default of 4, a saved 9 becomes 4.
  waitTime = std::clamp(record.ascensionWaitTimer, 0.f, waitTime);
  if (!record.anchorPos) return;

  // Either sign is enough to show that it hung from a body, whose anchor must not be taken for a
  // point in the world.
  const bool hangsFromBody = record.attachedToWorldObject || !record.attachedTransformName.empty();
  const Ref<Body> holder = hangsFromBody ? HolderIn(record) : nullptr;
  const Vector3 point = holder ? holder->object->WorldPose().Outward(*record.anchorPos) : Vector3(*record.anchorPos);
  const bool isInReach = (point - attachmentTransform->Position()).Length() <= reach;
  // A lost holder, or a point more than 50 metres off, makes the cocoon shoot again without the
  // sound of the shot.
  if ((hangsFromBody && !holder) || !isInReach) return FindAndAttachToPoint(false);
  CreateString(holder, *record.anchorPos);
  FinalizeString();
  // Comes after FinalizeString, which has just set the limit to the present distance; the saved
  // length has to win.
  attachmentJoint->settings.linearLimit.limit = std::clamp(record.ascensionLinearLimit, 0.f, reach);
  ascensionDist = std::clamp(record.ascensionDist, 0.f, maxDist);
  if (record.isAscending) StartAscent();
  else FinishAscent();
}
