#pragma once
#include "engine/scene/Template.h"

/// A knob that opens the research screen over the HUD, and closes it again.
class ResearchButtonBase : public Component {
 public:
  void OnButtonClicked();
  void UnloadGUI();
  CALLS(OnButtonClicked, UnloadGUI)

  /// The call is made when the screen has been closed.
  using TutorialCallback = Callback;
  void ActivateTutorialArrow(TutorialCallback callback);

  void Created() override;

 private:
  void LoadGUI();

  Template researchGUIRef;
  Ref<Object> researchDoneIndicatorRef, tutorialArrow;
  FIELDS(researchGUIRef, researchDoneIndicatorRef, tutorialArrow)

  TutorialCallback currentGUIOpenCallback;
  Ref<Object> instantiatedGUIRef;
};
