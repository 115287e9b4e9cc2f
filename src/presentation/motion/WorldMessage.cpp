/*
 * Runs a message's whole life in the routine that Begin starts: hidden for the delay, then moved
 * frame by frame, then removed with its object. The setters fill in what the routine reads after
 * that.
 */
#include "presentation/motion/WorldMessage.h"

COMPONENT(WorldMessage)

void WorldMessage::Show(bool text, bool icon) {
  if (textRef) textRef->object->Activate(text);
  if (iconHolderRef) iconHolderRef->Activate(icon);
}

void WorldMessage::SetDisplayMessage(const std::string& message) {
  showsIcon = false;
  if (textRef) textRef->text = message;
}

void WorldMessage::SetDisplayIcon(std::shared_ptr<Texture> icon) {
  showsIcon = true;
  if (iconRef) iconRef->texture = std::move(icon);
}

void WorldMessage::SetDisplayColor(Color color) {
  if (textRef) textRef->color = color;
}

Routine WorldMessage::ShowRoutine() {
  Show(false, false);
  co_await Seconds(startDelay);
  Show(!showsIcon, showsIcon);
  // Alpha is left alone for the first half. With 0.75 s the fade starts at 0.375 s left, and at
  // 0.1875 s alpha is 0.5.
  const float fadeStart = totalFadeTime / 2;
  for (float remaining = totalFadeTime; remaining > 0; remaining -= FrameSeconds()) {
    object->SetPosition(object->Position() + mov * FrameSeconds());
    if (textRef && remaining <= fadeStart) textRef->color.a = remaining / fadeStart;
    co_await EndOfFrame();
  }
  object->Remove();
}
