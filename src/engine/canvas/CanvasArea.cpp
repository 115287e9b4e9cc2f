/*
 * Works out an object's rectangle from its parent's area: anchors claim a share of that room,
 * `size` adds to it, and the pivot says where in the rectangle the object's origin lies. The
 * result is kept and worked out again when a setter changes something or a getter finds another
 * parent. Fit hands a changed area on to the graphics and child areas.
 */
#include "engine/canvas/CanvasArea.h"

#include "engine/drawing/flat/Graphic.h"
#include "engine/scene/Scene.h"

COMPONENT(CanvasArea)

Vector2 CanvasArea::Anchor() const {
  return room.low + room.Size() * (anchors.low + anchors.Size() * pivot);
}

void CanvasArea::Fit() {
  const Ref<Object> parent = object->Parent();
  const Ref<CanvasArea> above = parent ? parent->Get<CanvasArea>() : nullptr;
  // What hangs on a plain object for a while, to be moved by it, stays as large as it was.
  if (above) room = above->Area();
  // In a room 800 wide, anchors from 0.25 to 0.75 and a size of 20 make 420.
  const Vector2 newAnchor = Anchor(), full = room.Size() * anchors.Size() + size;
  const Vector3 place = object->LocalPose().position;
  Vector2 moved;
  // A waiting position is measured from the new anchor. Otherwise the object moves only as far as
  // its anchor did, which keeps shifts made elsewhere; under a new parent it stays put.
  if (position) moved = newAnchor + *position - Vector2{place.x, place.y};
  else if (isFitted && parent == fittedIn) moved = newAnchor - anchor;
  if (!(moved == Vector2{})) object->SetLocalPosition(place + Vector3{moved.x, moved.y, 0});
  position.reset();
  anchor = newAnchor;
  if (above || !isFitted) fittedIn = parent;

  // With a width of 200 and a pivot of 0.25, it reaches from -50 to 150.
  const Rect newArea{full * pivot * -1, full * (Vector2{1, 1} - pivot)};
  // The same area means the same room for the children, so the descent ends here.
  if (isFitted && newArea == area) return;
  isFitted = true;
  area = newArea;
  for (const Ref<Graphic>& graphic : object->GetAll<Graphic>()) graphic->Fit(area);
  for (const Ref<Object>& child : object->Children())
    if (const Ref<CanvasArea> below = child->Get<CanvasArea>()) below->Fit();
}

Rect CanvasArea::Area() {
  if (!isFitted || object->Parent() != fittedIn) Fit();
  return area;
}

Vector2 CanvasArea::Position() {
  if (!isFitted || object->Parent() != fittedIn) Fit();
  const Vector3 place = object->LocalPose().position;
  return Vector2{place.x, place.y} - anchor;
}

void CanvasArea::SetPosition(Vector2 newPosition) {
  // `anchor` must belong to the present parent before it is added to.
  if (!isFitted || object->Parent() != fittedIn) Fit();
  const Vector2 place = anchor + newPosition;
  object->SetLocalPosition({place.x, place.y, object->LocalPose().position.z});
}

void CanvasArea::SetSize(Vector2 newSize) {
  if (size == newSize) return;
  size = newSize;
  Fit();
}

void CanvasArea::SetAnchors(const Rect& newAnchors) {
  if (anchors == newAnchors) return;
  // Read while the old anchors still hold; Fit then applies the same distance from the new anchor.
  position = Position();
  anchors = newAnchors;
  Fit();
}

void CanvasArea::SetPivot(Vector2 newPivot) {
  if (pivot == newPivot) return;
  pivot = newPivot;
  fittedIn = nullptr;  // the object keeps its place
  Fit();
}

std::array<Vector3, 4> CanvasArea::Corners() {
  const auto [low, high] = Area();
  // Read after Area, which may move the object.
  const Pose& pose = object->WorldPose();
  const auto At = [&](float x, float y) { return pose.Outward(Vector3{x, y, 0}); };
  return {At(low.x, low.y), At(low.x, high.y), At(high.x, high.y), At(high.x, low.y)};
}
