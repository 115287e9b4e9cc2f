#include "engine/canvas/InputField.h"

#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasArea.h"
#include "engine/canvas/Pointer.h"
#include "engine/canvas/TextCursor.h"
#include "engine/input/Clipboard.h"
#include "engine/input/Input.h"
#include "engine/text/Characters.h"
#include "engine/text/LineBreaks.h"

COMPONENT(InputField)

void InputField::Created() {
  if (!label) return Log::Error("The input field \"" + object->name + "\" has no label to show its text.");
  label->wraps = hasLines;
  label->object->Add<TextCursor>()->field = this;
  if (const Ref<CanvasArea> area = label->object->Get<CanvasArea>()) home = area->Position();
  caret = anchor = text.size();
  ShowText();
}

// --- the text

void InputField::Set(const std::string& newText) {
  if (newText == text) return;
  SetSilently(newText);
  Tell();
}

void InputField::SetSilently(const std::string& newText) {
  const size_t before = CountCharacters(std::string_view(text).substr(0, caret));
  text = newText;
  caret = 0;
  for (size_t i = 0; i < before; ++i) caret = CharacterAfter(text, caret);
  anchor = caret;
  ShowText();
}

bool InputField::HasWords() const {
  for (size_t at = 0; at < text.size();)
    if (!IsBlank(NextCharacter(text, at))) return true;
  return false;
}

void InputField::Tell() {
  if (isTelling) return;
  isTelling = true;
  const Finally done([this] { isTelling = false; });
  onChange();
}

void InputField::ShowText() {
  if (label) label->text = text.substr(0, caret) + composed + text.substr(caret);
  if (placeholder) placeholder->Activate(text.empty() && composed.empty());
  caretMoved = object->world.clock.realNow;
}

void InputField::Replace(size_t from, size_t to, const std::string& by) {
  if (from == to && by.empty()) return;
  text.replace(from, to - from, by);
  caret = anchor = from + by.size();
  ShowText();
  Tell();
}

void InputField::Insert(const std::string& typed) {
  const auto [from, to] = std::minmax(caret, anchor);
  const size_t kept = CountCharacters(text) - CountCharacters(std::string_view(text).substr(from, to - from));
  size_t room = characterLimit > 0 ? std::max(size_t(characterLimit), kept) - kept : typed.size();
  std::string fitting;
  for (size_t at = 0; at < typed.size() && room > 0;) {
    const size_t start = at;
    const char32_t character = NextCharacter(typed, at);
    const bool isDigit = character >= '0' && character <= '9';
    const bool isNumeral = isDigit || (character == '-' && from + fitting.size() == 0) ||
                           (character == '.' && accepts == Accepts::Numbers && text.find('.') == text.npos);
    if (accepts == Accepts::Text ? character < ' ' && !(character == '\n' && hasLines) : !isNumeral) continue;
    fitting += typed.substr(start, at - start);
    --room;
  }
  if (!fitting.empty()) Replace(from, to, fitting);
}

// --- the keyboard

void InputField::Chosen() {
  textBefore = text;
  isUntouched = true;
  MoveCaret(text.size(), false);
  object->world.Get<Input>().BeginTyping();
}

void InputField::Deselected() {
  composed.clear();
  anchor = caret;
  ShowText();
  KeepCaretInView();
  object->world.Get<Input>().EndTyping();
  onEndEdit();
}

void InputField::EachFrame() {
  Widget::EachFrame();
  if (!IsSelected() || !label) return;
  if (!isInteractable) return object->world.Get<Pointer>().Select(nullptr);
  for (const InputEvent& event : std::vector(object->world.Get<Input>().Typing()))
    if (IsSelected()) Take(event);
  KeepCaretInView();
}

void InputField::Take(const InputEvent& event) {
  isUntouched = false;
  using Kind = InputEvent::Kind;
  if (event.kind == Kind::Composing) {
    composed = event.text;
    ShowText();
  } else if (event.kind == Kind::Typed) {
    composed.clear();
    Insert(event.text);
    ShowText();
  } else if (composed.empty()) {  // until then the keys belong to the input method
    const Input& input = object->world.Get<Input>();
    const auto IsDown = [&](Key left, Key right) { return input.IsDown(left) || input.IsDown(right); };
    TakeKey(event.key, IsDown(Key::LeftShift, Key::RightShift), IsDown(Key::LeftControl, Key::RightControl));
  }
}

