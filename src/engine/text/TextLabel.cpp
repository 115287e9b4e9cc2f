/*
 * Draws a text from a layout that it keeps until something it depends on changes. The accessors
 * and Draw first compare the present text, style and font version with those of the last layout,
 * and call Rebuild only when they differ. Changes that a caller makes to the letters therefore
 * last until the next rebuild, which replaces them all.
 */
#include "engine/text/TextLabel.h"

#include "engine/scene/Scene.h"
#include "engine/text/Fonts.h"

COMPONENT(TextLabel)

TextStyle TextLabel::Style() const {
  return {size, align, verticalAlign, lineSpacing, wraps && !area.IsEmpty(), isRich, area};
}

bool TextLabel::HasChanged() const {
  return text != shownText || Style() != shownStyle || shrinks != mayHaveShrunk ||
         fontVersion != object->world.Get<Fonts>().Version();
}

void TextLabel::Rebuild() {
  Fonts& fonts = object->world.Get<Fonts>();
  shownText = text;
  shownStyle = Style();
  // Read before the layout, so that a version that grows meanwhile leads to another rebuild.
  fontVersion = fonts.Version();
  mayHaveShrunk = shrinks;
  shownShare = 1;
  layout = TextLayout::Of(shownText, shownStyle, fonts);
  if (!shrinks || area.IsEmpty()) return;
  static constexpr float step = 0.93f, least = 0.5f;
  const auto IsTooLarge = [&] {
    const Vector2 taken = layout.area.Size(), room = area.Size();
    return taken.x > room.x || taken.y > room.y || layout.splitsWords;
  };
  // Each try lays out the whole text anew at 0.93 of the size before. The tenth, at about 0.48, is
  // the last, because it is the first one below half.
  for (TextStyle smaller = shownStyle; IsTooLarge() && smaller.size > size * least;) {
    smaller.size *= step;
    shownShare *= step;
    layout = TextLayout::Of(shownText, smaller, fonts);
  }
}

std::vector<Letter>& TextLabel::Letters() {
  if (HasChanged()) Rebuild();
  return layout.letters;
}

const std::vector<TextLayout::Line>& TextLabel::Lines() {
  if (HasChanged()) Rebuild();
  return layout.lines;
}

Rect TextLabel::TextArea() {
  if (HasChanged()) Rebuild();
  return layout.area;
}

float TextLabel::ShownShare() {
  if (HasChanged()) Rebuild();
  return shownShare;
}

void TextLabel::Draw(Flat& flat) {
  std::vector<Letter>& letters = Letters();
  // Blanks and line ends count as characters here, though nothing is drawn for them.
  const size_t count = visibleCharacters < 0 ? letters.size() : std::min(letters.size(), size_t(visibleCharacters));
  const Color shown = ShownColor();
  const auto DrawAll = [&](float weight, const Color* instead) {
    for (size_t i = 0; i < count; ++i) {
      const Letter& letter = letters[i];
      if (!letter.isVisible) continue;
      // A marked letter keeps its own colour apart from the tint, but still fades with the text's
      // alpha.
      Color color = letter.isMarked ? letter.color * Color{tint.r, tint.g, tint.b, shown.a} : letter.color * shown;
      if (instead) color = *instead * Color{1, 1, 1, color.a};
      const auto& [lowerLeft, lowerRight, upperLeft, upperRight] = letter.corners;
      const Rect& part = letter.part;
      flat.Letter({{{lowerLeft, part.low, color},
                    {lowerRight, {part.high.x, part.low.y}, color},
                    {upperLeft, {part.low.x, part.high.y}, color},
                    {upperRight, part.high, color}}},
                  letter.mask, weight);
    }
  };
  static constexpr float weightPerEm = FontFace::pixelsPerEm / (2.f * DistanceField::reach);
  // All outlines come before all letters, so that none covers the letter next to it.
  if (outline > 0) DrawAll(std::min(outline, 0.1f) * weightPerEm, &outlineColor);
  DrawAll(0, nullptr);
}
