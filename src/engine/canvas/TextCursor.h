#pragma once
#include "engine/canvas/InputField.h"

/// Marks the place in an input field's text where typing goes, what is selected and what is still being composed.
class TextCursor : public Graphic {
 public:
  TextCursor() { catchesPointer = false; }
  Ref<InputField> field;

  /// The upright stroke before the byte `at` of what the label shows.
  static Rect Stroke(TextLabel& label, size_t at);

  Rect Area() const override { return {}; }
  void Draw(Flat& flat) override;

 private:
  void Mark(Flat& flat, size_t from, size_t to, Color color, bool isLine);
};
