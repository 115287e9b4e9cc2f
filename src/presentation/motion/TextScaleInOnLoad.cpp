/*
 * Both requests only choose options and pass them to Start, which ends the running effect before
 * it begins the new one. The key in currentScaleKey names the running effect for EndCurrentScale,
 * and the effect's callback clears it.
 */
#include "presentation/motion/TextScaleInOnLoad.h"

COMPONENT(TextScaleInOnLoad)

void TextScaleInOnLoad::Created() {
  if (!textRef) textRef = object->Get<TextLabel>();
}

void TextScaleInOnLoad::RequestScaleIn() {
  if (dialogueValues) Start({.initialDelay = initialDelay});
  else
    Start({.scaleTime = textInTime,
           .letterOffset = textLetterOffset,
           .getEaseValue = Easing::GetEaseOutElasticValue,
           .initialDelay = initialDelay});
}

void TextScaleInOnLoad::RequestScaleOut() {
  Start({.scaleTime = textInTime,
         .letterOffset = textLetterOffset,
         .getEaseValue = Easing::GetEaseInElasticValue,
         .scaleOut = true,
         .initialDelay = initialDelay});
}

void TextScaleInOnLoad::Start(TextScaleInEffect::Options options) {
  EndCurrentScale();
  if (!textRef) return;
  // The effect runs in its own service and may finish when this component is gone, hence the Ref
  // that is tested first.
  options.callback = [self = Ref(this)](TextScaleInEffect::Key) {
    if (self) self->currentScaleKey.reset();
  };
  currentScaleKey = TextScaleInEffect::ScaleInText(textRef, options);
}

void TextScaleInOnLoad::EndCurrentScale() {
  if (currentScaleKey) TextScaleInEffect::RequestEffectEnd(*currentScaleKey, textRef);
}
