/*
 * Runs a world without a window: loading, ticking, camera maths and bounds must give true results,
 * while pictures are read back empty instead of failing.
 */
#include <gtest/gtest.h>

#include "engine/drawing/Drawing.h"
#include "engine/drawing/meshes/MeshRenderer.h"
#include "engine/scene/Scene.h"

TEST(HeadlessTest, WithoutAWindowEverythingWorksButThePictures) {
  World world;
  const Ref<Camera> camera = world.Make("Camera")->Add<Camera>();
  camera->target = Texture::Target(64, 64);
  const Ref<MeshRenderer> ball = world.Make("Ball")->Add<MeshRenderer>();
  ball->object->SetPosition({0, 0, 5});
  ball->mesh = Mesh::Load("shapes/Ball");
  ball->Own().texture = std::make_shared<Texture>(Picture(4, 4));
  for (int i = 0; i < 3; ++i) world.Tick(0.02f);
  // Straight ahead of the camera means the middle of the view, with the distance of 5 m as the
  // third number.
  EXPECT_LT((camera->WorldToViewport({0, 0, 5}) - Vector3{0.5f, 0.5f, 5}).Length(), 1e-5f);
  EXPECT_NEAR(ball->Bounds()->half.x, 0.5f, 1e-5f);
  EXPECT_TRUE(world.Get<Drawing>().ScreenPicture().pixels.empty());
  EXPECT_TRUE(camera->target->ReadBack().pixels.empty());
}
