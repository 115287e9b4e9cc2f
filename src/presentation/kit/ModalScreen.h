#pragma once
#include "core/util/LockReason.h"
#include "engine/scene/Signal.h"
#include "engine/scene/Template.h"

class CoreButtonStockGUI;

/// On the root of a screen that has the player's attention. It takes the locks that its fields name when the screen is
/// made, gives all of them back however the screen ends, and tells when the player wants it closed.
///
///   modal->closeWanted.Listen(this, [this] { modal->Close(); });
class ModalScreen : public Component {
 public:
  LockReason reason = LockReason::NONE;  // none takes no locks: the HUD does so for the screens that it opens
  bool locksBackground = true, blurs = true, pauses = true;
  bool locksButtons = false;  // of the HUD; locking the background does so anyway
  bool locksCamera = true;
  bool isPopup = true, stomps = false;
  bool heedsEscape = true;
  Ref<CoreButtonStockGUI> onlyButton;  // of a screen that just wants to be read: Return presses it, too
  std::string openSound, closeSound;
  FIELDS(reason, locksBackground, blurs, pauses, locksButtons, locksCamera, isPopup, stomps, heedsEscape, onlyButton,
         openSound, closeSound)

  /// By the close knob of its window, by Escape while it is the latest one, or by a pop-up that stomps.
  Signal<> closeWanted;
  Signal<> escapePressed;  // instead, for a screen that does not heed it but has pages to go back through
  /// Gives the locks back at once and removes the screen.
  void Close();
  CALLS(Close)

  static bool IsAnyOpen() {
    return std::ranges::any_of(open, [](const Ref<ModalScreen>& each) { return bool(each); });
  }

  static constexpr int order = -50;  // Escape is its own before the HUD asks for it
  void Enabled() override;
  void Begin() override;
  void EachFrame() override;
  void Disabled() override { Unlock(); }

 private:
  void Unlock();

  static inline std::vector<Ref<ModalScreen>> open;  // the latest last
  bool isLocking = false;
};
