#pragma once
#include "engine/canvas/CanvasGroup.h"
#include "engine/canvas/PointerHit.h"
#include "engine/drawing/flat/Graphic.h"

/// Draws the pictures, texts and widgets below its object: later ones over earlier ones, children over their parents,
/// whatever their distance. Of two canvases, the one with the higher sorting order covers the other.
///
/// On the screen, the canvas fills the window, and positions in the world are pixels there. With a camera it fills what
/// that camera sees, at some distance, so that other things can stand before and behind it. Otherwise it stands in the
/// world, as large as its area says. A canvas below another one is a part of it with a sorting order of its own.
class Canvas : public Renderer {
 public:
  Canvas();
  ~Canvas() override;

  /// What always fits into the window: the canvas is as much longer one way as the window is, and everything on it
  /// grows with the window. Without, a unit is a pixel.
  Vector2 referenceSize{1920, 1080};
  bool isScaled = true;

  Ref<Camera> camera;  // makes it fill that camera's view; for a canvas that is not on the screen
  float distance = 10;
  FIELDS_AND(Renderer, referenceSize, isScaled, camera, distance)

  /// Fits it to the window or camera and takes in what is new on it. Happens by itself before events and drawing.
  void Update();

  /// Whether that camera is the one through which the pointer sees it; none stands for the screen itself.
  bool IsSeenBy(const Ref<Camera>& seeing) const;
  /// Where in the window a place on it is seen, in pixels.
  Vector2 PixelOf(Vector3 place) const;
  /// Adds all that lies on a line of sight, the foremost first. Things with a use for a press count as at least `reach`
  /// units in the world away from their middle to each side.
  void FindHits(const Camera::Ray& ray, Ref<Camera> seenBy, std::vector<PointerHit>& hits, float reach = 0);

  void Created() override;
  /// What lies on it is switched on only after it, and so is gathered once more.
  void Enabled() override { gatheredVersion = ~0u; }
  void Draw(Flat& flat) override;

 private:
  friend class Pointer;
  /// What fades and clips some of the graphics.
  struct Frame {
    Ref<CanvasGroup> group;
    int above = -1;  // the frame around this one; -1 for none
    // As they are now, all frames above included.
    float opacity = 1;
    bool isClipped = false;
    Rect clip;
    Pose pose;  // of the object from which the clip is measured
  };
  struct Entry {
    Ref<Graphic> graphic;
    int frame;
  };
  void FillView();
  void Gather(Object& from, int frame);
  void UpdateFrames();
  bool IsHidden(const Entry& entry) const;
  static Rect Seen(const Rect& rect, const Pose& from, const Pose& by);

  static inline std::vector<Canvas*> all;  // of all worlds, in the order of their making
  std::vector<Entry> entries;              // in the order in which they are drawn
  std::vector<Frame> frames;
  uint32_t gatheredVersion = ~0u;
};
