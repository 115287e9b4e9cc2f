/*
 * Plays a script line by line as a routine that can be stopped. ConversationRoutine sorts each
 * line into a box change, a face or a text, and waits for the box or the reader before it takes
 * the next. currentTemplate is the box that the lines act on: LoadTemplate sets it, UnloadTemplate
 * and Removed clear it. A click counts only while neither a pause nor a stopped clock holds the
 * conversation.
 */
#include "progression/developer/conversations/ConvoController.h"

#include "engine/input/Input.h"
#include "engine/resources/Resources.h"
#include "engine/text/TextLabel.h"
#include "progression/developer/conversations/ConversationScript.h"
#include "progression/developer/conversations/ConvoPortrait.h"
#include "progression/developer/conversations/PeopleTemplate.h"

COMPONENT(ConvoController)

void ConvoController::InitializeConversation(const std::string& script, Ref<PeopleTemplate> existingBox) {
  // First, so that the old box leaves before the new routine starts. A conversation cut short this
  // way doesn't emit ended.
  Removed();
  existingTemplateRef = existingBox;
  conversation = Run(ConversationRoutine(ReadConversation(script)));
}

void ConvoController::Removed() {
  conversation.Stop();
  if (currentTemplate) std::exchange(currentTemplate, nullptr)->Leave();
}

// The name starts one character after the command: "[load] Aunt" gives "Aunt", from index 7. A
// bare "[load]" gives nothing and is treated like other lines.
static std::optional<std::string> BoxLoadedBy(const std::string& line) {
  for (const std::string_view command : {"[load]", "[/load]"})
    if (line.starts_with(command) && line.size() > command.size()) return line.substr(command.size() + 1);
  return std::nullopt;
}

Routine ConvoController::ConversationRoutine(std::vector<std::string> lines) {
  for (size_t i = 0; i < lines.size(); ++i) {
    const std::string line = lines[i];
    if (const std::optional<std::string> name = BoxLoadedBy(line)) {
      co_await LoadTemplate(*name);
    } else if (line == "[unload]") {
      co_await UnloadTemplate(std::nullopt);
    } else if (!currentTemplate) {
      Log::Error("No text box has been instantiated yet.");
    } else if (currentTemplate->portrait->Knows(line)) {
      currentTemplate->portrait->SetEmotion(line, true);
    } else {
      const bool advances = i + 1 < lines.size() && lines[i + 1] == "[advance]";
      co_await DisplayText(line, !advances);
      // Steps over the marker, which would otherwise be shown as a text of its own.
      i += advances;
    }
  }
  if (currentTemplate) co_await UnloadTemplate(std::nullopt);
  ended();
}

Routine ConvoController::LoadTemplate(std::string name) {
  if (currentTemplate) co_await UnloadTemplate(easeOutVector);
  // A box from the scene is used once, for the first load, whatever name the script gives.
  currentTemplate = existingTemplateRef ? std::exchange(existingTemplateRef, nullptr) : MakeBox(name);
  if (currentTemplate) co_await currentTemplate->Load();
}

Ref<PeopleTemplate> ConvoController::MakeBox(const std::string& name) const {
  // A script can only name the boxes that there are, never a path.
  const std::vector<std::string> boxes = Resources::List(templatePath);
  const auto box = std::ranges::find(boxes, templatePath + "/" + name);
  if (box != boxes.end()) return object->world.Make(Template(*box))->Get<PeopleTemplate>();
  Log::Error("No conversation box is called " + name + ".");
  return nullptr;
}

Routine ConvoController::UnloadTemplate(std::optional<Vector3> way) {
  if (!currentTemplate) {
    Log::Error("Attempting to unload a template but no template has been loaded.");
    co_return;
  }
  co_await currentTemplate->Unload(way);
  std::exchange(currentTemplate, nullptr)->Leave();
}

bool ConvoController::IsWaiting() const {
  return convoPaused || object->world.clock.scale == 0;
}

bool ConvoController::IsClicked() const {
  return !IsWaiting() && object->world.Get<Input>().WasPressed(Key::MouseLeft);
}

Routine ConvoController::DisplayText(std::string text, bool waitsForClick) {
  const Ref<TextLabel> label = currentTemplate->textRef;
  label->text = text;
  label->visibleCharacters = 0;
  const int length = int(label->Letters().size());
  // A frame adds at most one letter: 0.05 seconds a letter means up to 20 a second, but 10 at 10
  // frames a second.
  for (float lastSpew = 0; label->visibleCharacters < length;) {
    co_await NextFrame();
    if (!IsWaiting()) lastSpew += FrameSeconds();
    if (IsClicked()) {
      label->visibleCharacters = length;
    } else if (lastSpew >= textSpeed) {
      lastSpew = 0;
      ++label->visibleCharacters;
    }
  }
  // Without this frame, the click that completed the text would also dismiss it.
  co_await NextFrame();
  while (waitsForClick ? !IsClicked() : IsWaiting()) co_await NextFrame();
}
