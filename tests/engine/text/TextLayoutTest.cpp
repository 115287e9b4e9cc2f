/*
 * Lays out texts without drawing them and checks the resulting letters, lines and areas. The
 * fixture takes its fonts from a world, and the tests hand these to TextLayout::Of together with a
 * style. A letter keeps the byte offset of its character as start, and a line keeps a range of
 * letter indexes, so a result can be led back to the source text. The language set on the fonts
 * stays until the next change, so it has to be set before the layout that depends on it.
 */
#include "engine/text/TextLayout.h"

#include <gmock/gmock.h>

#include <set>

#include "engine/scene/Scene.h"
#include "engine/text/Fonts.h"

class TextLayoutTest : public testing::Test {
 protected:
  /// The lines as texts, without the blanks at their ends.
  std::vector<std::string> Wrap(const std::string& text, float width, Align align = Align::Left) {
    const TextStyle style{.align = align, .wraps = true, .area = {{0, 0}, {width, 0}}};
    const TextLayout layout = TextLayout::Of(text, style, fonts);
    std::vector<std::string> lines;
    for (const TextLayout::Line& line : layout.lines) {
      EXPECT_LE(line.right - line.left, width + 0.01f);
      // Lines count in letters, texts in bytes, and an index past the last letter means the end of
      // the text. With no letters at all, both offsets equal the size of the text and the line
      // reads as empty.
      const size_t from = line.first < layout.letters.size() ? layout.letters[line.first].start : text.size();
      const size_t to = line.end < layout.letters.size() ? layout.letters[line.end].start : text.size();
      std::string shown = text.substr(from, to - from);
      while (!shown.empty() && (shown.back() == ' ' || shown.back() == '\n')) shown.pop_back();
      lines.push_back(shown);
    }
    return lines;
  }

  World world;
  Fonts& fonts = world.Get<Fonts>();
};

TEST_F(TextLayoutTest, EveryLanguageHasItsLetters) {
  // No character has the code -1, so this gives the glyph that takes the place of unknown ones.
  const Glyph& missing = fonts.Find(-1, 0);
  const std::pair<std::string, std::string> texts[] = {
      {"english", "Feed 12 dogs & pet them! ÄÖÜßéèçñąłżİŞğ €"},
      {"russian", "Съешь ещё этих мягких булок №5"},
      {"chinese (simplified)", "欢迎回家！喂食、设置……“小狗”龟"},
      {"chinese (traditional)", "歡迎回家！餵食、設置……「小狗」龜"},
      {"japanese", "おかえりなさい！犬にエサ・薔薇"},
      {"korean", "집에 온 것을 환영합니다 뷁"},
  };
  std::set<const Texture*> pages;
  for (const auto& [language, text] : texts) {
    fonts.SetLanguage(language);
    for (const Letter& letter : TextLayout::Of(text, {}, fonts).letters) {
      EXPECT_NE(letter.part, missing.part) << text.substr(letter.start, 4);
      EXPECT_EQ(letter.isVisible, text[letter.start] != ' ') << text.substr(letter.start, 4);
      if (letter.isVisible) pages.insert(letter.mask);
    }
  }
  EXPECT_EQ(pages.size(), 1u);  // so that any text is drawn in one go

  // Names may be written in any letters; some run from right to left.
  for (const char* name : {"Ελλάδα", "Nguyễn", "שלום עולם", "عصام", "หมา", "कुत्ता", "Շուն", "ძაღლი"})
    for (const Letter& letter : TextLayout::Of(name, {}, fonts).letters) EXPECT_NE(letter.part, missing.part) << name;
  const std::vector<Letter> letters = TextLayout::Of("שלום עולם", {}, fonts).letters;
  // The letter furthest right is the first of the text: places run from right to left while start
  // still counts from the beginning.
  EXPECT_EQ(std::ranges::max(letters, {}, &Letter::left).start, 0u);

  // The same character, as Chinese and Japanese write it.
  const auto ShapeIn = [&](const char* language) {
    fonts.SetLanguage(language);
    return TextLayout::Of("骨", {}, fonts).letters[0].part;
  };
  EXPECT_NE(ShapeIn("chinese (simplified)"), ShapeIn("japanese"));
  // An emoji is not dropped; it becomes a letter with the missing glyph.
  EXPECT_EQ(TextLayout::Of("\U0001F600", {}, fonts).letters[0].part, missing.part);
}

