#pragma once
#include "engine/scene/Component.h"

/// A flat area by which the pointer finds an object that is no part of a canvas, like the buttons of a screen that is
/// built of scene objects before a camera. Only its x and y count: how far away it is decides what lies in front.
class TouchArea : public Component {
 public:
  TouchArea();
  ~TouchArea() override;

  Vector2 centre;            // as seen from the object
  Vector2 half{0.5f, 0.5f};  // half its size
  bool isRound = false;      // an ellipse instead of a rectangle
  FIELDS(centre, half, isRound)

  /// Whether a point of the world lies in it, seen straight from the front.
  bool Contains(Vector2 point) const;

  /// The foremost active one at that point, on one of the layers given by their bits.
  static Ref<TouchArea> At(const World& world, Vector2 point, int layers = -1);

 private:
  friend class Pointer;
  bool Covers(Vector3 seen) const;  // a point as seen from the object

  static inline std::vector<TouchArea*> all;  // of all worlds
};
