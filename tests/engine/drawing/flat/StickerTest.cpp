/*
 * Makes a sticker from a photo with one red square and checks its size, white rim and shadow.
 */
#include "engine/drawing/flat/Sticker.h"

#include <gmock/gmock.h>

TEST(Sticker, HasARimAllRoundAndAShadowBelow) {
  Picture photo(400, 400);
  for (int y = 160; y < 240; ++y)
    for (int x = 160; x < 240; ++x) photo.At(x, y) = {200, 40, 40, 255};
  const Picture icon = MakeSticker(photo);
  ASSERT_EQ(icon.width, 100);
  EXPECT_EQ(icon.At(50, 50), (Pixel{200, 40, 40, 255}));
  // The icon is a quarter as large, so the square spans 40 to 60 and these points lie just outside
  // it.
  for (const Pixel rim : {icon.At(38, 50), icon.At(61, 50), icon.At(50, 61), icon.At(50, 38)}) {
    EXPECT_GT(rim.r + rim.g + rim.b, 720);
    EXPECT_EQ(rim.a, 255);
  }
  // Rows count upwards, so 35 is below.
  const Pixel above = icon.At(50, 64), below = icon.At(50, 35);
  EXPECT_LT(above.a, 20);
  EXPECT_GT(below.a, 40);
  EXPECT_LT(below.r, 120);
  EXPECT_EQ(icon.At(5, 5).a, 0);
}
