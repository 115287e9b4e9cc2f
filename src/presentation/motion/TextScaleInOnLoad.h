#pragma once
#include "presentation/motion/TextScaleInEffect.h"

/// Lets the letters of its text pop in when that comes on the screen.
class TextScaleInOnLoad : public Component {
 public:
  float textInTime = 1;  // of one letter
  float textLetterOffset = 0.05f;
  float initialDelay = 0;
  bool dialogueValues = false;  // as quick as conversations instead
  Ref<TextLabel> textRef;       // the one on its object when there is none
  FIELDS(textInTime, textLetterOffset, initialDelay, dialogueValues, textRef)

  /// Each ends the one before.
  void RequestScaleIn();
  void RequestScaleOut();
  void EndCurrentScale();
  CALLS(RequestScaleIn, RequestScaleOut, EndCurrentScale)

  void Created() override;
  void Begin() override { RequestScaleIn(); }
  void Disabled() override { EndCurrentScale(); }

 private:
  void Start(TextScaleInEffect::Options options);

  std::optional<TextScaleInEffect::Key> currentScaleKey;
};
