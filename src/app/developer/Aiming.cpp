/*
 * Finds the place in the window where a player would point to touch an object, and what lies in
 * front of it there. AimAt gathers candidate points of the object, PlaceOf brings each into the
 * window through a camera that shows it, and CoverAt walks through the pointer's hits at that
 * place. The first uncovered point wins, and a covered one is kept only as a fallback. Places come
 * out as shares of the window, so they do not depend on its size.
 */
#include "app/developer/Aiming.h"

#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasArea.h"
#include "engine/canvas/Pointer.h"
#include "engine/drawing/Drawing.h"
#include "engine/drawing/meshes/MeshRenderer.h"
#include "engine/flatphysics/FlatCollider.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "home/pipes/PipePiece.h"
#include "home/rooms/WallBase.h"
#include "player/placement/PlaceableObject.h"

static std::optional<Vector2> ShareOfWindow(World& world, Vector3 pixel) {
  const Vector2 size = world.Get<Drawing>().ScreenSize();
  // A negative z lies behind the camera, where x and y alone could still fall within the window.
  // In a window of 1280 by 720, pixel 320, 180 becomes 0.25, 0.25.
  if (pixel.z < 0 || !Rect{{}, size}.Contains({pixel.x, pixel.y})) return std::nullopt;
  return Vector2{pixel.x / size.x, pixel.y / size.y};
}

std::optional<Vector2> PlaceInView(World& world, Vector3 point) {
  const Ref<Camera> camera = world.Get<Drawing>().MainCamera();
  return camera ? ShareOfWindow(world, camera->WorldToScreen(point)) : std::nullopt;
}

/// Of a point that belongs to an object, through whichever camera shows that.
static std::optional<Vector2> PlaceOf(const Object& object, Vector3 point) {
  const Ref<Canvas> canvas = object.GetAbove<Canvas>();
  const Ref<Renderer> look = canvas ? canvas : object.Get<Renderer>();
  // What is drawn straight onto the screen has its points in pixels already, so no camera converts
  // them.
  if (look && look->isOnScreen) return ShareOfWindow(object.world, point);
  for (const Ref<Camera>& camera : object.world.Get<Drawing>().WindowCameras()) {
    // A canvas with a camera of its own shows through that one alone. Otherwise the camera's mask
    // needs the bit of the object's layer: layer 5 needs the bit worth 32.
    if (canvas && canvas->camera ? canvas->camera != camera : !(camera->layers >> object.layer & 1)) continue;
    const Vector3 pixel = camera->WorldToScreen(point);
    if (pixel.z > camera->far) continue;  // the insides of dens lie far behind the rooms
    if (const std::optional<Vector2> share = ShareOfWindow(object.world, pixel)) return share;
  }
  return std::nullopt;
}

// True for the whole itself, too, and false for null.
static bool IsPartOf(Ref<Object> part, const Object& whole) {
  while (part && part.Get() != &whole) part = part->Parent();
  return bool(part);
}

/// Of a wall, a floor or a pipe. Not what the camera looks through: the hand reaches through it, too.
static bool IsSolidWall(const Object& part) {
  const auto pipe = part.GetAbove<PipePiece>();
  const auto looks = pipe ? pipe->object->GetBelow<MeshRenderer>(Include::All) : part.Get<MeshRenderer>();
  return (pipe || part.GetAbove<WallBase>()) && looks && looks->IsEnabled();
}

static bool IsFloor(const Object& part) {
  const auto wall = part.GetAbove<WallBase>();
  return wall && wall->wallDirection == WallDirection::DOWN;
}

static Ref<Object> CoverAt(const Object& object, Vector2 place, bool isOnCanvas) {
  // On a canvas the nearest parent that takes presses stands for the object, so hits on other
  // parts of the same button do not count as cover. This ends as null when no parent takes
  // presses.
  Ref<Object> button = const_cast<Object*>(&object);
  while (isOnCanvas && button && !button->Uses(Component::PointerUse::Press)) button = button->Parent();
  const Object& meant = button ? *button : object;
  static constexpr float depthOfSunkThings = 3;  // as seen at a flat angle
  const PointerHit* floor = nullptr;
  const std::vector<PointerHit> hits =
      object.world.Get<Pointer>().HitsOfPointer(place * object.world.Get<Drawing>().ScreenSize());
  for (const PointerHit& hit : hits) {
    // The object is reached. A floor passed on the way covers it only if it is more than 3 nearer:
    // with the floor at 10, a thing at 12 is free and one at 14 is covered.
    if (IsPartOf(hit.object, meant))
      return floor && hit.distance - floor->distance > depthOfSunkThings ? floor->object : nullptr;
    // Something that takes no presses is not covered by its neighbours on the same canvas; other
    // canvases do cover it.
    if (hit.canvas) return !button && hit.canvas == object.GetAbove<Canvas>() ? nullptr : hit.object;
    if (isOnCanvas) return nullptr;
    // A floor does not end the search, since a thing sunk a little into it can still be meant. The
    // first one is kept to measure from.
    if (IsSolidWall(*hit.object) && IsFloor(*hit.object)) {
      if (!floor) floor = &hit;
      continue;
    }
    if (IsSolidWall(*hit.object) || hit.object->Get<FlatCollider>() || hit.object->GetAbove<Body>() ||
        hit.object->GetAbove<PlaceableObject>())
      return hit.object;
  }
  return nullptr;
}

std::optional<Aim> AimAt(const Object& object) {
  std::vector<Box> pieces;
  for (const Ref<Collider>& collider : object.GetAllBelow<Collider>())
    if (!collider->IsTrigger()) pieces.push_back(collider->Bounds());
  // Largest first. The product of the half sizes is an eighth of the volume, which gives the same
  // order.
  std::ranges::stable_sort(pieces, std::greater(), [](const Box& box) { return box.half.x * box.half.y * box.half.z; });
  const Ref<CanvasArea> area = object.Get<CanvasArea>();
  // A widget is aimed at by the middle between two of its corners, whatever colliders it has.
  if (area) pieces = {{Mix(area->Corners()[0], area->Corners()[2], 0.5f), {}}};
  if (pieces.empty()) pieces = {{object.Position(), {}}};

  const bool isOnCanvas = bool(object.GetAbove<Canvas>());
  std::optional<Aim> covered;
  for (const Box& piece : pieces) {
    const std::optional<Vector2> place = PlaceOf(object, piece.centre);
    if (!place) continue;
    const Aim aim{*place, isOnCanvas, CoverAt(object, *place, isOnCanvas)};
    if (!aim.cover) return aim;
    // The first visible piece, and so the largest one, is the answer when all that are visible are
    // covered.
    if (!covered) covered = aim;
  }
  return covered;
}
