#include "presentation/gui/GenericChoicePopup.h"

#include "core/registry/ObjectRegistration.h"
#include "engine/drawing/Drawing.h"
#include "engine/input/Input.h"
#include "engine/sound/Sound.h"
#include "player/camera/PenFocus.h"
#include "player/hud/GUIManagerPens.h"

COMPONENT(GenericChoicePopup)

void GenericChoicePopup::Created() {
  const Ref<Camera> camera = object->world.Get<Drawing>().MainCamera();
  penFocusRef = camera ? camera->object->Get<PenFocus>() : nullptr;
  guiRef = Global<GUIManagerPens>();
  isLocking = true;
  if (penFocusRef) penFocusRef->SetInputAllowed(false, LockReason::GENERIC_POPUP);
  if (guiRef) {
    guiRef->SetGUIInteractiveStatus(false, LockReason::GENERIC_POPUP);
    guiRef->RegisterNewPopup(LockReason::GENERIC_POPUP);
  }
  if (!openSound.empty()) object->world.Get<Sound>().Play(openSound);
}

void GenericChoicePopup::SetPopupInfo(const std::string& header, const std::string& message,
                                      OnClickDelegate newYesCallback, OnClickDelegate newNoCallback,
                                      bool newCancelKeyAllowed) {
  if (headerText) headerText->text = header;
  if (messageText) messageText->text = message;
  yesCallback = std::move(newYesCallback);
  noCallback = std::move(newNoCallback);
  cancelKeyAllowed = newCancelKeyAllowed;
}

void GenericChoicePopup::EachFrame() {
  if (cancelKeyAllowed && object->world.Get<Input>().WasPressed(Key::Escape)) OnNoButtonPressed();
}

void GenericChoicePopup::Answer(OnClickDelegate& callback) {
  if (!isLocking) return;  // answered already
  const OnClickDelegate answer = std::exchange(callback, nullptr);
  Unlock();
  if (!closeSound.empty()) object->world.Get<Sound>().Play(closeSound);
  object->Remove();
  if (answer) answer();
}

void GenericChoicePopup::Unlock() {
  if (!std::exchange(isLocking, false)) return;
  if (guiRef) {
    guiRef->ClearPopupRegistration(LockReason::GENERIC_POPUP);
    guiRef->SetGUIInteractiveStatus(true, LockReason::GENERIC_POPUP);
  }
  if (penFocusRef) penFocusRef->SetInputAllowed(true, LockReason::GENERIC_POPUP);
}
