/*
 * Lets a dog take things into its mouth, either to carry them or for a short bite, and let go of
 * them again. GrabObject drops the old thing, looks for a place to grip, records the claim, ties
 * thing and mouth with a joint and then tells those concerned. EachStep draws the two together,
 * while EachFrame ends bites, notices lost grips and weakens the joint to its normal strength.
 * Every release goes through LetGo; DropObject adds the sound and the effect of a bite. The claim
 * and the joint are separate, as a thing without a body can be bitten but gets no joint.
 */
#include "dog/body/head/MouthController.h"

#include "core/objects/ObjectConnectionsManager.h"
#include "core/objects/ObjectUtil.h"
#include "core/util/Tags.h"
#include "dog/actions/acts/MindLink.h"
#include "dog/actions/objects/InteractableBase.h"
#include "dog/body/feelings/DogParticleController.h"
#include "dog/body/head/DogNoises.h"
#include "dog/body/head/FaceController.h"
#include "dog/body/hub/LegController.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "dog/mind/decision/DogAI.h"
#include "engine/physics/Physics.h"
#include "engine/sound/Sound.h"
#include "home/DogHome.h"
#include "player/camera/PenFocus.h"
#include "player/hand/ObjectGrabber.h"
#include "player/inventory/InventoryItem.h"

COMPONENT(MouthController)

static constexpr float freshGripStrength = 100000;
static constexpr float reachTime = 0.2f;  // seconds in which mouth and thing come together
static constexpr int toothlessMouth = 1;  // among the pictures

// Null simply empties the mouth. The callback runs only on success, or at once if the thing is
// held already; when no grip is found, the dog's current action is interrupted instead, provided
// that a callback was given.
void MouthController::GrabObject(Ref<Object> newObject, bool hold, const Callback& callback) {
  if (newObject && newObject == heldObject) {
    if (callback) callback();
    return;
  }
  DropObject();
  int headIndex = 0;
  const std::optional<Hit> grip = newObject && CanChomp() ? FindGrip(newObject->Root(), headIndex) : std::nullopt;
  if (!grip) {
    if (callback) MindLink(*object).Interrupt();
    return;
  }

  Claim(newObject);
  // Can be set only after DropObject, since LetGo puts the index back to 0.
  activeMouthIndex = headIndex;
  holdFromBite = !hold;
  gripTime = 0;
  chompTimer = chompTimerMax;
  CreateMouthJoint(object->Get<FaceController>()->GetAllDogHeads()[headIndex], *grip);
  TryTeething();
  object->world.Get<Sound>().PlayAt(grabObjectSound, MouthPosition(headIndex));
  TellOfGrab(newObject->Root());
  if (callback) callback();
}

// hasGrip is kept beside heldObject so that LetGo still knows there is something to undo when the
// thing itself has ceased to exist.
void MouthController::Claim(Ref<Object> newObject) {
  heldObject = newObject;
  hasGrip = true;
  ObjectConnectionsManager::OnObjectGrabbedByDog(object, &newObject->Root());
}

/// Any head may try; the main one when that cannot reach.
std::optional<Hit> MouthController::FindGrip(Object& target, int& headIndex) const {
  const Ref<FaceController> face = object->Get<FaceController>();
  const Ref<DogAI> ai = object->Get<DogAI>();
  if (!face || !ai || face->GetNumberOfDogHeads() == 0) return std::nullopt;
  headIndex = object->world.random.Whole(0, face->GetNumberOfDogHeads());
  TransformAndPos best = ai->GetBestTransformAndPosForTarget(target, true, headIndex);
  // The exchange makes 0 the head that is reported and skips the second try if it was 0 already:
  // after a failure of head 2, head 0 is tried.
  if (!best.transform && std::exchange(headIndex, 0) != 0) best = ai->GetBestTransformAndPosForTarget(target, true, 0);
  if (!best.transform) return std::nullopt;
  // The place at which a thing is used may lie in front of it.
  const MindLink mind(*object);
  const std::optional<Hit> hit = mind.CastBiteRay(target, best.closestPosition, headIndex);
  return hit ? hit : mind.CastBiteRay(target, ObjectUtil::GetObjCenter(&target), headIndex);
}

