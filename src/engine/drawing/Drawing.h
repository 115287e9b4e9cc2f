#pragma once
#include <functional>

#include "engine/drawing/Camera.h"
#include "engine/drawing/Light.h"
#include "engine/drawing/Quality.h"
#include "engine/drawing/Renderer.h"
#include "engine/scene/Service.h"

class Painter;

/// Draws the world once a frame: first the cameras that draw into textures, then those that draw into the window, by
/// priority, then what is laid out on the screen. Without a window it does nothing, and everything else still works.
class Drawing : public Service {
 public:
  explicit Drawing(World& world);
  ~Drawing() override;

  static constexpr int order = 1000;

  /// The first active one that says so; none when there is no such camera.
  Ref<Camera> MainCamera() const;

  /// Those that draw into the window, the topmost first.
  std::vector<Ref<Camera>> WindowCameras() const;

  /// The window's size in pixels; 1280 by 720 without a window.
  Vector2 ScreenSize() const;
  /// How things on the screen are seen: one metre is one pixel.
  View ScreenView() const;

  /// What the cameras last drew into the window.
  Picture ScreenPicture() const;

  /// An object and what hangs below it, alone on see-through ground, as large as the picture allows; seen along
  /// `direction`. With a `closeUp` the picture shows a square of it instead. Empty without a window, like all pictures.
  struct CloseUp {
    Vector3 centre;
    float reach;  // half its height, in metres
  };
  Picture Portray(const Object& subject, int width, int height, Vector3 direction = {0, 0, 1},
                  std::optional<CloseUp> closeUp = {});

  Light light;

  /// High at first; Low when the window is only in memory, where every pixel costs processor time.
  Quality quality = Quality::High;

  /// Runs that need speed and no pictures switch it off. Portraits can still be taken.
  bool isOn = true;

  /// Told each frame when the picture is in the window and about to be shown, with OpenGL at hand: developer panels.
  std::vector<std::function<void()>> beforeShowing;

  void Draw() override;

 private:
  /// All that the game notices of drawing, without the painting.
  void LookOnly();
  void Show(Camera& camera, const View& view);
  void ShowOutlines(const View& view, int layersSeen);
  std::vector<Renderer*> Shown(int layersSeen, bool isOnScreen);

  World& world;
  std::unique_ptr<Painter> painter;
};
