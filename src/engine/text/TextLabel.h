#pragma once
#include "engine/drawing/flat/Graphic.h"
#include "engine/text/TextLayout.h"

/// A text in the world or on a canvas. Its fields can be set at any time; the letters are laid out anew when it is next
/// drawn or asked for them. Without an area to fill it grows around its object's position, as aligned.
///
/// The letters can be moved one by one:
///
///   for (Letter& letter : label->Letters())
///     for (Vector2& corner : letter.corners) corner.y += 0.1f * std::sin(time + corner.x);
class TextLabel : public Graphic {
 public:
  TextLabel() { catchesPointer = false; }

  std::string text;
  float size = 1;  // height of the font; a capital letter is 0.7 of it
  Align align = Align::Centre;
  VerticalAlign verticalAlign = VerticalAlign::Middle;
  float lineSpacing = 1;
  bool wraps = true;     // long lines into the area's width
  bool shrinks = false;  // down to half its size, when it would not fit into the area: translations differ in length
  bool isRich = false;   // "<color=#f80>" and "<size=1.5>" are marks, ended by "</color>" and "</size>"
  /// Only that many characters are shown, from the first on; -1 for all.
  int visibleCharacters = -1;
  /// The width of a line around each letter, in shares of `size`, 0.1 at most.
  float outline = 0;
  Color outlineColor{1, 1, 1, 1};
  FIELDS_AND(Graphic, text, size, align, verticalAlign, lineSpacing, wraps, shrinks, isRich, visibleCharacters, outline,
             outlineColor)

  /// The letters where they are, one a character. What is written to them stays until the text changes or Rebuild.
  std::vector<Letter>& Letters();
  const std::vector<TextLayout::Line>& Lines();

  /// Whether something changed that will give the letters new places.
  bool HasChanged() const;
  /// Puts all letters where they belong.
  void Rebuild();

  /// What the text takes up, as seen from its object.
  Rect TextArea();
  /// How much of its size is left after it has shrunk.
  float ShownShare();

  Rect Area() const override { return area; }
  void Fit(const Rect& newArea) override { area = newArea; }
  void Draw(Flat& flat) override;

 private:
  TextStyle Style() const;

  Rect area;
  TextLayout layout;
  // What it was laid out for.
  std::string shownText;
  TextStyle shownStyle;
  bool mayHaveShrunk = false;
  float shownShare = 1;
  uint32_t fontVersion = 0;
};
