/*
 * Turns a text into placed letters in three steps: Gather makes pieces with their final widths,
 * BreakLines deals them out to lines, and PlaceLines gives lines and letters their positions.
 * Positions come last because the vertical alignment needs the height of all lines. Each piece
 * becomes one letter in the same order, so the indices in a line count pieces and letters alike.
 * Lines are broken paragraph by paragraph while the text is still being gathered.
 */
#include "engine/text/TextLayout.h"

#include <algorithm>

#include "engine/text/Characters.h"
#include "engine/text/Fonts.h"
#include "engine/text/LineBreaks.h"
#include "engine/text/Markup.h"

// In ems.
static constexpr float lineHeight = 1.25f;
static constexpr float middleOfLetters = 0.36f;  // above the baseline, of capitals and Chinese characters alike
// A tab is a gap of fixed width wherever it stands; there are no columns that it leads to.
static constexpr float tabWidth = 2;
static constexpr char32_t softHyphen = U'\u00ad';

namespace {

/// A letter on its way to a line. Lengths are final.
struct Piece {
  const Glyph* glyph = nullptr;  // null for what only takes room
  uint32_t start = 0;
  char32_t character = 0;
  float size = 1, advance = 0;
  Vector2 offset = {};
  std::optional<Color> color = {};
  bool runsLeft = false;
};

// Good for one call of Set, which moves the layout out. It only refers to the text, the style and
// the fonts, so they must outlive it.
class Typesetter {
 public:
  Typesetter(std::string_view text, const TextStyle& style, Fonts& fonts) : text(text), style(style), fonts(fonts) {}

  TextLayout Set() {
    const auto spans = style.isRich ? ReadMarkup(text) : std::vector<TextSpan>{{0, text.size()}};
    for (const TextSpan& span : spans) Gather(span);
    // Needed even when no piece is left: an empty text still gets one line, and "a\n" gets two.
    BreakLines(0);
    PlaceLines();
    return std::move(layout);
  }

 private:
  /// Finds the letters of a span and ends a line at each of its line ends.
  void Gather(const TextSpan& span) {
    const Piece blank{.size = style.size * span.scale, .color = span.color};
    size = blank.size;
    size_t from = span.from;
    // Runs up to and including span.to, so that the stretch after the last control character is
    // shaped as well. "ab\tc" gives the stretch 0 to 2, a piece for the tab, and the stretch 3 to
    // 4.
    for (size_t at = from; at <= span.to; ++at) {
      const bool isEnd = at == span.to;
      // Without the cast the bytes of characters beyond ASCII would be negative where char is
      // signed, and would pass for control characters.
      if (!isEnd && uint8_t(text[at]) >= ' ') continue;  // only control characters interrupt
      Shape(from, at, blank);
      from = at + 1;
      if (isEnd) break;
      Piece control = blank;
      control.start = uint32_t(at);
      control.character = char32_t(text[at]);
      if (text[at] == '\t') control.advance = tabWidth * blank.size;
      pieces.push_back(control);
      // The line end is already among the pieces, so it belongs to the line that it ends.
      if (text[at] == '\n') BreakLines(pieces.size());
    }
  }

  void Shape(size_t from, size_t to, const Piece& like) {
    for (const Fonts::Run& run : fonts.Shape(text, from, to))
      for (const ShapedGlyph& shaped : run.glyphs) {
        Piece piece = like;
        // The pointer is used again in PlaceLetter, so the glyph has to stay where it is while
        // others are added.
        piece.glyph = &fonts.Find(run.face, shaped.glyph);
        piece.start = shaped.start;
        size_t at = shaped.start;
        piece.character = NextCharacter(text, at);
        piece.advance = shaped.advance * like.size;
        piece.offset = shaped.offset * like.size;
        piece.runsLeft = shaped.runsLeft;
        pieces.push_back(piece);
      }
  }

  /// Where lines end.
  struct Breaks {
    std::vector<size_t> ends;
    bool splitsWords = false;
  };

  /// A word of one letter, like many prepositions, belongs to the word that it stands before.
  bool FollowsLoneLetter(size_t piece) const {
    // In "go a mile" the piece 5 is the "m": a blank stands before it, the letter "a" before that,
    // and no letter before the "a". So the line may end before "a" but not before "mile". The
    // comparisons with firstFree keep the look back within the paragraph.
    const auto IsLetter = [&](size_t i) { return pieces[i].character >= U'A' && !EndsPhrase(pieces[i].character); };
    return piece >= firstFree + 2 && IsBlank(pieces[piece - 1].character) && IsLetter(piece - 2) &&
           (piece == firstFree + 2 || !IsLetter(piece - 3));
  }