/// What has no body cannot be held, only bitten.
void MouthController::CreateMouthJoint(const DogHead& head, const Hit& grip) {
  // The ray may have hit a part without a body of its own; then a body found from the root is
  // held.
  const Ref<Body> held = grip.body ? grip.body : grip.object->Root().GetBelow<Body>();
  if (!held) return;
  // IgnoreHeads works on this list, so it has to be filled first.
  heldColliders = held->object->GetAllBelow<Collider>();
  IgnoreHeads(true);

  const Vector3 mouth = head.mouthTransform->Position();
  // Both points are in the held body's own space. The joint starts where the mouth is now, so
  // nothing jerks, and EachStep moves it to a point 0.05 beneath the gripped surface.
  reachFrom = held->object->WorldPose().Inward(mouth);
  reachTo = held->object->WorldPose().Inward(grip.point - grip.normal * 0.05f);
  mouthJoint = head.mouthJointBody->object->Add<Joint>();
  JointSettings& joint = mouthJoint->settings = JointSettings::Fixed(held);
  joint.anchor = head.mouthJointBody->object->WorldPose().Inward(mouth);
  joint.autoConfigureConnectedAnchor = false;
  joint.connectedAnchor = reachFrom;
  // Two degrees of play to either side on each axis.
  joint.angularXMotion = joint.angularYMotion = joint.angularZMotion = JointMotion::Limited;
  joint.lowAngularXLimit.limit = -2;
  joint.highAngularXLimit.limit = joint.angularYLimit.limit = joint.angularZLimit.limit = 2;
  // Far stronger than usual at first, so that the pull of coming together does not break the grip;
  // EachFrame sets the normal values later.
  joint.breakForce = joint.breakTorque = freshGripStrength;
}

// When the grip ends, a thing that the chest passes through stays passable for the heads too,
// instead of becoming solid for them alone. Colliders of the dog itself are left out, so biting
// its own body does not change how its parts meet.
void MouthController::IgnoreHeads(bool ignore) const {
  const Ref<FaceController> face = object->Get<FaceController>();
  if (!face) return;
  Physics& physics = object->world.Get<Physics>();
  const Collider& chest = *object->Get<LegController>()->bodyFront->Get<Collider>();  // passes through ghosts for good
  for (const DogHead& head : face->GetAllDogHeads()) {
    if (!head.armatureStart) continue;
    for (const Ref<Collider>& own : head.armatureStart->GetAllBelow<Collider>())
      for (const Ref<Collider>& held : heldColliders)
        if (held && &held->object->Root() != object)
          physics.Ignore(*own, *held, ignore || physics.DoesIgnore(chest, *held));
  }
}

void MouthController::TellOfGrab(Object& root) {
  const bool isBite = holdFromBite;
  if (isBite) {
    object->Get<DogNoises>()->RequestBite();
    object->Get<DogParticleController>()->RequestBiteParticlesStart(activeMouthIndex);
    MindLink(*object).PayLoot();
  } else {
    // A thing cannot stay in the player's hand and in the mouth, so the hand lets go if it holds
    // this very thing.
    if (const auto hand = GlobalIfAny<ObjectGrabber>(); hand && hand->GetGrabbedObject() == &root) hand->DropObject();
    if (const auto interactable = root.Get<InteractableBase>()) interactable->OnObjectGrabbedByDog(object);
    if (const auto camera = PenFocus::Of(object->world)) camera->OnObjectGrabbed(object, &root);
  }
  if (root.tag != Tags::DOG) return;
  const Ref<FaceController> face = root.Get<FaceController>();
  if (face && !root.Get<DoggyBrain>()->IsSleeping()) face->RequestFace(Face::SURPRISED, 1);
  // A dog that bites itself does not count as bitten by another.
  if (isBite && &root != object) MindLink(root).OnBitten(*object);
}

void MouthController::DropObject() {
  // The thing no longer exists, so there is nobody to ask about a bite; only the grip is undone.
  if (!heldObject) return LetGo();
  // This, the bite's direction and the place of the sound are read before LetGo, which clears the
  // held thing and the mouth's index. The bite is reported last, when the mouth is already empty.
  const Ref<InteractableBase> bitten = holdFromBite ? heldObject->Root().Get<InteractableBase>() : nullptr;
  const Ref<FaceController> face = object->Get<FaceController>();
  const Vector3 biteVector =
      face ? face->GetAllDogHeads()[activeMouthIndex].armatureStart->Rotation().Angles() : Vector3{};
  object->world.Get<Sound>().PlayAt(dropObjectSound, MouthPosition(activeMouthIndex));
  LetGo();
  if (bitten) bitten->OnObjectBittenByDog(biteVector, object);
}

