/*
 * Decides when the world and the HUD accept input. Screens lock the background by reason; the
 * first lock shuts off the hand and the buttons, and the release of the last one gives them back.
 * However many screens hold the background, they count as the single reason BG_GUI in the hand's
 * locks and in those of the buttons. Pop-ups are registered separately, one at a time, with a call
 * that closes them on demand.
 */
#include "player/hud/GUIManagerPens.h"
#include "engine/scene/Scene.h"
#include "persistence/clock/PauseController.h"
#include "player/camera/DogFocus.h"
#include "player/camera/PenFocus.h"
#include "player/hand/ObjectGrabber.h"

void GUIManagerPens::DisableBG(LockReason reason, bool blur, bool pause) {
  // A reason that already holds the background returns here, before a second pause is requested
  // for it.
  if (bgLocks.Has(reason)) return Log::Info("尝试通过重复原因锁定背景: " + NameOf(reason));
  // Must be tested before the reason is added below, or the set would never look unlocked and the
  // hand and buttons would stay on.
  if (!bgLocks.IsLocked()) {
    if (blur) EnableBlur();
    CloseInventoryPanel();
    if (const auto hand = GlobalIfAny<ObjectGrabber>()) hand->DisableGrabber(LockReason::BG_GUI);
    SetGUIInteractiveStatus(false, LockReason::BG_GUI);
  }
  bgLocks.Add(reason);
  if (const auto clock = pause ? GlobalIfAny<PauseController>() : nullptr) clock->RequestPause(reason);
}

void GUIManagerPens::EnableBG(LockReason reason) {
  // The pause is given back per reason, even while other screens still hold the background.
  if (const auto clock = bgLocks.Remove(reason) ? GlobalIfAny<PauseController>() : nullptr)
    clock->RequestUnpause(reason);
  if (bgLocks.IsLocked()) return;
  if (const auto hand = GlobalIfAny<ObjectGrabber>()) hand->EnableGrabber(LockReason::BG_GUI);
  SetGUIInteractiveStatus(true, LockReason::BG_GUI);
  DisableBlur();
}

void GUIManagerPens::SetGUIInteractiveStatus(bool status, LockReason reason) {
  if (status) {
    // The frame is noted only when a lock was really removed, so a needless unlock doesn't make
    // WasFreeAllFrame false.
    if (guiInteractivityLocks.Remove(reason)) lastUnlockFrame = object->world.clock.frameNumber;
  } else if (!guiInteractivityLocks.Add(reason)) {
    Log::Error(
        "Attempting to double-add a gui lock reason. This will result in issues when trying to remove the locks later "
        "on.");
  }
  GUIInteractiveStatus = !guiInteractivityLocks.IsLocked();
}

bool GUIManagerPens::WasFreeAllFrame() const {
  // A lock removed in frame 100 makes this false for the rest of frame 100 and true from 101,
  // unless another lock remains.
  return GUIInteractiveStatus && lastUnlockFrame != object->world.clock.frameNumber;
}

void GUIManagerPens::RegisterNewPopup(LockReason reason, bool stomp, PopupStompRequest stompRequest) {
  // Stomping comes before the new entry is stored; otherwise CloseEverything would call the
  // newcomer's own close request.
  if (stomp) CloseEverything();
  if (IsPopupLockActive()) {
    Log::Error("Attempting to double-add popups!");
    Log::Error("Current popup: " + NameOf(currentPopupLock));
    Log::Error("New popup: " + NameOf(reason));
  }
  currentPopupLock = reason;
  currentStompRequest = std::move(stompRequest);
}

void GUIManagerPens::CloseEverything() {
  CloseInventoryPanel();
  stomped();
  LeaveBuildMode();
  for (OwnScreen* screen : {&fieldGuide, &breedingSelection, &storage})
    if (screen->shown) Close(*screen);
  // The call is moved out before it runs, because it may lead to ClearPopupRegistration, which
  // empties currentStompRequest and would destroy the function while it is executing.
  if (const PopupStompRequest close = std::exchange(currentStompRequest, nullptr)) close();
}

void GUIManagerPens::ClearPopupRegistration(LockReason reason) {
  if (reason != currentPopupLock)
    Log::Error("Attempting to remove popup Lockreason: " + NameOf(reason) +
               " but the current lock doesn't match and is: " + NameOf(currentPopupLock));
  currentStompRequest = nullptr;
  currentPopupLock = LockReason::NONE;
}

void GUIManagerPens::EnableBlur() {
  const Ref<PenFocus> focus = PenFocus::Of(object->world);
  if (!focus) return;
  focus->SetInputAllowed(false, LockReason::BG_BLUR);
  if (const auto tracker = focus->object->Get<DogFocus>()) tracker->Freeze();
  focus->BlurBG();
}

// Undoes EnableBlur in reverse order, so input comes back last.
void GUIManagerPens::DisableBlur() {
  const Ref<PenFocus> focus = PenFocus::Of(object->world);
  if (!focus) return;
  focus->UnblurBG();
  if (const auto tracker = focus->object->Get<DogFocus>()) tracker->Unfreeze();
  focus->SetInputAllowed(true, LockReason::BG_BLUR);
}

bool GUIManagerPens::IsBlurActive() const {
  const Ref<PenFocus> focus = PenFocus::Of(object->world);
  return focus && focus->IsBlurActive();
}

bool GUIManagerPens::IsInputAllowed() const {
  const Ref<PenFocus> focus = PenFocus::Of(object->world);
  return !focus || focus->IsInputAllowed();
}
