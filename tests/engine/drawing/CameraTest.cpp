#include "engine/cameras/VirtualCamera.h"
#include "engine/drawing/Studio.h"

using CameraTest = Studio;

TEST_F(CameraTest, PointsGoToTheScreenAndBack) {
  const Vector3 farAway{8850, 8850, 9850};
  for (const bool isOrthographic : {true, false})
    for (const Vector3 place : {Vector3{}, farAway}) {
      camera->isOrthographic = isOrthographic;
      camera->object->SetWorldPose({place, Quaternion::FromAngles({20, 130, 0})});
      const Vector3 point = place + camera->object->Rotation() * Vector3{1, -0.5f, 7};
      const Vector3 screen = camera->WorldToScreen(point);
      EXPECT_NEAR(screen.z, 7, 1e-3f);
      EXPECT_GT(screen.x, 40);  // right of the middle
      EXPECT_LT(screen.y, 30);  // and below it
      EXPECT_LT((camera->ScreenToWorld(screen) - point).Length(), 2e-3f);
      EXPECT_LT((camera->ViewportToWorld(camera->WorldToViewport(point)) - point).Length(), 2e-3f);

      const Camera::Ray ray = camera->RayThrough({screen.x, screen.y});
      const Vector3 away = point - ray.from;
      EXPECT_LT((away - ray.direction * Dot(away, ray.direction)).Length(), 2e-3f);
    }
}

TEST_F(CameraTest, ShowsWhatItComputes) {
  camera->isOrthographic = false;
  camera->fieldOfView = 40;
  const Quaternion turned = Quaternion::FromAngles({10, 200, 30});
  for (const Vector3 place : {Vector3{}, Vector3{-10000, 0, 10030}}) {
    camera->object->SetWorldPose({place, turned});
    const Vector3 point = place + turned * Vector3{0.5f, 1, 5};
    const Ref<Painting> spot = Paint(
        [&](Flat& flat) {
          flat.LayOn({point, flat.view.right, flat.view.up});
          flat.Panel({{-0.1f, -0.1f}, {0.1f, 0.1f}}, {});
        },
        point);
    EXPECT_EQ(ColorAt(point), (Pixel{255, 255, 255, 255}));
    EXPECT_EQ(ColorAt(point + turned * Vector3{0.2f, 0, 0}), (Pixel{0, 0, 0, 255}));
    spot->object->Remove();
  }
}

TEST_F(CameraTest, ViewportsPrioritiesLayersAndClears) {
  const auto Everywhere = [](Color color) {
    return [color](Flat& flat) { flat.Panel({{-50, -50}, {50, 50}}, {.color = color}); };
  };
  Paint(Everywhere({1, 0, 0, 1}));
  Paint(Everywhere({0, 1, 0, 1}))->object->layer = 5;
  camera->layers = ~(1 << 5);
  const Ref<Camera> second = world.Make("Second")->Add<Camera>();
  second->object->SetPosition({0, 0, -10});
  second->layers = 1 << 5;
  second->priority = 1;
  second->viewport = {{0.5f, 0}, {1, 0.5f}};
  second->clear = Camera::Clear::Depth;
  EXPECT_EQ(ColorAt({-2, -2, 0}), (Pixel{255, 0, 0, 255}));
  EXPECT_EQ(ColorAt({2, -2, 0}), (Pixel{0, 255, 0, 255}));
  EXPECT_EQ(ColorAt({2, 2, 0}), (Pixel{255, 0, 0, 255}));
  second->priority = -1;  // now the first one covers it
  EXPECT_EQ(ColorAt({2, -2, 0}), (Pixel{255, 0, 0, 255}));
}

TEST_F(CameraTest, DrawsIntoTexturesThatOthersShow) {
  const Ref<Camera> inner = world.Make("Inner")->Add<Camera>();
  inner->object->SetPosition({100, 0, -5});
  inner->target = Texture::Load("live/Inner");
  inner->clear = Camera::Clear::Color;
  inner->background = {0, 0, 0, 0};
  inner->isOrthographic = true;
  inner->size = 1;
  Paint([](Flat& flat) { flat.Panel({{-1, 0}, {0, 1}}, {.color = {1, 0, 0, 0.5f}}); }, {100, 0, 0});
  Paint([](Flat& flat) { flat.Panel({{-2, -2}, {2, 2}}, {.texture = Texture::Load("live/Inner").get()}); });
  EXPECT_THAT(ColorAt({-1, 1, 0}), testing::Field(&Pixel::r, testing::AllOf(testing::Ge(126), testing::Le(130))));
  EXPECT_EQ(ColorAt({1, -1, 0}).r, 0);
  const Picture picture = inner->target->ReadBack();
  EXPECT_EQ(picture.At(10, picture.height - 10).r, 255);  // no longer multiplied
  EXPECT_EQ(picture.At(10, 10).a, 0);
}

TEST_F(CameraTest, GoesToTheVirtualCameraThatMattersMost) {
  camera->object->Add<CameraDirector>()->blend = 0.2f;
  const auto Add = [&](Vector3 place, int priority) {
    const Ref<VirtualCamera> one = world.Make("Place")->Add<VirtualCamera>();
    one->object->SetPosition(place);
    one->priority = priority;
    return one;
  };
  const auto Place = [&](int frames) {
    for (; frames > 0; --frames) world.Tick(0.02f);
    return camera->object->Position();
  };
  Add({5, 0, 0}, 1);
  EXPECT_EQ(Place(1), (Vector3{5, 0, 0}));
  const Ref<VirtualCamera> better = Add({9, 0, 0}, 2);
  EXPECT_NEAR(Place(5).x, 7, 0.01f);  // half the way after half the time
  EXPECT_EQ(Place(6), (Vector3{9, 0, 0}));
  better->Disable();
  world.clock.scale = 0;
  EXPECT_EQ(Place(20), (Vector3{9, 0, 0}));
  camera->object->Get<CameraDirector>()->ignoresTimeScale = true;
  EXPECT_EQ(Place(20), (Vector3{5, 0, 0}));
}
