#pragma once
#include "engine/scene/Template.h"
#include "engine/text/TextLabel.h"

class GUIManagerPens;
class PenFocus;

/// Asks the player for a yes or a no. While it is there, the camera and the buttons of the screen are locked.
class GenericChoicePopup : public Component {
 public:
  using OnClickDelegate = Callback;

  Ref<TextLabel> headerText, messageText;
  std::string openSound = "tutorial_popup_open", closeSound = "tutorial_popup_close";
  FIELDS(headerText, messageText, openSound, closeSound)

  /// The answer is told when the pop-up has closed.
  void SetPopupInfo(const std::string& header, const std::string& message, OnClickDelegate yesCallback,
                    OnClickDelegate noCallback, bool cancelKeyAllowed);
  void OnYesButtonPressed() { Answer(yesCallback); }
  void OnNoButtonPressed() { Answer(noCallback); }
  CALLS(OnYesButtonPressed, OnNoButtonPressed)

  void Created() override;
  void EachFrame() override;
  void Removed() override { Unlock(); }

 private:
  void Answer(OnClickDelegate& callback);
  void Unlock();

  OnClickDelegate noCallback, yesCallback;
  bool cancelKeyAllowed = false;
  bool isLocking = false;
  Ref<PenFocus> penFocusRef;
  Ref<GUIManagerPens> guiRef;
};
