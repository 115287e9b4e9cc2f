/*
 * Moves a kinematic body by pointer and wheel, and lets the carried body follow on a spring joint.
 * Attach starts a carry and resets its state; GatherInput then adds up input per frame, and
 * DragObjectSmart or DragAbove spends it per physics step. Both end in MoveBy, which limits the
 * step and asks FindFreePlace for a spot where the test box fits.
 */
#include "player/hand/Carrier.h"

#include "core/space/RaycastUtil.h"
#include "engine/drawing/Drawing.h"
#include "engine/input/Input.h"
#include "persistence/settings/GameControls.h"
#include "player/controls/MobileCtr.h"

COMPONENT(Carrier)

void Carrier::Created() {
  objectCarrierRB = object->Add<Body>();
  // Kinematic, so the spring pulls the load and not this point.
  objectCarrierRB->isKinematic = true;
}

void Carrier::Attach(Ref<Body> body, Vector3 point, const Box& box) {
  Detach();
  object->SetPosition(point);
  carried = body;
  joint = object->Add<Joint>();
  joint->settings = JointSettings::Spring(body, dogSpring, dogDamper);
  joint->Rebuild();
  body->Wake();
  // Where the body was gripped relative to the middle of its box; IsBlocked subtracts it to get
  // from the carrier's place back to the box.
  dragBoxCenterOffset = point - box.centre;
  // Large things are tested with a smaller box: half sizes {1, 0.1, 0.4} become {0.25, 0.1, 0.25}.
  dragBoxSize = Least(box.half, {0.25f, 0.25f, 0.25f});
  inputBuffer.assign(inputSamplesMax, {});
  travel = {};
  wheelLift = 0;
  height = hoverHeight;
}

void Carrier::Detach() {
  if (joint) {
    joint->Disable();
    joint->Remove();
  }
  if (carried) carried->Wake();
  carried = nullptr;
}

void Carrier::GatherInput() {
  const Input& input = object->world.Get<Input>();
  travel += {input.Axis("Mouse X"), input.Axis("Mouse Y")};
  wheelLift += GameControls::Lift(input.Axis("Mouse ScrollWheel")) * 10 * maxYSpeed * 0.01f;
}

/// Every bit of travel is in the buffer for the same number of steps, so none is lost at any frame rate.
Vector2 Carrier::GetSmoothedInput() {
  // Attach must have filled the buffer with at least one sample. With ten, a travel of 5 adds 0.5
  // to each of ten steps.
  inputBuffer.pop_front();
  inputBuffer.push_back(std::exchange(travel, {}));
  Vector2 sum;
  for (const Vector2& sample : inputBuffer) sum += sample;
  return sum * (1 / float(inputBuffer.size()));
}

float Carrier::WantedLift(const MobileCtr& flags) {
  // A fifth of the debt is paid per step: of 1 metre first 0.2, then 0.16, so the wheel's jerks
  // are softened.
  const float byWheel = wheelLift * 0.2f;
  wheelLift -= byWheel;
  return byWheel + (flags.DragUp ? 0.25f : flags.DragDown ? -0.25f : 0) * scrollSpeed * StepSeconds();
}

Vector3 Carrier::WantedWay() {
  const Ref<Camera> camera = object->world.Get<Drawing>().MainCamera();
  const Ref<MobileCtr> flags = MobileCtr::Instance();
  if (!camera || !flags) return {};
  Vector2 push = GetSmoothedInput() * (moveMultiplier * 0.01f);
  if (tunedViewHeight > 0) {
    const float depth = std::max(camera->WorldToScreen(object->Position()).z, 1.f);
    // Twice the depth times the tangent of half the view angle is the height seen at that depth.
    // At depth 10 and 60 degrees that is about 11.5, so a tunedViewHeight of 5.75 doubles the
    // push. The depth is kept at 1 or more, or the push would vanish or reverse near the camera.
    push = push * (2 * depth * std::tan(camera->fieldOfView * pi / 360) / tunedViewHeight);
  }
  const float lift = WantedLift(*flags);
  if (flags->DragModeVertical) return {0, push.y + lift, 0};
  const Vector3 flat = camera->object->Rotation() * Vector3{push.x, 0, push.y * depthMultiplier};
  // The rotated vector's own height is dropped, so a tilted camera does not make the load rise or
  // sink.
  return {flat.x, lift, flat.z};
}

void Carrier::DragObjectSmart() {
  MoveBy(WantedWay());
}

void Carrier::DragAbove(Vector3 floor) {
  static constexpr float share = 0.35f;  // of the way, in a step: it swings in softly
  if (const Ref<MobileCtr> flags = MobileCtr::Instance()) height = std::max(height + WantedLift(*flags), 0.f);
  MoveBy((PlaceAbove(floor) - objectCarrierRB->Position()) * share);
}

// With default speeds and a test box of half size 0.25 on each side, the limit is {0.5, 0.75,
// 0.5}.
void Carrier::MoveBy(Vector3 way) {
  // No step is longer than the test box, which could otherwise hop over a wall.
  const Vector3 limit =
      Least(Vector3{maxSpeed, maxYSpeed, maxYSpeed} * 0.01f, {2 * dragBoxSize.x, maxYSpeed, 2 * dragBoxSize.z});
  const Vector3 from = objectCarrierRB->Position(), target = from + Most(-limit, Least(limit, way));
  if (target == from) return;
  if (const std::optional<Vector3> place = FindFreePlace(from, target)) objectCarrierRB->MoveTo(*place);
  if (carried) carried->Wake();
}

bool Carrier::IsBlocked(Vector3 place) const {
  return RaycastUtil::ObjectDraggingCheckBox(object->world, {place - dragBoxCenterOffset, dragBoxSize}, {});
}

std::optional<Vector3> Carrier::FindFreePlace(Vector3 from, Vector3 target) const {
  if (!IsBlocked(target)) return target;

  static constexpr Vector3 nudges[] = {{0, 0.1f, 0}, {0, -0.1f, 0}, {-0.1f, 0, 0},
                                       {0.1f, 0, 0}, {0, 0, 0.1f},  {0, 0, -0.1f}};
  // Looks for a small shift that frees the target, upwards first, which helps over low edges.
  const auto nudge = std::ranges::find_if(nudges, [&](Vector3 one) { return !IsBlocked(target + one); });
  const bool isNudged = nudge != std::end(nudges);
  const Vector3 start = isNudged ? from + *nudge : from, way = target - from;
  const auto FirstFree = [&](Vector3 along, std::initializer_list<float> shares) -> std::optional<Vector3> {
    for (const float share : shares)
      if (!IsBlocked(start + along * share)) return start + along * share;
    return std::nullopt;
  };
  // Shortest share first. With a nudge, the full share leads to the nudged target that was just
  // found free; without one, it is the blocked target again.
  if (const auto approach = FirstFree(way, {0.2f, 0.4f, 0.6f, 0.8f, 1})) return approach;
  // Each slide leaves out one axis, and here the longest free share wins. A slide equal to the
  // whole way, or to none, would test nothing new.
  for (const Vector3 slide : {Vector3{way.x, way.y, 0}, Vector3{0, way.y, way.z}, Vector3{way.x, 0, way.z}})
    if (slide != way && slide != Vector3{})
      if (const auto place = FirstFree(slide, {1, 0.8f, 0.6f, 0.4f, 0.2f})) return place;
  if (!isNudged && IsBlocked(from)) return target;  // or it could never get out
  return std::nullopt;
}
