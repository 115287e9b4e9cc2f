#include "engine/scene/Scene.h"
#include "player/hand/ObjectGrabber.h"
#include "player/hud/GUIManagerPens.h"
#include "presentation/audio/SFXOverlord.h"
#include "presentation/gui/developer/UICoreBase.h"
#include "presentation/kit/Entrance.h"
#include "presentation/kit/ModalScreen.h"

/// The HUD's screen with all dogs. While it is open the hand takes nothing and the world is silent, but life goes on.
class DogPenScreen : public Component {
 public:
  void ShowDogPenGUI() {
    dogPenStatus = ElementStatus::LOADING;
    Global<GUIManagerPens>()->DisableActiveGUI();
    Global<ObjectGrabber>()->DisableGrabber(LockReason::DOG_PEN_GUI);
    object->world.Get<SFXOverlord>().LockInWorldSFX(LockReason::DOG_PEN_GUI);
    shown = object->world.Make(dogPenGUI);
    shown->Get<ModalScreen>()->closeWanted.Listen(this, [this] { Toggle(); });
    CallIn(shown->GetBelow<Entrance>()->seconds, [this] { dogPenStatus = ElementStatus::LOADED; });
  }

  void HideDogPenGUI() {
    dogPenStatus = ElementStatus::UNLOADING;
    Global<GUIManagerPens>()->EnableActiveGUI();
    object->world.Get<SFXOverlord>().UnlockInWorldSFX(LockReason::DOG_PEN_GUI);
    const auto Gone = [this] {
      shown->Get<ModalScreen>()->Close();
      Global<ObjectGrabber>()->EnableGrabber(LockReason::DOG_PEN_GUI);
      dogPenStatus = ElementStatus::UNLOADED;
    };
    Global<Inchworm>()->RequestEaseToScale(shown->GetBelow<Entrance>()->object, {}, 0.15f,
                                           {.easeStyle = Inchworm::EaseStyle::InBack, .callback = IfHere(this, Gone)});
  }

  /// What comes or goes does so to the end first.
  void Toggle() { dogPenToggleRequested = true; }
  CALLS(Toggle)

  void EachFrame() override {
    const bool isAtRest = dogPenStatus == ElementStatus::LOADED || dogPenStatus == ElementStatus::UNLOADED;
    if (!isAtRest || !std::exchange(dogPenToggleRequested, false)) return;
    dogPenStatus == ElementStatus::UNLOADED ? ShowDogPenGUI() : HideDogPenGUI();
  }

 private:
  Template dogPenGUI;  // a window
  FIELDS(dogPenGUI)

  Ref<Object> shown;
  ElementStatus dogPenStatus = ElementStatus::UNLOADED;
  bool dogPenToggleRequested = false;
};

COMPONENT(DogPenScreen)
