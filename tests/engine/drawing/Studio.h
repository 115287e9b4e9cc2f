#pragma once
#include <gmock/gmock.h>

#include "TestData.h"
#include "engine/drawing/Drawing.h"
#include "engine/input/Window.h"
#include "engine/resources/Resources.h"
#include "engine/scene/Scene.h"

inline constexpr Pixel red{255, 0, 0, 255}, green{0, 255, 0, 255}, blue{0, 0, 255, 255};
inline constexpr Pixel white{255, 255, 255, 255}, black{0, 0, 0, 255};

/// Looks as the test says.
struct Painting : Renderer {
  std::function<void(Flat&)> look;
  void Draw(Flat& flat) override { look(flat); }
};

/// A small window in memory and a world in front of a camera: it stands at (0, 0, -10), looks along z, and sees 8
/// metres by 6, ten pixels each.
class Studio : public testing::Test {
 protected:
  static Window& TestWindow() {
    static Window window({.width = 80, .height = 60, .isInMemory = true});
    return window;
  }

  Studio() {
    TestWindow();
    if (Resources::roots.front() != testData) Resources::roots.insert(Resources::roots.begin(), testData);
    camera = world.Make("Camera")->Add<Camera>();
    camera->object->SetPosition({0, 0, -10});
    camera->isOrthographic = camera->isMain = true;
    camera->size = 3;
    camera->clear = Camera::Clear::Color;
    camera->background = {0, 0, 0, 1};
  }

  Ref<Painting> Paint(std::function<void(Flat&)> look, Vector3 at = {}) {
    Ref<Painting> painting = world.Make("Painting")->Add<Painting>();
    painting->look = std::move(look);
    painting->object->SetPosition(at);
    return painting;
  }

  /// The colour that the camera shows at a point of the world, as it is now.
  Pixel ColorAt(Vector3 point) {
    world.Tick(0.02f);
    const Vector3 screen = camera->WorldToScreen(point);
    return world.Get<Drawing>().ScreenPicture().At(int(screen.x), int(screen.y));
  }

  World world;
  Ref<Camera> camera;
};

inline void PrintTo(Pixel pixel, std::ostream* out) {
  *out << "(" << int(pixel.r) << " " << int(pixel.g) << " " << int(pixel.b) << " " << int(pixel.a) << ")";
}

/// The same colour but for rounding.
MATCHER_P(Like, wanted, testing::PrintToString(wanted)) {
  const auto IsNear = [](int a, int b) { return std::abs(a - b) <= 2; };
  return IsNear(arg.r, wanted.r) && IsNear(arg.g, wanted.g) && IsNear(arg.b, wanted.b) && IsNear(arg.a, wanted.a);
}