// Clearing hasGrip first makes a second call harmless, even one that comes from those who are told
// of the drop below.
void MouthController::LetGo() {
  if (!std::exchange(hasGrip, false)) return;
  // Needs heldColliders, so the list is emptied only afterwards.
  IgnoreHeads(false);
  heldColliders.clear();
  if (mouthJoint) mouthJoint->Remove();
  mouthJoint = nullptr;
  activeMouthIndex = 0;
  // The mouth is emptied before others hear of it, so they find a dog that holds nothing.
  const Ref<Object> dropped = std::exchange(heldObject, nullptr);
  if (!dropped) return;
  if (const auto camera = PenFocus::Of(object->world)) camera->OnObjectDropped(object);
  if (const auto interactable = dropped->Root().Get<InteractableBase>()) interactable->OnObjectDroppedByDog(object);
  // The drop is recorded only if the grab still is, as those told above may have undone it
  // already.
  if (ObjectConnectionsManager::IsObjectGrabbedByDog(object, &dropped->Root()))
    ObjectConnectionsManager::OnObjectDroppedByDog(object, &dropped->Root());
}

/// The joint reels in: a light thing comes to the mouth, a heavy one gets the head. Done at once, that would hurl both.
void MouthController::EachStep() {
  // A bite is not reeled in; it keeps the distance at which it took hold.
  if (!mouthJoint || holdFromBite || gripTime > breakValuesTimerMax + reachTime) return;
  mouthJoint->settings.connectedAnchor = Mix(reachFrom, reachTo, SmoothShare(gripTime, 0, reachTime));
}

void MouthController::EachFrame() {
  chompTimer = std::max(chompTimer - FrameSeconds(), 0.f);
  if (!hasGrip) return;
  // Catches the one frame in which the time is crossed, so the normal strength is set once per
  // grip and not over and over.
  const bool wasFresh = gripTime < breakValuesTimerMax;
  gripTime += FrameSeconds();
  if (holdFromBite) {
    if (gripTime >= biteHoldTimer) DropObject();
  } else if (!heldObject || !mouthJoint) {
    // The thing is gone or never had a joint, so the grip ends without the drop sound.
    LetGo();
  } else if (!mouthJoint->settings.connected || !heldObject->IsActive()) {
    // The joint has lost its body, or the thing was switched off: an ordinary drop.
    DropObject();
  } else if (wasFresh && gripTime >= breakValuesTimerMax) {
    // The old head holds on twice as hard.
    const float jaws = object->Get<FaceController>()->OldHead() ? 2 : 1;
    mouthJoint->settings.breakForce = breakForce * jaws;
    mouthJoint->settings.breakTorque = breakTorque * jaws;
  }
}

float MouthController::GetCarriedWeight() const {
  return heldObject && mouthJoint && mouthJoint->settings.connected ? mouthJoint->settings.connected->mass : 0;
}

// Falls back to the chest for a head without a mouth or a number that does not exist, so sounds
// still have a place.
Vector3 MouthController::MouthPosition(int head) const {
  const Ref<FaceController> face = object->Get<FaceController>();
  const DogHead* found = face ? face->GetDogHeadForIndex(head) : nullptr;
  const Ref<Object> mouth = found ? found->mouthTransform : nullptr;
  return (mouth ? mouth : object->Get<LegController>()->bodyFront)->Position();
}

// Growing dogs may lose a tooth with any successful grab, bites included, but not once the
// toothless mouth is chosen. The chance is rolled only when everything else allows it.
void MouthController::TryTeething() {
  const DogAge age = MindLink(*object).Age();
  if (age != DogAge::CHILD && age != DogAge::TEEN) return;
  const auto home = GlobalIfAny<DogHome>();
  Random& random = object->world.random;
  if (!home || !babyToothRef || object->Get<FaceController>()->GetMouthIndex() == toothlessMouth) return;
  if (!random.Chance(babyToothDropChance)) return;
  const float size = random.Between(0.75f, 1);
  home->TrySpawnItem(babyToothRef, MouthPosition(activeMouthIndex), {}, false, Vector3{size, size, size});
  object->world.Get<Sound>().PlayAt(toothCrackSFX, MouthPosition(activeMouthIndex));
}

void MouthController::OnDie() {
  DropObject();
  isDead = true;
}

void MouthController::Removed() {
  // While the world is ending, things are only released, without a drop sound and without a bite
  // taking effect.
  if (object->world.CurrentEnding() == Ending::None) DropObject();
  else LetGo();
}
