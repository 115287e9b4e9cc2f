#include "dog/registry/storage/DogCodeCard.h"

#include "dog/registry/codes/DogCode.h"
#include "dog/registry/roster/DogRegistration.h"
#include "engine/input/Clipboard.h"
#include "presentation/kit/KitPiece.h"
#include "presentation/kit/ModalScreen.h"
#include "presentation/terms/Terms.h"
#include "progression/goals/GoalsController.h"

COMPONENT(DogCodeCard)

void DogCodeCard::Created() {
  copyButton->OnClick([this] { OnCopyExportCodeButtonPressed(); });
  pasteButton->OnClick([this] { ShowCode(Clipboard::Text()); });
  confirmImportButton->OnClick([this] { OnConfirmImportButtonPressed(); });
  doneButton->OnClick([this] { object->Remove(); });
}

void DogCodeCard::Export(const SaveableDog& dog) {
  object->Get<KitPiece>()->text = dog.dogName;
  copyButton->object->Activate();
  ShowCode(DogCode::Write(dog).value_or(""));
}

void DogCodeCard::Import() {
  object->Get<KitPiece>()->term = "GUI/GUI_STRG_PASTECODE";
  pasteButton->object->Activate();
  confirmImportButton->object->Activate();
  messageText->text = TextOfTerm("GUI/GUI_STRG_PASTEHINT");
}

/// The clipboard may hold anything, of any length: a glimpse will do.
void DogCodeCard::ShowCode(const std::string& newCode) {
  static constexpr size_t glimpse = 170;
  code = newCode;
  codeText->text = code.substr(0, glimpse);
  std::ranges::replace_if(
      codeText->text, [](unsigned char byte) { return byte < ' ' || byte > '~'; }, '?');
  if (code.size() > glimpse) codeText->text += "...";
  messageText->text.clear();
}

void DogCodeCard::Tell(const char* term) {
  ShowCode("");
  messageText->text = TextOfTerm(term);
  for (const Ref<KitPiece>& button : {copyButton, pasteButton, confirmImportButton}) button->object->Deactivate();
  LetClose(true);
}

void DogCodeCard::LetClose(bool isAllowed) {
  doneButton->object->Activate(isAllowed);
  closeKnob->object->Activate(isAllowed);
  object->Get<ModalScreen>()->heedsEscape = isAllowed;
}

void DogCodeCard::OnCopyExportCodeButtonPressed() {
  Clipboard::SetText(code);
  Tell(ScriptTerms::GUI::GUI_STRG_CODECOPIED);
}

void DogCodeCard::OnConfirmImportButtonPressed() {
  const auto Stored = [self = Ref(this)](std::optional<uint64_t> dogID) {
    if (dogID && GoalsController::GetCounterForCondition(GoalCondition::IMPORT_DOG) == 0)
      GoalsController::SetGoalEvent(GoalCondition::IMPORT_DOG, 1);
    if (self) self->OnDogImportComplete(dogID.has_value());
  };
  if (!Global<DogRegistration>()->TryImportDog(code, Stored)) return OnDogImportComplete(false);
  Tell(ScriptTerms::GUI::GUI_STRG_IMPORTING);
  LetClose(false);  // until the dog has come out
}

void DogCodeCard::OnDogImportComplete(bool isStored) {
  Tell(isStored ? ScriptTerms::GUI::GUI_STRG_IMPORTSUCCESS : ScriptTerms::GUI::GUI_STRG_INVALIDCODE);
}
