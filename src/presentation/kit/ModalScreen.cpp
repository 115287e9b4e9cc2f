/*
 * Tracks the enabled screens in one shared list, the latest last, and lets only that last one read
 * Escape and Return. Enabling a screen takes its locks from the HUD and the camera under its
 * reason, and Unlock gives them back under the same reason, whether it is reached through Close or
 * Disabled. A wish to close only raises closeWanted; the listener decides whether to call Close.
 */
#include "presentation/kit/ModalScreen.h"

#include "engine/input/Input.h"
#include "engine/scene/IfHere.h"
#include "engine/sound/Sound.h"
#include "player/camera/PenFocus.h"
#include "player/hud/GUIManagerPens.h"
#include "presentation/gui/StockWidgets.h"
#include "presentation/kit/KitPiece.h"

COMPONENT(ModalScreen)

void ModalScreen::Enabled() {
  if (!openSound.empty()) object->world.Get<Sound>().Play(openSound);
  if (reason != LockReason::NONE) {
    isLocking = true;
    if (const auto hud = GlobalIfAny<GUIManagerPens>()) {
      if (isPopup) hud->RegisterNewPopup(reason, stomps, IfHere(this, [this] { closeWanted(); }));
      if (locksBackground) hud->DisableBG(reason, blurs, pauses);
      if (locksButtons) hud->SetGUIInteractiveStatus(false, reason);
    }
    if (const auto focus = PenFocus::Of(object->world); focus && locksCamera) focus->SetInputAllowed(false, reason);
  }
  open.push_back(this);
}

void ModalScreen::Begin() {
  if (const Ref<KitPiece> window = object->Get<KitPiece>()) window->OnClick([this] { closeWanted(); });
}

void ModalScreen::EachFrame() {
  if (open.empty() || open.back().Get() != this) return;
  Input& input = object->world.Get<Input>();
  // One that does not close still keeps the key from those below it.
  if (input.TakePress(Key::Escape)) heedsEscape ? closeWanted() : escapePressed();
  else if (onlyButton && input.TakePress(Key::Return)) onlyButton->PointerClicked({});
}

void ModalScreen::Close() {
  Unlock();
  if (!closeSound.empty()) object->world.Get<Sound>().Play(closeSound);
  object->Remove();
}

void ModalScreen::Unlock() {
  // Dead references go too, since one left at the back would keep the keys from the screens below.
  std::erase_if(open, [this](const Ref<ModalScreen>& each) { return !each || each.Get() == this; });
  // The flag is cleared by the first call, so a second one gives nothing back twice. The fields
  // must still be as they were in Enabled, because they choose which locks are returned.
  if (!std::exchange(isLocking, false) || object->world.CurrentEnding() != Ending::None) return;
  if (const auto hud = GlobalIfAny<GUIManagerPens>()) {
    if (isPopup) hud->ClearPopupRegistration(reason);
    if (locksBackground) hud->EnableBG(reason);
    if (locksButtons) hud->SetGUIInteractiveStatus(true, reason);
  }
  if (const auto focus = PenFocus::Of(object->world); focus && locksCamera) focus->SetInputAllowed(true, reason);
}