  // Fills lines greedily. `from` is where the present line begins, x its width so far, and
  // mayBreak the last place where it could end; while that equals `from`, there is none. With
  // onlyBetweenPhrases fewer places count, so a line may have to be split where the plain search
  // finds a break.
  Breaks FindBreaks(size_t end, float room, bool onlyBetweenPhrases) const {
    Breaks breaks;
    size_t from = firstFree, mayBreak = from;
    float x = 0;
    for (size_t i = from; i < end; ++i) {
      const Piece& piece = pieces[i];
      // Pieces of the same character, such as a letter and its accent, share their start and are
      // never parted. A line also takes at least one piece, however narrow the room.
      const bool isNewCharacter = i > from && pieces[i - 1].start != piece.start;
      // A soft hyphen is only a place to break if the visible hyphen that will replace it still
      // fits.
      if (isNewCharacter && MayBreakBetween(pieces[i - 1].character, piece.character) &&
          (pieces[i - 1].character != softHyphen || x + Hyphen(pieces[i - 1]).advance <= room) &&
          (!onlyBetweenPhrases || (EndsPhrase(pieces[i - 1].character) && !FollowsLoneLetter(i))))
        mayBreak = i;
      // Blanks and control characters may stick out over the room; the next other character then
      // starts the new line.
      if (style.wraps && isNewCharacter && x + piece.advance > room && !IsBlank(piece.character) &&
          piece.character >= ' ') {
        breaks.splitsWords |= mayBreak == from;
        // Goes back to the last good place, or cuts right here if there was none. With widths of 1
        // and a room of 4, "ab cd" overflows at "d", piece 4; the line ends at 3, and "c" is
        // carried over, so x starts at 1.
        from = mayBreak > from ? mayBreak : i;
        breaks.ends.push_back(from);
        mayBreak = from;
        x = 0;
        for (size_t carried = from; carried < i; ++carried) x += pieces[carried].advance;
      }
      x += piece.advance;
    }
    breaks.ends.push_back(end);
    return breaks;
  }

  /// Puts the pieces up to `end` on lines; 0 means all that are left, also none, as the text's last line.
  void BreakLines(size_t end) {
    if (end == 0) end = pieces.size();
    // The small addition keeps rounding errors from wrapping a text that is just as wide as its
    // area.
    const float room = style.area.high.x - style.area.low.x + style.size * 0.001f;
    Breaks breaks = FindBreaks(end, room, false);
    // Takes better ones if they need no more lines.
    const auto Improve = [&](float width, bool onlyBetweenPhrases) {
      Breaks better = FindBreaks(end, width, onlyBetweenPhrases);
      const bool fits = better.ends.size() == breaks.ends.size() && !better.splitsWords;
      if (fits) breaks = std::move(better);
      return fits;
    };
    if (breaks.ends.size() > 1 && !breaks.splitsWords) {
      // Breaks between phrases are taken only if they cost no further line, and the search below
      // then keeps to them.
      const bool endsPhrases = Improve(room, true);
      // Centred lines get much the same length, so that no word is left alone on the last one.
      float tooNarrow = room / 2, enough = room;
      // Halves the range between half the room and all of it until it is below a hundredth: for a
      // room of 10 it tries 7.5, then 6.25 or 8.75, six widths in all. Improve replaces the breaks
      // only when it succeeds, so those of the narrowest width that worked remain.
      while (style.align == Align::Centre && enough - tooNarrow > room / 100) {
        const float width = (tooNarrow + enough) / 2;
        (Improve(width, endsPhrases) ? enough : tooNarrow) = width;
      }
    }
    layout.splitsWords |= breaks.splitsWords;
    for (const size_t lineEnd : breaks.ends) AddLine(lineEnd);
  }

  /// What a soft hyphen becomes at the end of a line.
  Piece Hyphen(const Piece& soft) const {
    static constexpr std::string_view hyphen = "-";
    const Fonts::Run run = fonts.Shape(hyphen, 0, hyphen.size()).front();
    // Start, character, size and colour stay those of the soft hyphen, so the letter still points
    // to its place in the text.
    Piece piece = soft;
    piece.glyph = &fonts.Find(run.face, run.glyphs.front().glyph);
    piece.advance = run.glyphs.front().advance * soft.size;
    return piece;
  }