void InputField::TakeKey(Key key, bool extends, bool isCommand) {
  const auto [from, to] = std::minmax(caret, anchor);
  const std::string selection = text.substr(from, to - from);
  switch (key) {
    case Key::Left:
    case Key::Right: return StepCaret(key == Key::Left, extends);
    case Key::Up: return MoveCaret(CaretOnNextLine(-1), extends);
    case Key::Down: return MoveCaret(CaretOnNextLine(1), extends);
    case Key::Home: return MoveCaret(0, extends);
    case Key::End: return MoveCaret(text.size(), extends);
    case Key::Backspace: return Replace(from < to ? from : CharacterBefore(text, caret), to, "");
    case Key::Delete: return Replace(from, from < to ? to : CharacterAfter(text, caret), "");
    case Key::Return:
      if (hasLines) return Insert("\n");
      object->world.Get<Pointer>().Select(nullptr);
      object->world.Get<Input>().TakePress(Key::Return);  // what opens now is not answered by it
      return onReturn();
    case Key::Escape: Set(textBefore); return object->world.Get<Pointer>().Select(nullptr);
    default: break;
  }
  if (!isCommand) return;
  if (key == Key::A) SelectAll();
  if ((key == Key::C || key == Key::X) && from < to) Clipboard::SetText(selection);
  if (key == Key::X) Replace(from, to, "");
  if (key == Key::V) Insert(Clipboard::Text());
}

// --- caret and selection

void InputField::MoveCaret(size_t to, bool extends) {
  caret = to;
  if (!extends) anchor = caret;
  ShowText();
}

/// By one character, or to the end of what is selected.
void InputField::StepCaret(bool toLeft, bool extends) {
  const size_t before = CharacterBefore(text, caret);
  const bool runsLeft = std::ranges::any_of(
      label->Letters(), [&](const Letter& letter) { return letter.start == before && letter.runsLeft; });
  const bool isBack = toLeft != runsLeft;
  if (caret != anchor && !extends) return MoveCaret(isBack ? std::min(caret, anchor) : std::max(caret, anchor), false);
  MoveCaret(isBack ? before : CharacterAfter(text, caret), extends);
}

void InputField::SelectAll() {
  anchor = 0;
  caret = text.size();
  ShowText();
}

size_t InputField::CaretOnNextLine(int lines) {
  const Rect stroke = TextCursor::Stroke(*label, caret);
  const float step = label->Lines()[0].half * 2 * float(lines);
  const Vector2 wanted = stroke.Centre() - Vector2{0, step};
  const Rect area = label->TextArea();
  if (wanted.y > area.high.y) return 0;
  if (wanted.y < area.low.y) return text.size();
  return NearestTo(wanted);
}

/// The place between two characters that is nearest to a point on the label.
size_t InputField::NearestTo(Vector2 point) {
  const std::vector<TextLayout::Line>& lines = label->Lines();
  const auto line =
      std::ranges::min_element(lines, {}, [&](const TextLayout::Line& one) { return std::abs(one.middle - point.y); });
  for (size_t i = line->first; i < line->end; ++i) {
    const Letter& letter = label->Letters()[i];
    if (point.x < (letter.left + letter.right) / 2 || text[letter.start] == '\n')
      return letter.runsLeft ? CharacterAfter(text, letter.start) : letter.start;
  }
  if (line->first < line->end && label->Letters()[line->end - 1].runsLeft) return label->Letters()[line->end - 1].start;
  const bool isLast = line + 1 == lines.end();
  return isLast ? text.size() : CharacterBefore(text, label->Letters()[line->end].start);
}

void InputField::PointerPressed(const PointerEvent& event) {
  Widget::PointerPressed(event);
  isFirstPress = std::exchange(isUntouched, false);
  if (!isPressed || !label || !composed.empty()) return;
  MoveCaret(NearestTo(object->world.Get<Pointer>().PlaceOn(*label->object, event.position)), false);
}

void InputField::PointerClicked(const PointerEvent&) {
  if (isFirstPress && IsSelected() && caret == anchor && composed.empty()) SelectAll();
}

void InputField::Dragged(const PointerEvent& event) {
  if (!isPressed || !label || !composed.empty()) return;
  MoveCaret(NearestTo(object->world.Get<Pointer>().PlaceOn(*label->object, event.position)), true);
}

/// Moves a text that is longer than its field, so that the caret stays visible.
void InputField::KeepCaretInView() {
  const Ref<CanvasArea> area = label->object->Get<CanvasArea>();
  if (!area) return;
  const Rect room = area->Area(), whole = label->TextArea();
  const Rect stroke = TextCursor::Stroke(*label, caret + composed.size());
  Vector2 shift = area->Position() - home;
  const auto Follow = [](float& by, float low, float high, float from, float to, float length) {
    if (length <= to - from) by = 0;
    else by = std::clamp(by, from - low, to - high);
  };
  Follow(shift.x, stroke.low.x, stroke.high.x, room.low.x, room.high.x, whole.Size().x);
  Follow(shift.y, stroke.low.y, stroke.high.y, room.low.y, room.high.y, whole.Size().y);
  if (!IsSelected()) shift = {};
  area->SetPosition(home + shift);
  if (!IsSelected()) return;
  const Ref<Canvas> canvas = object->GetAbove<Canvas>();
  if (!canvas) return;
  const Vector3 place = label->object->WorldPose().Outward(Vector3{stroke.low.x, stroke.low.y, 0});
  const Vector2 seen = canvas->PixelOf(place);
  if (std::exchange(caretOnScreen, seen) == seen) return;
  object->world.Get<Input>().ShowCaret(caretOnScreen);
}
