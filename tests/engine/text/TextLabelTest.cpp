/*
 * Draws a label of three block characters and reads pixels back, to pin down which changes keep
 * edits made to single letters and which lay the text out afresh.
 */
#include "engine/text/TextLabel.h"

#include "engine/drawing/Studio.h"

using TextLabelTest = Studio;

TEST_F(TextLabelTest, LettersMoveOneByOneUntilTheTextChanges) {
  const Ref<TextLabel> label = world.Make("Sign")->Add<TextLabel>();
  label->text = "■■■";
  label->size = 1;
  const auto Shows = [&](float x, float y) { return ColorAt({x, y, 0}).r > 128; };
  // The letters stand centred side by side, so their middles lie at -width, 0 and width.
  const float width = label->Letters()[0].right - label->Letters()[0].left;
  EXPECT_TRUE(Shows(-width, 0) && Shows(0, 0) && Shows(width, 0));

  for (Vector2& corner : label->Letters()[1].corners) corner.y += 2;
  label->Letters()[2].isVisible = false;
  label->Letters()[0].color = {0, 1, 0, 1};
  EXPECT_TRUE(!Shows(0, 0) && Shows(0, 2) && !Shows(width, 0));
  EXPECT_EQ(ColorAt({-width, 0, 0}), (Pixel{0, 255, 0, 255}));

  label->color = {1, 0.5f, 0, 1};  // colours leave them where they are
  EXPECT_FALSE(label->HasChanged());
  EXPECT_TRUE(Shows(0, 2));
  label->Rebuild();
  EXPECT_TRUE(Shows(0, 0) && !Shows(0, 2));

  for (Vector2& corner : label->Letters()[1].corners) corner.y += 2;
  // The added blank shows nothing but makes the text differ, so the next drawing replaces the
  // moved letter.
  label->text = "■■■ ";
  EXPECT_TRUE(label->HasChanged());
  EXPECT_TRUE(!Shows(0, 2));
  EXPECT_FALSE(label->HasChanged());

  label->visibleCharacters = 2;
  EXPECT_TRUE(Shows(0, 0) && !Shows(width, 0));
}
