/*
 * Makes a speaker from a template, lets it read a script and takes it away again.
 * ConversationRoutine covers the whole visit, and ReadingRoutine inside it just the lines, so that
 * EndConversation can stop the reading and leave the way out to the outer routine. The text effect
 * is handed this object as its conversationRef, and the talk and idle requests switch the
 * speaker's "Talk" animation.
 */
#include "progression/developer/conversations/SimpleConversationManager.h"

#include "engine/drawing/meshes/Animator.h"
#include "engine/input/Input.h"
#include "progression/developer/conversations/ConversationScript.h"
#include "progression/developer/conversations/ConvoPortrait.h"
#include "progression/developer/conversations/PeopleTemplate.h"

COMPONENT(SimpleConversationManager)

void SimpleConversationManager::RequestConversation(const std::string& script) {
  if (conversation) return Log::Error("Already in a conversation but attempting to start another!");
  conversation = Run(ConversationRoutine(ReadConversation(script)));
}

void SimpleConversationManager::EndConversation() {
  if (!reading)
    return Log::Error("Attempting to unload a conversation that doesn't exist or isn't yet ready to be unloaded.");
  reading.Stop();
}

Routine SimpleConversationManager::ConversationRoutine(std::vector<std::string> lines) {
  speaker = object->world.Make(speakerBlueprint)->Get<PeopleTemplate>();
  characterAnimator = speaker->object->GetBelow<Animator>();
  const Ref<ConvoPortrait> face = speaker->portrait;
  // Set before the speaker comes in, so that it arrives with the right face. When the reading gets
  // to this line, the face is already there and nothing changes.
  if (!lines.empty() && face->Knows(lines[0])) face->SetEmotion(lines[0], false);
  co_await speaker->Load();

  face->SetEmotionCallback(
      [this](const std::string&, const std::string& next) { isMakingFace = next != ConvoPortrait::defaultSymbol; });
  reading = Run(ReadingRoutine(std::move(lines)));
  co_await reading.End();

  co_await speaker->Unload(std::nullopt);
  speaker->object->Remove();       // with the locks of its screen
  // Inside the routine, a listener's new request would be refused, as conversation is still
  // running.
  CallIn(0, [this] { ended(); });  // when the next one may begin
}

Routine SimpleConversationManager::ReadingRoutine(std::vector<std::string> lines) {
  for (const std::string& line : lines) {
    const bool isFace = speaker->portrait->Knows(line);
    if (!isFace && !CheckForAlignment(line)) co_await ShowLine(line);
    // A new face stills the mouth for the line after it: with "Hi", ":D", "Wow", "Bye", it is
    // still during "Wow" and may talk during "Bye". The reset comes before SetEmotion, whose
    // callback may set the flag again.
    isMakingFace = false;
    if (isFace) speaker->portrait->SetEmotion(line, true);
  }
}

Routine SimpleConversationManager::ShowLine(std::string line) {
  speaker->textRef->text = line;
  // Before the effect starts, or a callback that came at once would be overwritten.
  areLettersComing = true;
  TextScaleInEffect::Options options;
  options.conversationRef = this;
  options.callback = [self = Ref(this)](TextScaleInEffect::Key) {
    if (self) self->areLettersComing = false;
  };
  const TextScaleInEffect::Key key = TextScaleInEffect::ScaleInText(speaker->textRef, options);
  for (;;) {
    co_await NextFrame();
    if (!object->world.Get<Input>().WasPressed(Key::MouseLeft)) continue;
    if (!areLettersComing) break;
    TextScaleInEffect::RequestEffectEnd(key, speaker->textRef, this);
  }
}

bool SimpleConversationManager::CheckForAlignment(const std::string& line) {
  const bool isMiddle = line == "ALIGN_MIDDLE";
  if (!isMiddle && line != "ALIGN_TOP_LEFT") return false;
  speaker->textRef->align = isMiddle ? Align::Centre : Align::Left;
  speaker->textRef->verticalAlign = isMiddle ? VerticalAlign::Middle : VerticalAlign::Top;
  return true;
}

void SimpleConversationManager::RequestTalkAnimation() {
  if (characterAnimator && !isMakingFace) characterAnimator->Set("Talk", true);
}

// Not held back by a face, so that a mouth in motion can still be stopped.
void SimpleConversationManager::RequestIdleAnimation() {
  if (characterAnimator) characterAnimator->Set("Talk", false);
}