  void AddLine(size_t end) {
    // At the end of a paragraph no later pieces have been gathered yet, so only a break within one
    // shows a hyphen.
    if (end > firstFree && end < pieces.size() && pieces[end - 1].character == softHyphen)
      pieces[end - 1] = Hyphen(pieces[end - 1]);
    TextLayout::Line line{firstFree, end, 0, 0, 0, 0};
    float x = 0, largest = firstFree == end ? size : 0;
    for (size_t i = firstFree; i < end; ++i) {
      x += pieces[i].advance;
      // Until PlaceLines, `right` holds the width of the line without the blanks at its end.
      if (pieces[i].character >= ' ' && !IsBlank(pieces[i].character)) line.right = x;
      largest = std::max(largest, pieces[i].size);
    }
    // With size 2 and a spacing of 1 this is 2 * 1.25 / 2 = 1.25, so the line is 2.5 high.
    line.half = largest * lineHeight * style.lineSpacing / 2;
    layout.lines.push_back(line);
    firstFree = end;
  }

  void PlaceLines() {
    float height = 0;
    for (const TextLayout::Line& line : layout.lines) height += line.half * 2;
    float y = style.area.high.y;
    // The top of the text: in an area from 0 to 10, lines of 4 in all start at 7 and end at 3,
    // with 3 free on both sides.
    if (style.verticalAlign == VerticalAlign::Middle) y = (style.area.low.y + style.area.high.y + height) / 2;
    if (style.verticalAlign == VerticalAlign::Bottom) y = style.area.low.y + height;
    // The sides start the wrong way round, so that the first line sets both.
    layout.area.low = {1e9f, y - height};
    layout.area.high = {-1e9f, y};
    layout.letters.reserve(pieces.size());
    for (TextLayout::Line& line : layout.lines) {
      const float width = line.right;
      line.left = style.area.low.x;
      if (style.align == Align::Centre) line.left = (style.area.low.x + style.area.high.x - width) / 2;
      if (style.align == Align::Right) line.left = style.area.high.x - width;
      line.right = line.left + width;
      line.middle = y - line.half;
      y -= line.half * 2;
      layout.area.low.x = std::min(layout.area.low.x, line.left);
      layout.area.high.x = std::max(layout.area.high.x, line.right);
      float x = line.left;
      for (size_t i = line.first; i < line.end; ++i) {
        PlaceLetter(pieces[i], x, line);
        x += pieces[i].advance;
      }
    }
  }

  void PlaceLetter(const Piece& piece, float x, const TextLayout::Line& line) {
    Letter& letter = layout.letters.emplace_back();
    letter.isMarked = piece.color.has_value();
    letter.color = piece.color.value_or(Color());
    letter.start = piece.start;
    // The index comes from the address, so `line` must be an element of layout.lines and not a
    // copy.
    letter.line = int(&line - layout.lines.data());
    letter.left = x;
    letter.right = x + piece.advance;
    letter.runsLeft = piece.runsLeft;
    // Blanks and control characters keep their place on the line but stay invisible.
    if (!piece.glyph || !piece.glyph->mask) return;
    // Letters of different sizes share the middle of the line, not the baseline: at size 1 the pen
    // is 0.36 below it, at size 2 it is 0.72.
    const Vector2 pen = Vector2{x, line.middle - middleOfLetters * piece.size} + piece.offset;
    const Vector2 low = pen + piece.glyph->area.low * piece.size, high = pen + piece.glyph->area.high * piece.size;
    letter.isVisible = true;
    letter.corners = {{{low.x, low.y}, {high.x, low.y}, {low.x, high.y}, {high.x, high.y}}};
    letter.mask = piece.glyph->mask;
    letter.part = piece.glyph->part;
  }

  std::string_view text;
  const TextStyle& style;
  Fonts& fonts;
  std::vector<Piece> pieces;
  size_t firstFree = 0;  // the first piece that is on no line yet
  float size = 1;        // of the last span, for empty lines
  TextLayout layout;
};

}  // namespace

TextLayout TextLayout::Of(std::string_view text, const TextStyle& style, Fonts& fonts) {
  return Typesetter(text, style, fonts).Set();
}
