#include "dog/body/hub/LegController.h"

#include "core/registry/ObjectRegistration.h"
#include "core/space/RaycastUtil.h"
#include "dog/body/legs/BodyBuck.h"
#include "dog/body/legs/Limb.h"
#include "dog/body/legs/RotationRestore.h"
#include "dog/body/legs/Stabilizer.h"
#include "dog/body/walking/InputSimulator.h"
#include "dog/body/walking/TurnInPlace.h"
#include "dog/body/walking/WalkController.h"
#include "engine/physics/Physics.h"
#include "engine/scene/World.h"

COMPONENT(LegController)

static constexpr float positionTolerance = 1;
static constexpr float torqueFactor = 3;     // what is asked for is tripled when it is applied
static constexpr float limpFriction = 0.6f;  // of the collision helpers, which have none otherwise
static constexpr float leastTorque = 1e-5f;  // N m; less counts as nothing, so that a resting dog may sleep

// The legs and the usual torques would whirl a tiny trunk about, and the dog would fall more often than it walks.
static constexpr float leastTrunkWidth = 0.35f;  // metres at scale 1: each half is as hard to spin as such a cube
static constexpr float strongTrunk = 0.6f;       // the same, long or high: smaller halves bear less torque

/// Big dogs are stronger by more than their weight, small ones weaker by less.
static float StrengthOfSize(float scale) {
  if (scale >= 1) return 1 + 3 * (scale - 1);
  const float linear = std::max(2 * (scale - 1) + 1, 0.25f);
  return linear + (1 - linear) * 0.25f;
}

// --- set-up

void LegController::PreInitialize() {
  inputSim = object->world.FindComponent<InputSimulator>();
  turnRef = object->Add<TurnInPlace>();
  walkControllerRef = object->Add<WalkController>();
  const float scale = GetScale();
  // A trunk that is far lighter than all its legs is torn to and fro between them until the joints fly apart.
  const float sturdiness = std::max(float(legPairs.size()) / 5, 1.f);
  for (const Ref<Object>& segment : {bodyFront, bodyBack}) {
    Body& body = *segment->Get<Body>();
    body.maxSpin = maxBodyAngularVelocity;
    body.angularDrag = bodyAngularDrag;
    body.mass = sturdiness * scale * (segment == bodyFront ? bodyFrontWeight : bodyBackWeight);
  }
}

void LegController::Initialize() {
  scaleMod = StrengthOfSize(GetScale());
  for (const LegPair& pair : legPairs) {
    SetupLeg(pair.leftLeg);
    SetupLeg(pair.rightLeg);
    const int last = GetLegCount() - 1;
    if (!pair.leftLeg || !pair.rightLeg) continue;
    allLegStructures[last].parallelStructureIndex = last - 1;
    allLegStructures[last - 1].parallelStructureIndex = last;
  }
  SetupWalkingGroups();
  SetupAbs();
  ShiftCentresOfMass(1);
  SetupCollisionHelpers();
  SetupParts();
  buckRef = object->Add<BodyBuck>();
  initialBodyDistance = (bodyFront->LocalPose().position - bodyBack->LocalPose().position).Length();
}

void LegController::PostInitialize() {
  initialized = true;
}

void LegController::SetupLeg(const Ref<Object>& leg) {
  if (!leg) return;
  const Ref<Object> holder = leg->Parent();
  LegStructure structure{.leg = leg, .foot = holder->Find(footName), .legHolder = holder};
  structure.attachedBody = holder->Child(0)->Get<Joint>()->settings.connected->object;
  structure.stabilizer = leg->Get<Stabilizer>();
  structure.stabilizer->controllerRef = this;
  structure.stabilizer->bodySegment = structure.attachedBody;
  structure.limb = leg->Add<Limb>();
  structure.limb->Initialize(*this);
  structure.restore = leg->Add<RotationRestore>();
  structure.restore->controllerRef = this;

  const float scale = GetScale();
  leg->Get<Body>()->mass = legWeight * scale;
  for (const Ref<Object>& child : holder->Children())
    if (const Ref<Body> body = child->Get<Body>()) {
      body->maxSpin = maxLegAngularVelocity;
      body->angularDrag = legAngularDrag;
    }
  structure.stabilizer->Initialize();
  allLegStructures.push_back(structure);
}

