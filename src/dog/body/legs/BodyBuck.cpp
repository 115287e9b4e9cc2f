#include "dog/body/legs/BodyBuck.h"

#include "core/util/CurveUtil.h"
#include "dog/body/hub/LegController.h"
#include "engine/scene/World.h"

static const Curve buckCurveFrontZ{{{0, 0}, {0.25f, 650}, {0.5f, -1600}, {0.75f, 0}, {1.25f, 0}}};
static const Curve buckCurveBackZ{{{0, 0}, {0.5f, -500}, {0.75f, 800}, {1, -500}}};
static constexpr float buckLength = 1.25f, buckMultiplier = 3;
static constexpr float collisionTimeRequiredTop = 0.1f, collisionTimeRequiredBot = 0.2f;  // seconds
static constexpr float additionalOffset = 0.01f;
static constexpr float buckDampTimer = 0.5f, noCollisionDampMultiplier = 0.75f;

void BodyBuck::Created() {
  controllerRef = object->Get<LegController>();
}

void BodyBuck::RequestBuck(const BuckFinishedCallback& callback, float additionalMultiplier) {
  if (!isBucking) {
    isBucking = true;
    customMultiplier = additionalMultiplier;
    curveTime = noCollisionCount = 0;
  }
  if (callback) callback();
}

/// A front half without legs lies on the ground and has to throw itself off it. A large trunk is harder to tip.
void BodyBuck::RequestHop() {
  if (isBucking) return;
  Object& front = *controllerRef->bodyFront;
  const Vector3 size = front.LocalPose().scale;  // about 1 each way in a standard dog
  RequestBuck({}, -std::max((size.x * size.x + size.y * size.y) / 2, 1.f));
  touch = controllerRef->GetLegCountForBodySegment(front) > 0 ? Touch::None : Touch::FrontBottom;
}

/// What lies on a trunk half counts only while its legs stand.
BodyBuck::Touch BodyBuck::FindTouch() const {
  LegController& hub = *controllerRef;
  Object &front = *hub.bodyFront, &back = *hub.bodyBack;
  const TouchFilter filter{.additionalOffset = additionalOffset, .sizeMod = hub.GetScale(), .checkDogs = !isGhost};
  if (hub.AnyLegsForSegmentGrounded(front) && ObjectStatusUtil::CheckTopCollision(front, filter))
    return Touch::FrontTop;
  if (hub.AnyLegsForSegmentGrounded(back) && ObjectStatusUtil::CheckTopCollision(back, filter)) return Touch::BackTop;
  if (ObjectStatusUtil::CheckBotCollision(front, filter)) return Touch::FrontBottom;
  if (ObjectStatusUtil::CheckBotCollision(back, filter)) return Touch::BackBottom;
  return Touch::None;
}

/// Casts are dear, so only every second frame looks; the frames between count on.
void BodyBuck::CheckTouch(float seconds) {
  checkedBuckLastFrame = !checkedBuckLastFrame;
  if (checkedBuckLastFrame) {
    if (continuousBucks) return RequestBuck();
    touch = FindTouch();
  }
  const bool isTop = touch == Touch::FrontTop || touch == Touch::BackTop;
  if (isTop) {
    collisionTimeCurrentTop += seconds;
  } else if (touch != Touch::None) {
    if (checkedBuckLastFrame) collisionTimeCurrentTop = 0;
    collisionTimeCurrentBot += seconds;
  } else if (checkedBuckLastFrame) {
    collisionTimeCurrentTop = collisionTimeCurrentBot = 0;
  }
  if (checkedBuckLastFrame &&
      (collisionTimeCurrentTop >= collisionTimeRequiredTop || collisionTimeCurrentBot >= collisionTimeRequiredBot))
    RequestBuck();
}

void BodyBuck::EachFrame() {
  if (controllerRef->IsDead()) return;
  if (!continuousBucks && controllerRef->bodyFront->Get<Body>()->IsAsleep()) return;  // nothing new touches it
  if (!isBucking) {
    if (!bucksLocked) CheckTouch(FrameSeconds());
  } else if (!continuousBucks) {
    noCollisionCount = FindTouch() == Touch::None ? noCollisionCount + StepSeconds() : 0;
  }
}

void BodyBuck::EachStep() {
  if (!isBucking) return;
  AddTorque();
  curveTime += StepSeconds();
  if (curveTime >= buckLength) isBucking = false;
}

/// The half that is touched throws the load off; the other one follows.
void BodyBuck::AddTorque() {
  const float last = curveTime - StepSeconds();
  const float strong = CurveUtil::EvaluateAverage(buckCurveFrontZ, curveTime, last);
  const float weak = CurveUtil::EvaluateAverage(buckCurveBackZ, curveTime, last);
  const bool isAtFront = touch == Touch::FrontTop || touch == Touch::FrontBottom;
  const float tired = noCollisionCount >= buckDampTimer ? noCollisionDampMultiplier : 1;
  const float factor = tired * controllerRef->GetScale() * buckMultiplier * customMultiplier;
  const TorqueUse use{.applyLimbCompensation = true, .modifyLegStrength = true};
  controllerRef->TorqueBody(*controllerRef->bodyBack, {0, 0, (isAtFront ? weak : strong) * factor}, use);
  controllerRef->TorqueBody(*controllerRef->bodyFront, {0, 0, (isAtFront ? strong : weak) * factor}, use);
}
