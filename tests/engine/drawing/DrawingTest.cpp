#include "engine/drawing/Drawing.h"

#include "engine/drawing/Studio.h"
#include "engine/drawing/effects/GroundSpot.h"
#include "engine/drawing/meshes/MeshRenderer.h"
#include "engine/drawing/meshes/Shapes.h"
#include "engine/physics/Physics.h"

class DrawingTest : public Studio {
 protected:
  Ref<MeshRenderer> Box(Vector3 half, Vector3 at, Color color) {
    const Ref<MeshRenderer> box = world.Make("Box")->Add<MeshRenderer>();
    box->mesh = std::make_shared<Mesh>(Shapes::RoundBox(half, 0));
    box->Own().color = color;
    box->Own().isLit = false;
    box->object->SetPosition(at);
    return box;
  }
};

TEST_F(DrawingTest, PortraitsShowOneThingAloneOnSeeThroughGround) {
  const Ref<MeshRenderer> box = Box({1, 2, 0.2f}, {300, 5, 0}, {1, 0, 0, 1});
  Box({9, 9, 0.1f}, {300, 5, -2}, {0, 1, 0, 1});  // in front of it
  const Picture portrait = world.Get<Drawing>().Portray(*box->object, 64, 64);
  EXPECT_EQ(portrait.At(32, 32), (Pixel{255, 0, 0, 255}));
  EXPECT_EQ(portrait.At(32, 60).r, 255);
  EXPECT_EQ(portrait.At(5, 32).a, 0);
  const Picture fromTheSide = world.Get<Drawing>().Portray(*box->object, 64, 64, {1, 0, 0});
  EXPECT_EQ(fromTheSide.At(32, 32).r, 255);
  EXPECT_EQ(fromTheSide.At(24, 32).a, 0);
}

TEST_F(DrawingTest, BlursWhatIsOutOfFocus) {
  camera->isOrthographic = false;
  camera->fieldOfView = 33.4f;  // 6 metres high at a distance of 10
  Box({2, 2, 0.1f}, {-4, 0, 0}, {1, 1, 1, 1});
  const auto Sharpness = [&](float depth) {  // of its right edge
    camera->object->SetPosition({0, 0, -depth});
    return int(ColorAt({-2.2f, 0, 0}).r) - int(ColorAt({-1.8f, 0, 0}).r);
  };
  EXPECT_EQ(Sharpness(10), 255);
  camera->aperture = 1;
  camera->focus = 10;
  EXPECT_GT(Sharpness(10), 220);
  camera->focus = 2;
  EXPECT_LT(Sharpness(10), 160);
  camera->focus = 0;  // all of it: the background of a window
  EXPECT_LT(Sharpness(10), 160);
  Paint([](Flat& flat) { flat.Panel({{0, 0}, {40, 60}}, {.color = {0, 1, 0, 1}}); })->isOnScreen = true;
  world.Tick(0.02f);
  const Picture screen = world.Get<Drawing>().ScreenPicture();
  EXPECT_EQ(screen.At(39, 30), (Pixel{0, 255, 0, 255}));  // what lies on the screen stays sharp
  EXPECT_EQ(screen.At(40, 30).g, screen.At(40, 30).r);
}

TEST_F(DrawingTest, FiltersKnowDepthsAndNormals) {
  const Ref<MeshRenderer> box = Box({1, 1, 1}, {0, 0, 1}, {0.5f, 0, 0, 1});
  camera->filter = std::make_shared<Material>();
  camera->filter->shader = "tests/Surfaces";
  camera->filter->Set("wanted", Color{20, 0, 0, 0});
  for (const bool isOrthographic : {true, false}) {
    camera->isOrthographic = isOrthographic;
    EXPECT_THAT(ColorAt({}), Like(Pixel{128, 255, 128, 255}));  // 10 metres away
  }
  box->object->SetRotation(Quaternion::FromAngles({0, 30, 0}));
  EXPECT_NEAR(ColorAt({-0.4f, 0, 0}).g, 255 * 0.866f, 2);
}

TEST_F(DrawingTest, LargeWindowsAreStretchedWhenQualityIsLow) {
  Paint([](Flat& flat) { flat.Panel({{-4, -3}, {0, 0}}, {.color = {1, 0, 0, 1}}); });
  Paint([](Flat& flat) { flat.Panel({{800, 600}, {1600, 1200}}, {.color = {0, 1, 0, 1}}); })->isOnScreen = true;
  TestWindow().SetSize(1600, 1200);
  for (const Quality quality : {Quality::Low, Quality::High}) {
    world.Get<Drawing>().quality = quality;
    world.Tick(0.02f);
    const Picture screen = world.Get<Drawing>().ScreenPicture();
    ASSERT_EQ(screen.width, 1600);
    EXPECT_EQ(screen.At(790, 590), (Pixel{255, 0, 0, 255}));
    EXPECT_EQ(screen.At(810, 610), (Pixel{0, 255, 0, 255}));
    EXPECT_EQ(screen.At(810, 590), (Pixel{0, 0, 0, 255}));
  }
  TestWindow().SetSize(80, 60);
}

TEST_F(DrawingTest, SpotsLieOnTheGroundBelowThings) {
  camera->object->SetWorldPose({{0, 10, 0}, Quaternion::FromAngles({90, 0, 0}), {1, 1, 1}});  // from above
  camera->background = {1, 1, 1, 1};
  const Ref<Object> thing = world.Make("Thing");
  thing->Add<GroundSpot>()->radius = 1;
  thing->Add<BallCollider>();
  EXPECT_EQ(ColorAt({}).g, 255);  // nothing to lie on
  world.Make("Floor")->Add<BoxCollider>()->SetShape({{0, -1, 0}, {5, 0.4f, 5}});
  const int near = ColorAt({}).g;
  EXPECT_LT(near, 220);
  EXPECT_EQ(ColorAt({2, 0, 0}).g, 255);
  thing->SetPosition({0, 0.6f, 0});
  EXPECT_GT(ColorAt({}).g, near + 10);
  world.Find("Floor")->Add<Body>();
  EXPECT_EQ(ColorAt({}).g, 255);
}
