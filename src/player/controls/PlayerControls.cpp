/*
 * Merges keys, mouse and overlay buttons into the flags of MobileCtr once a frame. Overlay buttons
 * report through Hold, which keeps the present state in `held` and remembers a press in `pressed`;
 * EachFrame reads both and then clears the presses. A camera drag lasts over several frames, with
 * `cameraButton` as its memory. AfterFrame handles the keys that leave a focus or open the pause
 * menu.
 */
#include "player/controls/PlayerControls.h"

#include "core/cheats/CheatEngine.h"
#include "engine/canvas/Pointer.h"
#include "engine/input/Input.h"
#include "engine/scene/Scene.h"
#include "player/camera/PenFocus.h"
#include "player/controls/MobileCtr.h"
#include "player/hand/ObjectGrabber.h"
#include "player/hud/GUIManagerPens.h"

COMPONENT(MobileCtr)
COMPONENT(PlayerControls)

static bool IsHandFull() {
  const auto hand = GlobalIfAny<ObjectGrabber>();
  return hand && hand->carryingObject;
}

void PlayerControls::Created() {
  flags = object->Get<MobileCtr>();
}

void PlayerControls::Hold(Control control, bool isHeld) {
  held[size_t(control)] = isHeld;
  // A release leaves this bit alone, so a tap that begins and ends before the next EachFrame still
  // counts once.
  if (isHeld) pressed.set(size_t(control));
}

void PlayerControls::EachFrame() {
  const Input& input = object->world.Get<Input>();
  ReadCommands(input);
  ReadCameraKeys(input);
  ReadCameraDrag(input);
  pressed.reset();
}

/// Last of all, so that Escape has closed whatever it can close.
void PlayerControls::AfterFrame() {
  const auto hud = GlobalIfAny<GUIManagerPens>();
  if (!hud || hud->currentGUIMode != GUIMode::PLAY || !hud->WasFreeAllFrame()) return;
  Input& input = object->world.Get<Input>();
  const bool isDemo = CheatEngine::cheatRef && CheatEngine::cheatRef->demoMode;
  const Ref<PenFocus> focus = PenFocus::Of(object->world);
  // TakePress comes last in the condition, so Escape is asked for here only when there is a focus
  // to clear; otherwise the pause menu gets its turn.
  if (focus && !focus->IsCamModeExterior() && input.TakePress(Key::Escape)) return focus->ClearDenFocus();
  if (input.TakePress(Key::Escape) || (!isDemo && input.TakePress(Key::P))) hud->ShowPauseMenu();
}

void PlayerControls::ReadCommands(const Input& input) {
  using enum Control;
  const auto hud = GlobalIfAny<GUIManagerPens>();
  const bool isFree = !hud || hud->GUIInteractiveStatus;
  // While the HUD is not interactive the one-shot flags stay false, and an overlay press is
  // dropped rather than saved up, since EachFrame clears it anyway. The held flags further down
  // ignore this gate.
  const auto Once = [&](Control control, Key key) {
    return isFree && (pressed[size_t(control)] || input.WasCommanded(key));
  };
  flags->TossHeldObject = Once(Toss, Key::MouseRight);
  flags->RemoveHeldObject = Once(Remove, Key::Delete);
  flags->IncreaseHeldObjectScale = Once(Bigger, Key::X);
  flags->DecreaseHeldObjectScale = Once(Smaller, Key::Z);
  flags->RotateHeldObjectLeft = Once(TurnLeft, Key::Q);
  flags->RotateHeldObjectRight = Once(TurnRight, Key::E);
  flags->BuildModeToggle = Once(Build, Key::B);
  flags->DragModeVertical = held[size_t(Upright)] || input.IsDown(Key::LeftShift) || input.IsDown(Key::RightShift);
  flags->DragUp = held[size_t(Higher)];
  flags->DragDown = held[size_t(Lower)];
  // Nearer alone gives 1, Farther alone -1, both or neither 0.
  flags->CamZoom = held[size_t(Nearer)] - held[size_t(Farther)];
}

void PlayerControls::ReadCameraKeys(const Input& input) {
  const auto Held = [&](auto... keys) { return !input.IsTyping() && (input.IsDown(keys) || ...); };
  const int ahead = Held(Key::W, Key::Up) ? 1 : Held(Key::S, Key::Down) ? 2 : 0;
  // The flag has room for one direction, so the first match wins: A together with R gives 3.
  const int aside = Held(Key::A, Key::Left)    ? 3
                    : Held(Key::D, Key::Right) ? 4
                    : Held(Key::R)             ? 1
                    : Held(Key::F)             ? 2
                                               : 0;
  // Buttons on the screen set the same flags.
  if (std::exchange(keyAhead, ahead) != ahead) flags->CamForwardOrBack = ahead;
  // Only a change is written: pressing A stores 3 once, its release 0 once, and in between a
  // screen button's value survives.
  if (std::exchange(keyAside, aside) != aside) flags->CamTDLR = aside;
}

/// The mouse has a button for each of the two modes. A finger has chosen one beforehand.
void PlayerControls::ReadCameraDrag(const Input& input) {
  // Tracked even without a drag, so that a new drag does not begin with a jump from where the last
  // one ended.
  const Vector2 travel = input.Pointer() - std::exchange(lastPointer, input.Pointer());
  flags->cameraDrag = cameraButton ? travel : Vector2{};
  flags->isDraggingCamera = cameraButton.has_value();
  // The button that began the drag keeps it until it is up, whatever else is pressed. The frame of
  // the release still delivers its travel.
  if (cameraButton) {
    if (!input.IsDown(*cameraButton)) cameraButton.reset();
    return;
  }
  if (!input.IsPointerFinger()) flags->CameraPanMode = flags->CameraRotateMode = false;
  if (object->world.Get<Pointer>().IsOverInterface()) return;
  if (input.WasPressed(Key::MouseLeft) && flags->IsPointerForCamera()) {
    cameraButton = Key::MouseLeft;
  } else if (input.WasPressed(Key::MouseMiddle)) {
    cameraButton = Key::MouseMiddle;
    flags->CameraPanMode = true;
  } else if (input.WasPressed(Key::MouseRight) && !IsHandFull()) {  // which tosses
    cameraButton = Key::MouseRight;
    flags->CameraRotateMode = true;
  }
}
