#include "presentation/gui/developer/Clickable.h"

#include "core/registry/ObjectRegistration.h"
#include "engine/drawing/Drawing.h"
#include "engine/flatphysics/FlatWorld.h"
#include "engine/input/Input.h"
#include "player/cursor/CursorController.h"

COMPONENT(Clickable)

void Clickable::Created() {
  uiCameraRef = Global<Camera>(GlobalObject::UI_CAMERA);
  inchwormRef = Global<Inchworm>();
  cursorRef = GlobalIfAny<CursorController>();
  colliderRef = object->GetBelow<FlatCollider>();
  defaultScale = object->LocalPose().scale;
}

void Clickable::SetClickCallbacks(ClickCallbacks callbacks, int newIntArg, std::optional<uint64_t> newUlongArg) {
  clickCallbacks = std::move(callbacks);
  intArg = newIntArg;
  if (newUlongArg) ulongArg = *newUlongArg;
}

// --- each frame

bool Clickable::Covers(Vector2 place) const {
  if (!colliderRef || !uiCameraRef) return false;
  return colliderRef->IsActive() && colliderRef->Covers(uiCameraRef->ScreenToWorld({place.x, place.y, 0}));
}

void Clickable::EachFrame() {
  using enum CursorController::CursorType;
  const Input& input = object->world.Get<Input>();
  const bool isUnloading = currentState == ButtonState::UNLOADING;
  // A finger that was lifted is nowhere.
  bool isOver = !input.IsPointerFinger() && Covers(input.PointerInView() * object->world.Get<Drawing>().ScreenSize());
  bool isPressed = isOver && input.WasPressed(Key::MouseLeft);
  for (const Touch& touch : input.Touches()) {
    if (!Covers(touch.position)) continue;
    isOver = true;
    isPressed |= touch.hasBegun;
  }
  if (isOver && cursorRef)
    cursorRef->SetCursor(isUnloading ? LOCKED_CLICKABLE : input.IsDown(Key::MouseLeft) ? CLICKING : CLICKABLE);
  if (!isUnloading) {
    ResolveStates(isPressed ? ButtonState::CLICKED : isOver ? ButtonState::OVER : ButtonState::OFF);
  } else if (!currentEase) {
    if (const Callback done = std::exchange(unloadCallback, nullptr)) done();
  }
}

void Clickable::ResolveStates(ButtonState neededState) {
  if (neededState == ButtonState::CLICKED) return EnterClick();
  if (currentState == ButtonState::EASING || neededState == currentState) return;
  if (neededState == ButtonState::OVER) EnterOver();
  else EnterOff();
}

// --- movements

Callback Clickable::Step(Callback done) {
  return IfHere(this, [this, done = std::move(done)] {
    currentEase = nullptr;
    done();
  });
}

void Clickable::Scale(Vector3 factor, float seconds, Callback done) {
  currentEase = inchwormRef->RequestEaseToScale(object, defaultScale * factor, seconds, {.callback = Step(done)});
}

void Clickable::Slide(float direction, float seconds, Callback done) {
  const std::vector<Ref<Object>> targets =
      easeTargets == EaseTargets::CHILDREN ? object->Children() : std::vector{Ref<Object>(object)};
  currentEase = inchwormRef->RequestEase(targets, hoverOverSlide * direction, seconds,
                                         {.adjustStartingPos = false, .callback = Step(done), .keepSameParent = true});
}

static void Settle(Clickable::ButtonState& state, Clickable::ButtonState settled) {
  if (state != Clickable::ButtonState::UNLOADING) state = settled;
}

void Clickable::EnterOver() {
  currentState = ButtonState::EASING;
  const auto Over = [this] { Settle(currentState, ButtonState::OVER); };
  if (interactType == InteractType::SLIDE) return Slide(1, hoverEaseOnTime, Over);
  if (easeTargets == EaseTargets::CHILDREN) Log::Error("Do not currently support multiple scale targets.");
  defaultScale = object->LocalPose().scale;
  Scale(hoverOverScale, hoverEaseOnTime, Over);
}

void Clickable::EnterOff() {
  currentState = ButtonState::EASING;
  const auto Off = [this] { Settle(currentState, ButtonState::OFF); };
  if (interactType == InteractType::SLIDE) Slide(-1, hoverEaseOffTime, Off);
  else Scale({1, 1, 1}, hoverEaseOffTime, Off);
}

void Clickable::EnterClick() {
  if (currentEase) inchwormRef->CancelAndFinishEase(currentEase);
  const ButtonState previousState = std::exchange(currentState, ButtonState::EASING);
  if (interactType == InteractType::SLIDE) {
    if (previousState == ButtonState::OVER) FinalClickCallback();
    else Slide(1, hoverEaseOffTime, [this] { FinalClickCallback(); });
  } else {
    Scale(clickScaleDown, clickEaseDownTime, [this] {
      Scale(clickScaleUp, clickEaseUpTime, [this] {
        Scale({1, 1, 1}, clickFinishTime, [this] { FinalClickCallback(); });
      });
    });
  }
  if (clickCallbackTime == CallbackTime::CLICK_START) CallCallbacks();
}

void Clickable::FinalClickCallback() {
  Settle(currentState, ButtonState::OFF);
  if (clickCallbackTime == CallbackTime::CLICK_END) CallCallbacks();
}

void Clickable::CallCallbacks() {
  const ClickCallbacks callbacks = clickCallbacks;  // they may remove the button
  const Ref<Object> own = object;
  const int number = intArg;
  const uint64_t id = ulongArg;
  if (callbacks.plain) callbacks.plain();
  if (callbacks.intArg) callbacks.intArg(number);
  if (callbacks.ulongArg) callbacks.ulongArg(id);
  if (callbacks.objArg) callbacks.objArg(own);
}

// --- the end

void Clickable::ForceCancelEase() {
  if (currentEase) inchwormRef->CancelAndFinishEase(currentEase);
  if (currentState == ButtonState::OFF) return;
  currentState = ButtonState::OFF;
  if (interactType == InteractType::SCALE) object->SetLocalScale(defaultScale);
}

void Clickable::Unload() {
  ForceCancelEase();
  currentState = ButtonState::UNLOADING;
}

void Clickable::DelayedUnload(Callback callback) {
  currentState = ButtonState::UNLOADING;
  if (currentEase) unloadCallback = std::move(callback);
  else if (callback) callback();
}
