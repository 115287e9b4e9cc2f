/*
 * Switches a speaker's pictures so that the one whose sign matches is active, and reports the
 * change.
 */
#include "progression/developer/conversations/ConvoPortrait.h"

#include "presentation/motion/InchwormBounce.h"

COMPONENT(ConvoPortrait)

bool ConvoPortrait::Knows(const std::string& symbol) const {
  return std::ranges::count(emotions, symbol, &Emotion::symbol);
}

void ConvoPortrait::SetEmotion(const std::string& symbol, bool requestBounce) {
  // Asking for the present face does nothing: no callback, no bounce, and the pictures stay as
  // they are.
  if (symbol == currentEmotion) return;
  if (currentEmotionChangeCallback) currentEmotionChangeCallback(currentEmotion, symbol);
  currentEmotion = symbol;
  for (const Emotion& emotion : emotions) emotion.picture->Activate(emotion.symbol == symbol);
  if (requestBounce && symbol != defaultSymbol) object->Get<InchwormBounce>()->RequestBounce();
}
