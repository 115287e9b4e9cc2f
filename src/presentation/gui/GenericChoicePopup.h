#pragma once
#include "engine/scene/Template.h"
#include "engine/text/TextLabel.h"
#include "presentation/kit/KitPiece.h"

/// Asks the player for a yes or a no. The ModalScreen beside it locks the camera and the buttons of the screen.
class GenericChoicePopup : public Component {
 public:
  using OnClickDelegate = Callback;

  Ref<KitPiece> headerText;  // of the window
  Ref<TextLabel> messageText;
  FIELDS(headerText, messageText)

  /// The answer is told when the pop-up has closed.
  void SetPopupInfo(const std::string& header, const std::string& message, OnClickDelegate yesCallback,
                    OnClickDelegate noCallback, bool cancelKeyAllowed);
  void OnYesButtonPressed() { Answer(yesCallback); }
  void OnNoButtonPressed() { Answer(noCallback); }
  CALLS(OnYesButtonPressed, OnNoButtonPressed)

  void Created() override;

 private:
  void Answer(OnClickDelegate& callback);

  OnClickDelegate noCallback, yesCallback;
  bool isAnswered = false;
};
