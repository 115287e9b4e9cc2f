/*
 * Holds two handlers: one toggles slow motion and does nothing without a cheat engine, the other
 * shows featText for the selected dog on featCard, which must be set.
 */
#include "core/cheats/CheatEngine.h"
#include "dog/mind/brain/DogFeatController.h"
#include "dog/registry/roster/DogRegistration.h"
#include "engine/scene/Scene.h"
#include "player/hud/developer/cards/FeatDisplay.h"

/// What the knobs do that only developers have.
class HudExtras : public Component {
 public:
  Ref<FeatDisplay> featCard;
  std::string featText;
  FIELDS(featCard, featText)

  void OnSlowmoButtonPressed() {
    if (CheatEngine::cheatRef) CheatEngine::cheatRef->ToggleSlowmo();
  }
  void ShowFeatOfSelectedDog() { featCard->DisplayFeat({featText, Global<DogRegistration>()->GetSelectedDogID()}); }
  CALLS(OnSlowmoButtonPressed, ShowFeatOfSelectedDog)
};
COMPONENT(HudExtras)