TEST_F(TextLayoutTest, LinesBreakWhereTheLanguageAllows) {
  using Lines = std::vector<std::string>;
  const struct {
    std::string text;
    // Chinese characters take about one unit each. At width 4 the four of 小狗很饿 would fit, but the
    // comma would then begin the next line, so 饿 moves down with it.
    float width;
    // Wrap strips blanks only at the end of a line, so blanks carried over to the start of the
    // next one would fail the case.
    Lines lines;
  } cases[] = {
      {"feed the dog", 5, {"feed the", "dog"}},
      {"feed   the dog", 2.5f, {"feed", "the", "dog"}},
      {"one\n\ntwo", 9, {"one", "", "two"}},
      {"Donaudampfschiff", 4, {"Donaud", "ampfsch", "iff"}},      // no place to break at
      {"小狗很饿，请喂食。", 4, {"小狗很", "饿，请喂", "食。"}},  // no line begins with a comma
      {"小狗很饿，请喂食。", 6, {"小狗很饿，", "请喂食。"}},      // no phrase is broken without need
      {"Цвет носа и ушей", 7, {"Цвет носа", "и ушей"}},           // nor a word of one letter parted from the next
      {"他说（你好）吧", 3, {"他说", "（你", "好）吧"}},
      {"ロケット\u200bバケツ", 4, {"ロケット\u200b", "バケツ"}},  // takes no room
      {"バケツ\u200bロケット", 5, {"バケツ\u200b", "ロケット"}},  // nor is a word broken without need
      {"강아지에게 먹이를", 6, {"강아지에게", "먹이를"}},
      {"", 4, {""}},
  };
  for (const auto& [text, width, lines] : cases) EXPECT_EQ(Wrap(text, width), lines) << text;

  // Centred lines share the words, so that none stands alone.
  EXPECT_EQ(Wrap("feed the dog and pet it", 10), (Lines{"feed the dog and pet", "it"}));
  EXPECT_EQ(Wrap("feed the dog and pet it", 10, Align::Centre), (Lines{"feed the dog", "and pet it"}));
}

TEST_F(TextLayoutTest, ASoftHyphenShowsOnlyWhereItBreaksALine) {
  const std::string text = "Donau\u00addampf\u00adschiff";
  const auto Hyphens = [&](float width) {
    const TextLayout layout = TextLayout::Of(text, {.wraps = true, .area = {{0, 0}, {width, 0}}}, fonts);
    // A break at a soft hyphen does not count as splitting a word.
    EXPECT_FALSE(layout.splitsWords);
    EXPECT_LE(layout.area.Size().x, width + 0.01f);
    return std::ranges::count_if(layout.letters, [&](const Letter& letter) {
      // The soft hyphen takes two bytes in UTF-8, hence the pair compared here.
      return letter.isVisible && text.substr(letter.start, 2) == "\u00ad";
    });
  };
  EXPECT_EQ(Hyphens(20), 0);
  EXPECT_EQ(Hyphens(7), 1);
  EXPECT_EQ(Hyphens(4), 2);
}

TEST_F(TextLayoutTest, TextsFillTheirAreaAsAligned) {
  // The middle lies at x = (-10 + 30) / 2 = 10, so centring on the origin instead of the area
  // would show.
  TextStyle style{.size = 2, .area = {{-10, -10}, {30, 10}}};
  const auto Placed = [&](Align align, VerticalAlign verticalAlign) {
    style.align = align;
    style.verticalAlign = verticalAlign;
    return TextLayout::Of("dog\ndogs", style, fonts).area;
  };
  const Rect upperLeft = Placed(Align::Left, VerticalAlign::Top), middle = Placed(Align::Centre, VerticalAlign::Middle),
             lowerRight = Placed(Align::Right, VerticalAlign::Bottom);
  EXPECT_EQ(upperLeft.low.x, -10);
  // The y axis points up, so the top is the high edge.
  EXPECT_EQ(upperLeft.high.y, 10);
  EXPECT_NEAR(upperLeft.Size().y, 5, 0.001f);  // two lines of 1.25
  EXPECT_NEAR(middle.Centre().x, 10, 0.001f);
  EXPECT_NEAR(middle.Centre().y, 0, 0.001f);
  EXPECT_NEAR(lowerRight.high.x, 30, 0.001f);
  EXPECT_NEAR(lowerRight.low.y, -10, 0.001f);
}

TEST_F(TextLayoutTest, MarksActOnlyInRichTexts) {
  const std::string text = "<color=#f00>a<size=2>b</size></color>c<d> 1<2";
  const TextLayout plain = TextLayout::Of(text, {}, fonts), rich = TextLayout::Of(text, {.isRich = true}, fonts);
  EXPECT_EQ(plain.letters.size(), text.size());
  // Only known marks vanish: the unknown one around d and the lone smaller-than sign stay as
  // letters. The indexes below rely on this size.
  ASSERT_EQ(rich.letters.size(), std::string("abc<d> 1<2").size());
  EXPECT_EQ(rich.letters[0].color, (Color{1, 0, 0, 1}));
  // The factor leaves room for a and b differing in width at the same size.
  EXPECT_GT(rich.letters[1].right - rich.letters[1].left, 1.5f * (rich.letters[0].right - rich.letters[0].left));
  EXPECT_FALSE(rich.letters[2].isMarked);
}
