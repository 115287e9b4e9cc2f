#pragma once
#include <memory>

#include "engine/drawing/View.h"
#include "engine/drawing/meshes/Material.h"
#include "engine/scene/LayerNames.h"
#include "engine/scene/Signal.h"

/// Shows the world on the screen or in a texture: from where its object is, along the object's forward axis.
class Camera : public Component {
 public:
  Camera();
  ~Camera() override;

  float fieldOfView = 60;  // of the height, in degrees
  bool isOrthographic = false;
  float size = 5;  // half the height that an orthographic camera sees, in metres
  float near = 0.3f, far = 500;

  /// The main camera is the one that the game means when it says "the camera".
  bool isMain = false;
  /// Higher ones draw later, over the lower ones.
  int priority = 0;
  /// One bit for each layer it shows.
  LayerSet layers;

  /// What it starts from: the sky, one colour, or what the cameras before have drawn, in front of which all of its own
  /// things appear (Depth) or among which they take their places (Nothing).
  enum class Clear { Sky, Color, Depth, Nothing };
  Clear clear = Clear::Sky;
  Color background{0.96f, 0.91f, 0.85f, 1};

  /// The part of the screen or texture that it fills, in shares of it.
  Rect viewport{{0, 0}, {1, 1}};
  /// Where it draws; the window when there is none. Template data gives targets a name, "live/Machine", by which
  /// materials and images show them.
  std::shared_ptr<Texture> target;

  bool showsShadows = true;

  /// How much is out of focus, 0 to 1, and the distance that stays sharp. With distance 0 nothing does.
  float aperture = 0;
  float focus = 0;

  /// Changes each picture when it is done: a material whose shader is a piece like this.
  ///
  ///   uniform vec4 tint;
  ///   vec4 Paint(vec2 place) { return texture(picture, place) * tint * min(Depth(place) / 20., 1.); }
  ///
  /// Depth answers metres, Normal which way the surface there looks: x right, y up, z away from the camera.
  std::shared_ptr<Material> filter;

  FIELDS(fieldOfView, isOrthographic, size, near, far, isMain, priority, layers, clear, background, viewport, target,
         showsShadows, aperture, focus, filter)

  /// Told right before it draws.
  Signal<> beforeDrawing;

  // --- From the world to the screen and back. Screen points are pixels from the lower left corner of the window or
  // target, viewport points are shares of its picture from 0 to 1; z is always the distance in front of the camera.

  Vector3 WorldToScreen(Vector3 point) const { return Look().ToScreen(point); }
  Vector3 ScreenToWorld(Vector3 point) const { return Look().FromScreen(point); }
  Vector3 WorldToViewport(Vector3 point) const { return ScreenToViewport(WorldToScreen(point)); }
  Vector3 ViewportToWorld(Vector3 point) const { return ScreenToWorld(ViewportToScreen(point)); }
  Vector3 ScreenToViewport(Vector3 point) const;
  Vector3 ViewportToScreen(Vector3 point) const;

  struct Ray {
    Vector3 from, direction;
  };
  /// The line of sight through a screen point, from the near plane on.
  Ray RayThrough(Vector2 point) const;

  /// How it sees now.
  View Look() const;

 private:
  friend class Drawing;
  static inline std::vector<Camera*> all;  // of all worlds
  void Created() override;
};
