/*
 * Shows a question and passes the answer to one of two callbacks. Both buttons and the modal
 * screen's wish to close, which counts as a no, end in Answer.
 */
#include "presentation/gui/GenericChoicePopup.h"

#include "presentation/kit/ModalScreen.h"

COMPONENT(GenericChoicePopup)

void GenericChoicePopup::Created() {
  object->Get<ModalScreen>()->closeWanted.Listen(this, [this] { OnNoButtonPressed(); });
}

void GenericChoicePopup::SetPopupInfo(const std::string& header, const std::string& message,
                                      OnClickDelegate newYesCallback, OnClickDelegate newNoCallback,
                                      bool cancelKeyAllowed) {
  if (headerText) headerText->text = header;
  if (messageText) messageText->text = message;
  yesCallback = std::move(newYesCallback);
  noCallback = std::move(newNoCallback);
  object->Get<ModalScreen>()->heedsEscape = cancelKeyAllowed;
}

void GenericChoicePopup::Answer(OnClickDelegate& callback) {
  // The flag is never reset, so a second press does nothing, whichever button it comes from.
  if (std::exchange(isAnswered, true)) return;
  // Taken out of its field first, so that the call no longer needs this component once the screen
  // has closed.
  const OnClickDelegate answer = std::exchange(callback, nullptr);
  object->Get<ModalScreen>()->Close();
  if (answer) answer();
}
