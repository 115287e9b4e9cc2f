/*
 * Shows the tutorial's text, hands each press of the button to a waiting callback and lets two dog
 * faces slide in. SetStomp takes the HUD registration under the tutorial's lock reason, and
 * DestroyInternal gives it back, whether RequestDestroy or the removal of the component comes
 * first.
 */
#include "progression/tutorial/TutorialPopup.h"

#include "engine/scene/Scene.h"
#include "player/hud/GUIManagerPens.h"
#include "presentation/kit/ModalScreen.h"
#include "presentation/motion/Inchworm.h"
#include "presentation/motion/TextScaleInOnLoad.h"

COMPONENT(TutorialPopup)

void TutorialPopup::SetMessageText(std::string message) {
  // The two typed characters become one real line break; a replacement leaves no new pair behind,
  // so the loop ends.
  for (size_t at; (at = message.find("\\n")) != message.npos;) message.replace(at, 2, "\n");
  popupText->EndCurrentScale();
  popupText->textRef->text = std::move(message);
  popupText->RequestScaleIn();
}

void TutorialPopup::SetStomp(bool stompValue) {
  Global<GUIManagerPens>()->RegisterNewPopup(LockReason::TUTORIAL_POPUP, stompValue);
  isRegistered = true;
}

void TutorialPopup::OnOkayButtonPressed() {
  // Emptied before the call, so that a callback may set its successor without losing it.
  if (const Callback call = std::exchange(callback, nullptr)) call();
}

void TutorialPopup::RequestDestroy() {
  DestroyInternal();
  object->Get<ModalScreen>()->Close();
}

void TutorialPopup::DestroyInternal() {
  // The flag falls with the first call, which makes a second one harmless. While the world is
  // ending, the HUD manager is not asked for at all.
  if (!std::exchange(isRegistered, false) || object->world.CurrentEnding() != Ending::None) return;
  Global<GUIManagerPens>()->ClearPopupRegistration(LockReason::TUTORIAL_POPUP);
}

/// One leaps out; the other is shy.
void TutorialPopup::PopInDoggies() {
  static constexpr float way = 150;
  const auto Peep = [](Ref<Object> face, Vector3 by, float seconds, Inchworm::EaseStyle style) {
    Global<Inchworm>()->RequestEase(face, by, seconds,
                                    {.easeStyle = style, .keepSameParent = true, .useLocalPosition = true});
  };
  Peep(dogFaceTop, {0, way, 0}, 10, Inchworm::EaseStyle::Sin);
  Peep(dogFaceLeft, {-way, 0, 0}, 1, Inchworm::EaseStyle::EaseOutBounce);
}