/// Of each side, the rear half of the legs starts at one time and the front half at another.
void LegController::SetupWalkingGroups() {
  walkForwardGroups.clear();
  const Pose front = bodyFront->WorldPose();
  for (const bool isLeft : {true, false}) {
    std::vector<Ref<Object>> side;
    for (const LegPair& pair : legPairs)
      if (const Ref<Object>& leg = isLeft ? pair.leftLeg : pair.rightLeg) side.push_back(leg);
    std::ranges::stable_sort(side, std::greater(),
                             [&](const Ref<Object>& leg) { return front.Inward(leg->Position()).x; });
    for (size_t i = 0; i < side.size(); ++i) {
      const bool isRear = i < side.size() / 2;
      walkForwardGroups.push_back({
          .legs = {side[i]},
          .groundedRequirements = {side[i]->Parent()->Child(3)},
          .offset = isLeft ? (isRear ? leftWalkStartOffset : leftWalkEndOffset)
                           : (isRear ? rightWalkStartOffset : rightWalkEndOffset),
          .multiplier = isLeft ? leftLegWalkModifier : rightLegWalkModifier,
          .jiggleTorque = true,
      });
    }
  }
}

/// The parts that can be pushed, and what they weigh. They pass through each other: a dog does not trip over itself.
void LegController::SetupParts() {
  const float scale = GetScale();
  dogWeight = 0;
  for (const Ref<Body>& body : object->GetAllBelow<Body>()) {
    const Ref<Object> parent = body->object->Parent();
    const bool isTrunk = body->object == bodyFront.Get() || body->object == bodyBack.Get(),
               isLeg = IsLegHolder(*parent);
    if (!isTrunk && !isLeg) body->mass *= scale;
    const Vector3 size = body->object->LocalPose().scale;
    const float trunkStrength = std::min(std::max(size.x, size.y) / strongTrunk, 1.f);
    const float maxTorque = isTrunk ? bodyMaxTorque * trunkStrength
                            : isLeg ? legMaxTorque
                                    : std::numeric_limits<float>::infinity();
    dogWeight += body->mass;
    parts.push_back({body->object, body, {}, maxTorque * scale * scale, body->maxSpin});
  }
  dogWeightPercentage = dogWeight / defaultDogWeight;
  scaledDogWeightPercentage = (dogWeightPercentage + dogWeightPercentage * dogWeightPercentage) / 2;

  const std::vector<Ref<Collider>> colliders = object->GetAllBelow<Collider>();
  object->world.Get<Physics>().IgnoreEachOther(colliders);

  dogHalfWidth = bodyFront->Scale().z / 2;
  for (const LegStructure& leg : allLegStructures)
    dogHalfWidth = std::max(dogHalfWidth, std::abs(leg.foot->LocalPose().position.z) * scale + leg.foot->Scale().z / 2);

  for (const Ref<Collider>& collider : colliders) {
    if (collider->object->layer != Layers::headLayer) continue;
    const Box bounds = collider->Bounds();
    const float aside = std::abs(bounds.centre.z - bodyFront->Position().z);
    dogHeadHalfWidth = std::max(dogHeadHalfWidth, aside + bounds.half.z);
  }

  if (!mouth || colliders.empty()) return;
  float lowest = mouth->Position().y;
  for (const Ref<Collider>& collider : colliders) lowest = std::min(lowest, collider->Bounds().Low().y);
  dogMouthHeight = mouth->Position().y - lowest;
}

void LegController::IgnoreTrunk(Object& part) const {
  for (const Ref<Object>& segment : {bodyFront, bodyBack})
    for (const Ref<Collider>& trunk : segment->GetAll<Collider>())
      for (const Ref<Collider>& own : part.GetAllBelow<Collider>(Include::All))
        object->world.Get<Physics>().Ignore(*own, *trunk);
}

/// The weight hangs low, so that a dog rolls onto its feet. A share of -1 takes that back.
void LegController::ShiftCentresOfMass(float share) {
  const auto Shift = [&](const Ref<Object>& segment, Vector3 offset) {
    Body& body = *segment->Get<Body>();
    body.SetCentreOfMass(body.CentreOfMass() + offset * segment->Scale() * share);
  };
  Shift(bodyFront, bodyFrontCenterOfMassOffset);
  Shift(bodyBack, bodyBackCenterOfMassOffset);
}

