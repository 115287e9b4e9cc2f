#include "Player.h"

using CanvasAreaTest = Player;

static Rect Around(CanvasArea& area) {
  const auto corners = area.Corners();
  return {{corners[0].x, corners[0].y}, {corners[2].x, corners[2].y}};
}

TEST_F(CanvasAreaTest, AnchorsPinAndStretch) {
  const Ref<Object> panel = Put("panel", {100, 0}, {400, 200});
  const struct {
    Rect anchors;
    Vector2 pivot, position, size;
    Rect wanted;  // in pixels; the panel covers 540 to 940, 260 to 460
  } cases[] = {
      {{{0.5f, 0.5f}, {0.5f, 0.5f}}, {0.5f, 0.5f}, {0, 0}, {100, 50}, {{690, 335}, {790, 385}}},
      {{{1, 1}, {1, 1}}, {1, 1}, {-10, -20}, {100, 50}, {{830, 390}, {930, 440}}},
      {{{0, 0}, {1, 1}}, {0.5f, 0.5f}, {0, 0}, {-20, 0}, {{550, 260}, {930, 460}}},
      {{{0, 0}, {1, 0}}, {0, 0}, {0, 10}, {0, 30}, {{540, 270}, {940, 300}}},
  };
  for (const auto& [anchors, pivot, position, size, wanted] : cases) {
    const Ref<CanvasArea> area = world.Make("part", panel)->Add<CanvasArea>();
    area->SetPivot(pivot);
    area->SetAnchors(anchors);
    area->SetSize(size);
    area->SetPosition(position);
    EXPECT_EQ(Around(*area), wanted);
    EXPECT_EQ(area->Position(), position);
    panel->Get<CanvasArea>()->SetSize({800, 600});
    EXPECT_EQ(area->Position(), position);
    panel->Get<CanvasArea>()->SetSize({400, 200});
    EXPECT_EQ(Around(*area), wanted);
  }
}

TEST_F(CanvasAreaTest, AnObjectMayBeMovedUnderAnother) {
  const Ref<Object> panel = Put("panel", {0, 0}, {400, 200});
  const Ref<CanvasArea> area = Put("part", {0, 0}, {-100, -100}, panel)->Get<CanvasArea>();
  area->SetAnchors({{0, 0}, {1, 1}});
  const Rect before = Around(*area);

  const Ref<Object> pivot = world.Make("pivot", panel);
  pivot->SetLocalPosition({50, 50, 0});
  area->object->AttachTo(pivot);
  Frame();
  EXPECT_EQ(Around(*area), before);
  pivot->SetLocalPosition({60, 50, 0});
  area->object->AttachTo(panel);
  Frame();
  EXPECT_EQ(Around(*area).low, before.low + (Vector2{10, 0}));
  EXPECT_EQ(area->Position(), (Vector2{10, 0}));
  EXPECT_EQ(area->Size(), (Vector2{300, 100}));
}

TEST_F(CanvasAreaTest, ACanvasFillsWhatItsCameraSees) {
  const Ref<Camera> camera = world.Make("Camera")->Add<Camera>();
  camera->object->SetPosition({0, 100, 0});
  camera->object->SetRotation(Quaternion::About({0, 1, 0}, 90));  // looks along x
  camera->isOrthographic = true;
  camera->size = 5.76f;
  const Ref<Canvas> before = canvas->Get<Canvas>();
  before->isOnScreen = false;
  before->camera = camera;
  before->distance = 7;
  const Ref<Object> corner = PutImage("corner", {-600, -320}, {80, 80});
  Frame();
  EXPECT_NEAR(corner->Position().x, 7, 1e-4f);
  EXPECT_NEAR(corner->Position().y, 100 - 5.76f * 320 / 360, 1e-4f);
  const Vector3 shown = camera->WorldToScreen(corner->Position());
  EXPECT_NEAR(shown.x, 40, 0.01f);
  EXPECT_NEAR(shown.y, 40, 0.01f);
  EXPECT_EQ(pointer.HitsAt({70, 10}).size(), 1u);
  EXPECT_EQ(pointer.HitsAt({90, 10}).size(), 0u);
}
