#include "engine/canvas/TextCursor.h"

Rect TextCursor::Stroke(TextLabel& label, size_t at) {
  const std::vector<Letter>& letters = label.Letters();
  const std::vector<TextLayout::Line>& lines = label.Lines();
  const Letter *next = nullptr, *last = nullptr;  // as they are read, not as they stand
  for (const Letter& letter : letters) {
    if (letter.start >= at && (!next || letter.start < next->start)) next = &letter;
    if (!last || letter.start >= last->start) last = &letter;
  }
  float x = lines.back().left;
  const TextLayout::Line* line = &lines.back();
  if (next) {
    x = next->runsLeft ? next->right : next->left;
    line = &lines[next->line];
  } else if (last && last->line == int(lines.size()) - 1) {
    x = last->runsLeft ? last->left : last->right;
  }
  const float half = label.size * 0.55f;
  return {{x, line->middle - half}, {x, line->middle + half}};
}

void TextCursor::Mark(Flat& flat, size_t from, size_t to, Color color, bool isLine) {
  TextLabel& label = *field->label;
  const float thickness = label.size * 0.06f;
  for (const TextLayout::Line& line : label.Lines()) {
    Rect mark{{1e9f, line.middle - label.size * 0.55f}, {-1e9f, line.middle + label.size * 0.55f}};
    for (size_t i = line.first; i < line.end; ++i) {
      const Letter& letter = label.Letters()[i];
      if (letter.start < from || letter.start >= to) continue;
      mark.low.x = std::min(mark.low.x, letter.left);
      mark.high.x = std::max(mark.high.x, letter.right);
    }
    if (isLine) mark.high.y = mark.low.y + thickness;
    if (!mark.IsEmpty()) flat.Panel(mark, {.color = color}, isLine ? 0 : label.size * 0.12f);
  }
}

void TextCursor::Draw(Flat& flat) {
  if (!field || !field->IsSelected()) return;
  const auto [from, to] = std::minmax(field->caret, field->anchor);
  if (from < to) Mark(flat, from, to, field->selectionColor, false);
  if (!field->composed.empty())
    Mark(flat, field->caret, field->caret + field->composed.size(), field->caretColor, true);

  const double shownFor = object->world.clock.realNow - field->caretMoved;
  if (std::fmod(shownFor, 1.0) >= 0.6) return;
  Rect stroke = Stroke(*field->label, field->caret + field->composed.size());
  const float half = field->label->size * 0.035f;
  stroke.low.x -= half;
  stroke.high.x += half;
  flat.Panel(stroke, {.color = field->caretColor}, half);
}