/// Helpers weigh nothing. Those between the legs pass through the stage, so that a dog can sit and lie on its belly.
void LegController::SetupCollisionHelpers() {
  if (!collisionHelperFront) return;
  for (const Ref<Object>& segment : {bodyFront, bodyBack}) {
    Body& body = *segment->Get<Body>();
    Inertia inertia = body.CurrentInertia();
    const float width = leastTrunkWidth * GetScale(), least = body.mass * width * width / 6;
    for (float* moment : {&inertia.moments.x, &inertia.moments.y, &inertia.moments.z})
      *moment = std::max(*moment, least);
    body.SetInertia(inertia);
  }
  for (const Ref<Object>& helper : CollisionHelpers()) helper->Activate();
  object->world.Get<Physics>().LetMeet(Layers::collisionHelperLayer, Layers::stageLayer, false);
}

// --- each physics step

void LegController::EachStep() {
  RepairPosition();
  UpdateHurled();
  if (isDead || !initialized) return;
  isGentle = false;
  UpdateLimpness();
  if (!frozen) {
    if (isWalking) {
      walkControllerRef->UpdateWalk(false);
    } else {
      walkControllerRef->ResetLimbsAngularDrag();
      RestoreRotation(defaultRestoreMod);
      Stabilize();
    }
  }
  ApplyTorques();
}

/// A limp dog stays on whichever side it is laid, and where it falls: it would glide along on its slippery helpers.
void LegController::UpdateLimpness() {
  const auto IsSlack = [](const LegStructure& leg) { return leg.limb->IsSuppressed(); };
  const bool isNowLimp = !allLegStructures.empty() && std::ranges::all_of(allLegStructures, IsSlack);
  if (std::exchange(isLimp, isNowLimp) == isNowLimp) return;
  ShiftCentresOfMass(isLimp ? -1 : 1);
  for (const Ref<Object>& helper : CollisionHelpers()) {
    const Ref<Collider> bar = helper ? helper->Get<Collider>() : nullptr;
    if (bar) bar->material.staticFriction = bar->material.dynamicFriction = isLimp ? limpFriction : 0;
  }
}

/// The caps on its spins are for a dog that moves itself. While a hand or a machine swings it about, parts that may not
/// keep up with the others would come off.
void LegController::UpdateHurled() {
  static constexpr float ownSpeed = 8, calmAfter = 1.5f;  // metres a second that no dog runs; seconds
  const bool wasHurled = hurledTimer > 0;
  const bool isFast = bodyFront && bodyFront->Get<Body>()->Velocity().Length() > ownSpeed;
  hurledTimer = isFast ? calmAfter : hurledTimer - StepSeconds();
  if (const bool isHurled = hurledTimer > 0; isHurled != wasHurled)
    for (const Part& part : parts)
      if (part.body) part.body->maxSpin = isHurled ? std::numeric_limits<float>::max() : part.maxSpin;
}

void LegController::RestoreRotation(Vector3 modifier) {
  for (const LegStructure& leg : allLegStructures) leg.restore->FixedUpdateRestore(modifier);
}

void LegController::Stabilize() {
  for (const LegStructure& leg : allLegStructures)
    if (stabilityStepsAllowed) leg.stabilizer->FixedUpdateStabilize(xStepsLocked, zStepsLocked);
}

void LegController::ApplyTorques() {
  const float share = isGentle ? std::pow(std::min(GetScale(), 1.f), 1.1f) : 1;
  for (Part& part : parts) {
    if (!part.body || Dot(part.torque, part.torque) < leastTorque * leastTorque) continue;
    const float factor = std::min(torqueFactor, part.maxTorque * share / part.torque.Length());
    part.body->AddTorque(part.torque * factor, Axes::Own);
    part.torque = {};
  }
}

/// Halves that were torn apart, by a pipe or a den, are put together again.
void LegController::RepairPosition() {
  if (!bodyFront || !bodyBack || initialBodyDistance == 0) return;
  const float distance = (bodyFront->LocalPose().position - bodyBack->LocalPose().position).Length();
  if (distance > initialBodyDistance + positionTolerance) bodyFront->SetPosition(bodyBack->Position());
}

void LegController::EachFrame() {
  if (isDead || !initialized) return;
  RestoreAbsTension();
  TryToStandUp();
}

void LegController::AfterFrame() {
  if (!isDead && initialized && updateLegStrength) ShareLegStrength();
}
