#pragma once
#include "engine/canvas/Widget.h"
#include "engine/input/InputEvent.h"
#include "engine/text/TextLabel.h"

/// A text that the player types, in any language: what an input method puts together shows underlined in its place.
/// The first click selects all of it, as most who click on a name want another one.
class InputField : public Widget {
 public:
  enum class Accepts { Text, Numbers, WholeNumbers };
  Accepts accepts = Accepts::Text;
  int characterLimit = 0;   // 0 for none
  bool hasLines = false;    // Return begins a new line instead of ending the entry
  Ref<TextLabel> label;     // shows the text
  Ref<Object> placeholder;  // is there while the text is empty
  Color caretColor{0.35f, 0.22f, 0.3f, 1};
  Color selectionColor{0.42f, 0.68f, 0.93f, 0.35f};
  Event onChange;   // the text is another one; listeners may replace it
  Event onEndEdit;  // the player finished, or turned to something else
  Event onReturn;   // the player finished with the Return key
  FIELDS_AND(Widget, text, accepts, characterLimit, hasLines, label, placeholder, caretColor, selectionColor, onChange,
             onEndEdit, onReturn)

  const std::string& Text() const { return text; }
  /// Tells of a change, but not while listeners are being told of one.
  void Set(const std::string& newText);
  void SetSilently(const std::string& newText);
  /// Blanks alone are no name.
  bool HasWords() const;

  void SelectAll();

  static constexpr int order = -60;  // Escape ends the entry, and then is for the window around it
  void Created() override;
  void Chosen() override;
  void Deselected() override;
  void PointerPressed(const PointerEvent& event) override;
  void PointerClicked(const PointerEvent& event) override;
  void Dragged(const PointerEvent& event) override;
  void EachFrame() override;

 private:
  friend class TextCursor;
  void Take(const InputEvent& event);
  void TakeKey(Key key, bool extends, bool isCommand);
  void Insert(const std::string& typed);
  void Replace(size_t from, size_t to, const std::string& by);
  void MoveCaret(size_t to, bool extends);
  void StepCaret(bool toLeft, bool extends);
  size_t CaretOnNextLine(int lines);
  size_t NearestTo(Vector2 point);
  void Tell();
  void ShowText();
  void KeepCaretInView();

  std::string text;
  std::string composed;          // by an input method; not yet a part of the text
  std::string textBefore;        // when the entry began
  size_t caret = 0, anchor = 0;  // bytes; what is between them is selected
  bool isTelling = false;
  bool isUntouched = false;   // since the entry began
  bool isFirstPress = false;  // the present one
  double caretMoved = 0;      // when, in real time; it blinks from then on
  Vector2 home;               // the label's position while the text fits
  Vector2 caretOnScreen;      // as the input method was told
};
