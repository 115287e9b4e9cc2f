#include "engine/canvas/Canvas.h"

#include "engine/canvas/CanvasArea.h"
#include "engine/canvas/Image.h"
#include "engine/drawing/Studio.h"
#include "engine/text/TextLabel.h"

/// A canvas in front of the camera, with a unit a pixel: 80 wide and 60 high.
class CanvasTest : public Studio {
 protected:
  CanvasTest() {
    canvas = world.Make("Screen")->Add<Canvas>();
    canvas->isScaled = false;
  }
  Ref<Image> Put(Vector2 at, Vector2 size, Color color, Ref<Object> parent = nullptr) {
    const Ref<Object> object = world.Make("Image", parent ? parent : Ref<Object>(canvas->object));
    object->Add<CanvasArea>()->SetSize(size);
    object->Get<CanvasArea>()->SetPosition(at);
    const Ref<Image> image = object->Add<Image>();
    image->color = color;
    return image;
  }
  /// Measured from the middle of the window.
  Pixel At(float x, float y) {
    world.Tick(0.02f);
    return world.Get<Drawing>().ScreenPicture().At(int(40 + x), int(30 + y));
  }

  Ref<Canvas> canvas;
};

TEST_F(CanvasTest, DrawsInTheOrderOfTheTreeFadesAndClips) {
  const Ref<Image> panel = Put({0, 0}, {40, 40}, {1, 0, 0, 1});
  const Ref<Image> child = Put({20, 0}, {20, 20}, {0, 1, 0, 1}, panel->object);
  const Ref<Image> later = Put({0, 15}, {10, 10}, {0, 0, 1, 1});
  EXPECT_EQ(At(-10, 0), red);
  EXPECT_EQ(At(15, 0), green);
  EXPECT_EQ(At(25, 0), green);
  EXPECT_EQ(At(0, 15), blue);
  later->object->MoveTo(0);
  EXPECT_EQ(At(0, 15), red);

  const Ref<CanvasGroup> group = panel->object->Add<CanvasGroup>();
  group->clips = true;
  EXPECT_EQ(At(15, 0), green);
  EXPECT_EQ(At(25, 0), black);
  group->opacity = 0.5f;
  EXPECT_THAT(At(-10, 0), Like(Pixel{128, 0, 0, 255}));
  EXPECT_THAT(At(15, 0), Like(Pixel{64, 128, 0, 255}));

  // What leaves the canvas stands in the world again, where this is too large to miss and seen by the camera.
  child->object->AttachTo(nullptr);
  child->object->SetWorldPose({});
  panel->object->Remove();
  later->object->Remove();
  EXPECT_EQ(At(-30, 20), green);
}

TEST_F(CanvasTest, ImagesFillStretchAndKeepTheirEdges) {
  const Ref<Image> bar = Put({-20, 20}, {40, 10}, {1, 0, 0, 1});
  bar->amount = 0.5f;
  EXPECT_EQ(At(-35, 20), red);
  EXPECT_EQ(At(-15, 20), black);

  const Ref<Image> clock = Put({20, 10}, {20, 20}, {1, 0, 0, 1});
  clock->fill = Image::Fill::Clockwise;
  clock->amount = 0.3f;  // up to 108 degrees from the top
  EXPECT_EQ(At(22, 18), red);
  EXPECT_EQ(At(28, 12), red);
  EXPECT_EQ(At(28, 9), red);
  EXPECT_EQ(At(22, 2), black);
  EXPECT_EQ(At(18, 18), black);

  Picture frame(6, 6, {0, 255, 0, 255});  // a green sheet with a red edge of two pixels
  for (int i = 0; i < 36; ++i)
    if (std::min({i % 6, i / 6, 5 - i % 6, 5 - i / 6}) < 2) frame.pixels[i] = {255, 0, 0, 255};
  const Ref<Image> sheet = Put({0, -15}, {60, 20}, {1, 1, 1, 1});
  sheet->texture = std::make_shared<Texture>(frame, Texture::Filter::Points);
  sheet->edges = {2, 2, 2, 2};
  EXPECT_EQ(At(-29, -15), red);
  EXPECT_EQ(At(-27, -15), green);
  EXPECT_EQ(At(0, -24), red);
  EXPECT_EQ(At(0, -22), green);
}

TEST_F(CanvasTest, TextsFollowTheirArea) {
  const Ref<Object> object = world.Make("Text", canvas->object);
  const Ref<CanvasArea> area = object->Add<CanvasArea>();
  const Ref<TextLabel> label = object->Add<TextLabel>();
  label->text = "one two";
  label->size = 10;
  area->SetSize({60, 20});
  EXPECT_EQ(label->Lines().size(), 1u);
  area->SetSize({30, 20});
  EXPECT_EQ(label->Lines().size(), 2u);
  EXPECT_GT(label->TextArea().Size().y, 20);
  label->shrinks = true;
  EXPECT_LE(label->TextArea().Size().y, 20);
  label->text = "seventy";
  EXPECT_EQ(label->Lines().size(), 1u);
}
