#pragma once
#include "engine/scene/Component.h"

/// The rectangle that an object fills on a canvas. It hangs on the area of its parent by two anchors, given in shares
/// of that: the same point twice pins it there, two different ones stretch it between them.
///
///   { "anchors": [[1, 1], [1, 1]], "pivot": [1, 1], "position": [-20, -20], "size": [200, 80] }   // the upper right
///   corner { "anchors": [[0, 0], [1, 0]], "pivot": [0.5, 0], "size": [-40, 80] }   // all along the lower edge but for
///   40
///
/// When the parent's area changes, this one follows at once. Moving the object itself is fine: the area goes with it.
class CanvasArea : public Component {
 public:
  /// Where its pivot is as seen from the parent's anchor.
  Vector2 Position();
  void SetPosition(Vector2 position);

  /// What was given as its size: along a stretched side, how much longer it is than the way between the anchors.
  Vector2 GivenSize() const { return size; }
  void SetSize(Vector2 newSize);

  /// Keeps its position, as given.
  void SetAnchors(const Rect& newAnchors);
  /// The point of the area, in shares, that is at the object's place. The area moves, the object stays.
  void SetPivot(Vector2 newPivot);

  /// The rectangle as seen from its object.
  Rect Area();
  Vector2 Size() { return Area().Size(); }
  /// In the world, which is in pixels for a canvas on the screen: lower left, upper left, upper right, lower right.
  std::array<Vector3, 4> Corners();

  void Created() override { Fit(); }

 private:
  friend class Canvas;
  /// Follows the parent's area. After a change, the pictures and texts on the object and everything below follow too.
  void Fit();
  Vector2 Anchor() const;

  Rect anchors{{0.5f, 0.5f}, {0.5f, 0.5f}};
  Vector2 pivot{0.5f, 0.5f};
  std::optional<Vector2> position{Vector2()};  // until it is first fitted; from then on the object itself tells
  Vector2 size{100, 100};
  FIELDS(anchors, pivot, position, size)

  Rect area;             // as last fitted
  Rect room;             // the parent's at that time
  Vector2 anchor;        // as seen from the parent's object
  Ref<Object> fittedIn;  // the parent
  bool isFitted = false;
};
