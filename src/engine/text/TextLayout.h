#pragma once
#include <array>
#include <string>
#include <vector>

#include "engine/base/Geometry.h"

class Fonts;
class Texture;

enum class Align { Left, Centre, Right };
enum class VerticalAlign { Top, Middle, Bottom };

/// One letter of a text that is laid out, free to be moved, coloured and hidden.
struct Letter {
  bool isVisible = false;          // blanks and line ends are not
  std::array<Vector2, 4> corners;  // lower left, lower right, upper left, upper right, as seen from the text's object
  Color color;                     // multiplied into that of the text, or instead of it where the text has a mark
  bool isMarked = false;

  // What follows is for reading.
  uint32_t start = 0;  // of its character in the text
  int line = 0;
  float left = 0, right = 0;      // of the room it takes on its line
  bool runsLeft = false;          // it is read from right to left
  const Texture* mask = nullptr;  // the picture that holds its shape
  Rect part;
};

/// How a text looks and what it has to fit in.
struct TextStyle {
  float size = 1;  // height of the font; a capital letter is 0.7 of it
  Align align = Align::Left;
  VerticalAlign verticalAlign = VerticalAlign::Top;
  float lineSpacing = 1;
  bool wraps = false;   // into the area's width
  bool isRich = false;  // "<color=#f80>" to "</color>" and "<size=1.5>" to "</size>" are marks, not text
  Rect area;            // that it is aligned in; without size it is a point
  bool operator==(const TextStyle&) const = default;
};

/// A text with a place for each letter. It knows nothing of colours, but for those of marks.
struct TextLayout {
  struct Line {
    size_t first, end;   // its letters
    float left, right;   // without blanks at its end
    float middle, half;  // it reaches from middle - half up to middle + half
  };

  std::vector<Letter> letters;  // one a character, in the order of the text; accents may add some
  std::vector<Line> lines;
  Rect area;                 // around all lines
  bool splitsWords = false;  // one was too long for a line

  static TextLayout Of(std::string_view text, const TextStyle& style, Fonts& fonts);
};
