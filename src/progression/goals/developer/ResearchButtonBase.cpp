/*
 * Opens the research screen on a click and closes it when the screen asks. During a tutorial, the
 * arrow points the way and a callback waits for the closing.
 */
#include "progression/goals/developer/ResearchButtonBase.h"

#include "engine/scene/Scene.h"
#include "presentation/kit/ModalScreen.h"

COMPONENT(ResearchButtonBase)

void ResearchButtonBase::Created() {
  tutorialArrow->Deactivate();
  researchDoneIndicatorRef->Deactivate();
}

void ResearchButtonBase::OnButtonClicked() {
  LoadGUI();
  tutorialArrow->Deactivate();
}

void ResearchButtonBase::ActivateTutorialArrow(TutorialCallback callback) {
  tutorialArrow->Activate();
  currentGUIOpenCallback = std::move(callback);
}

void ResearchButtonBase::LoadGUI() {
  if (instantiatedGUIRef) return Log::Error("Attempting to open the research GUI when it's already open.");
  instantiatedGUIRef = object->world.Make(researchGUIRef);
  instantiatedGUIRef->Get<ModalScreen>()->closeWanted.Listen(this, [this] { UnloadGUI(); });
}

void ResearchButtonBase::UnloadGUI() {
  if (instantiatedGUIRef) instantiatedGUIRef->Get<ModalScreen>()->Close();
  // Emptied before the call, so it runs once, and a callback that sets up the next arrow does not
  // have its new callback wiped.
  if (const TutorialCallback callback = std::exchange(currentGUIOpenCallback, nullptr)) callback();
}
