/*
 * Pops an object by shrinking it at once and letting Inchworm ease it back to size, or down to
 * nothing when inverted. Enabling, a press or a hovering pointer leads to RequestBounce, which
 * runs the start events, sets the small scale and keeps the tween in currentEase. OnBounceEnd
 * clears that, wakes the animator and runs the end events. A request that comes before Initialize
 * waits in needsBounce until EachFrame repeats it.
 */
#include "presentation/motion/InchwormBounce.h"

#include "engine/drawing/Drawing.h"
#include "engine/drawing/meshes/Animator.h"
#include "engine/input/Input.h"
#include "engine/physics/Physics.h"

COMPONENT(InchwormBounce)

void InchwormBounce::Initialize() {
  if (std::exchange(hasInitialized, true)) return;
  inchworm = Global<Inchworm>();
  bounceTarget = bounceObject == BounceObject::self     ? Ref<Object>(object)
                 : bounceObject == BounceObject::parent ? object->Parent()
                                                        : customBounceObject;
  if (bounceTarget) animatorRef = bounceTarget->Get<Animator>();
}

void InchwormBounce::Enabled() {
  if (bounceOnEnable) RequestBounce();
}

void InchwormBounce::EachFrame() {
  if (neededLayer != -1 && bounceOnMouseDown && IsPressedOnLayer()) RequestBounce();
  if (!IsBouncing() && needsBounce) RequestBounce();
}

bool InchwormBounce::IsPressedOnLayer() const {
  World& world = object->world;
  const Ref<Camera> camera = world.Get<Drawing>().MainCamera();
  const Input& input = world.Get<Input>();
  if (!camera || !input.WasPressed(Key::MouseLeft)) return false;
  const auto [from, direction] = camera->RayThrough(input.PointerInView() * world.Get<Drawing>().ScreenSize());
  const std::optional<Hit> hit = world.Get<Physics>().NearestOnRay(from, direction * 100, {uint32_t(neededLayer)});
  // The ray may hit something below this object, so the climb through the parents lets that count
  // too.
  for (Ref<Object> place = hit ? hit->object : nullptr; place; place = place->Parent())
    if (place == Ref<Object>(object)) return true;
  return false;
}

void InchwormBounce::PointerPressed(const PointerEvent& event) {
  if (bounceOnMouseDown && event.button == PointerButton::Primary) RequestBounce();
}

void InchwormBounce::PointerOver(const PointerEvent&) {
  if (!bounceOnMouseOver || object->world.Get<Input>().IsDown(Key::MouseLeft)) return;
  if (!IsBouncing() && canBounce) RequestBounce();
  // Disarmed even if a running bounce kept this one from starting; PointerLeft arms it again.
  canBounce = false;
}

void InchwormBounce::RequestBounce() {
  if (!bounceTarget || !inchworm) {
    // Before Initialize the request is kept; afterwards a missing target is not looked for again,
    // so it is dropped.
    needsBounce = !hasInitialized;
    return;
  }
  // The old tween must reach its end before the scale is read below. Its callback is not run, so
  // an interrupted bounce has no end events.
  if (currentEase) inchworm->CancelAndFinishEase(currentEase);
  for (const BounceEvent& event : std::vector(bounceStartEvents)) event();
  canBounce = needsBounce = false;
  Vector3 startScale;
  if (!invertBounce) {
    // With a scale of 1 and a shrinkAmount of 0.5 it drops to 0.5 and eases back to 1.
    startScale = bounceTarget->LocalPose().scale;
    bounceTarget->SetLocalScale(startScale * shrinkAmount);
  }
  if (animatorRef) animatorRef->Disable();
  if (startInvisible && bounceOnEnable) {
    bounceOnEnable = false;
    Log::Warning(
        "This object will never be visible because it'll get stuck in an infinite loop of bounce requests! Resetting "
        "bounceOnEnable.");
  }
  currentEase = inchworm->RequestEaseToScale(bounceTarget, startScale, scaleTime,
                                             {.easeStyle = easeType,
                                              .callback = IfHere(this, [this] { OnBounceEnd(); }),
                                              .startDelay = bounceStartDelay,
                                              .invisibleBeforeStart = startInvisible});
}

void InchwormBounce::StopBounce() {
  if (!currentEase) return;
  inchworm->CancelAndFinishEase(currentEase);
  // Finishing above skips the callback, so the ending is done here.
  OnBounceEnd();
}

void InchwormBounce::OnBounceEnd() {
  // Cleared before the events run, so that a bounce requested by one of them keeps its new tween.
  currentEase = nullptr;
  if (animatorRef) animatorRef->Enable();
  for (const BounceEvent& event : std::vector(bounceEndEvents)) event();
}
