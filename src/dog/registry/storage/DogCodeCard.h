#pragma once
#include "engine/scene/Template.h"

class KitPiece;
struct SaveableDog;
class TextLabel;

/// The card through which a dog leaves as a code on the clipboard, or comes in from one.
class DogCodeCard : public Component {
 public:
  void Export(const SaveableDog& dog);
  void Import();

  void Created() override;

 private:
  void ShowCode(const std::string& newCode);
  void Tell(const char* term);
  void LetClose(bool isAllowed);
  void OnCopyExportCodeButtonPressed();
  void OnConfirmImportButtonPressed();
  void OnDogImportComplete(bool isStored);

  Ref<TextLabel> codeText, messageText;
  Ref<KitPiece> copyButton, pasteButton, confirmImportButton, doneButton, closeKnob;
  FIELDS(codeText, messageText, copyButton, pasteButton, confirmImportButton, doneButton, closeKnob)

  std::string code;
};
