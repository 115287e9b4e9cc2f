#include "core/space/NavmeshHelper.h"

#include "core/objects/ObjectUtil.h"
#include "core/registry/ObjectRegistration.h"
#include "core/space/RaycastUtil.h"
#include "dog/body/hub/LegController.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "dog/mind/decision/DogAI.h"
#include "engine/navigation/Navigation.h"
#include "home/construction/ConstructionManager.h"
#include "home/dens/DenInteriorManager.h"
#include "home/dens/DogDen.h"

COMPONENT(NavmeshHelper)

Navigation& NavmeshHelper::Ground() const {
  return object->world.Get<Navigation>();
}

// --- the ground

void NavmeshHelper::AfterFrame() {
  if (!rebuildRequested) return;
  if (currentTimer > 0) currentTimer -= FrameSeconds();
  if (currentTimer <= 0) RebuildImmediate();
}

void NavmeshHelper::RebuildImmediate() {
  static constexpr float rebuildIncrement = 5;
  currentTimer = rebuildIncrement;
  rebuildRequested = false;
  Ground().RebuildNow();
  // Something may stand in a mouth now.
  for (PipePortal& portal : pipes) UpdateLink(portal);
  for (DenPortal& portal : dens) UpdateLink(portal);
}

std::optional<Vector3> NavmeshHelper::IsPointOnNavmesh(Vector3 point) const {
  return Ground().NearestPoint(point, 0.5f);
}

bool NavmeshHelper::CanCastToPoint(Vector3 start, Vector3 end) const {
  return !RaycastUtil::NavmeshPipeCast(object->world, start, end - start, (end - start).Length());
}

std::optional<Vector3> NavmeshHelper::GetNearestPointOnNavmesh(Vector3 point, bool raycast) const {
  static constexpr float downCastDist = 50, navmeshDist = 3;
  static constexpr Vector3 lift{0, 0.1f, 0};  // the ground may lie a little below the floor that it stands for
  if (const auto onGround = IsPointOnNavmesh(point)) return onGround;
  const auto floor = RaycastUtil::NavmeshCast(object->world, point, {0, -1, 0}, downCastDist);
  const Vector3 below = floor ? floor->point : point;
  std::optional<Vector3> found = IsPointOnNavmesh(below);
  if (!found) found = Ground().NearestPoint(below, navmeshDist);
  if (found && raycast && !CanCastToPoint(*found + lift, point)) return std::nullopt;
  return found;
}

// --- paths

/// On the ground, or for a dog that stands on something, beside that. Where furniture bars the way there, it is the
/// floor below.
std::optional<Vector3> NavmeshHelper::StartOfPath(Vector3 chest) const {
  static constexpr float widest = 5;
  if (const auto start = GetNearestPointOnNavmesh(chest, true)) return start;
  const std::optional<Vector3> floor = ObjectUtil::GetStageHitpoint(object->world, chest);
  const auto beside = floor ? Ground().NearestPoint(*floor, widest) : std::nullopt;
  const bool isFree = beside && CanCastToPoint(chest, {beside->x, chest.y, beside->z});
  return isFree ? beside : floor;
}

static float LengthOf(const NavigationPath& path) {
  float length = 0;
  for (size_t i = 1; i < path.corners.size(); ++i) length += (path.corners[i] - path.corners[i - 1]).Length();
  return length;
}

std::vector<PathPosition> NavmeshHelper::GetPath(Ref<Object> dog, Vector3 dest, bool needsRoom,
                                                 bool mayLeadThroughFurniture) {
  if (rebuildRequested) RebuildImmediate();
  const auto legs = dog->Get<LegController>();
  if (!dest.IsFinite() || !legs || !legs->bodyFront) return {};
  const Vector3 chest = legs->bodyFront->Position();
  const Ref<DoggyBrain> brain = dog->Get<DoggyBrain>();
  const Ref<DogAI> ai = dog->Get<DogAI>();
  const bool isAfterFood = ai && DogAI::WillBehaviorSolveForNeed(ai->GetCurrentBehavior(), Need::Hunger);
  if (isAfterFood && brain->IsDesperate()) {
    if (!mayLeadThroughFurniture && !IsPointOnNavmesh(dest)) return {};  // beside it may be a place to eat from
    if (std::vector<PathPosition> path = PathOverBareFloors(chest, dest); !path.empty()) return path;
  }
  const auto start = StartOfPath(chest);
  const auto end = start ? GetNearestPointOnNavmesh(dest, true) : std::nullopt;
  float bodyRadius = legs->GetDogBodyHalfExtents().x;
  std::vector<Vector3> wayOut;
  if (end)
    wayOut = Ground().IsPath(*start, *end, bodyRadius) ? std::vector{*start} : WayOutOfGap(*start, *end, bodyRadius);
  if (wayOut.empty()) {
    const bool isStarving = brain && brain->GetCurrentHunger() == 0;
    if (!mayLeadThroughFurniture || !(isStarving || (end && IsShutIn(*start, *end, bodyRadius)))) return {};
    return PathOverBareFloors(chest, dest);
  }
  const Vector3 from = wayOut.back();
  const float headBerth = legs->GetHeadBerth();
  const bool isWide = headBerth > legs->GetBerth();  // it has several heads, which do not get through every gap
  if (isWide && Ground().IsPath(from, *end, headBerth)) bodyRadius = headBerth;
  NavigationPath found = Ground().FindPath(from, *end, bodyRadius);
  // Legs and heads stick out beyond the trunk, and would catch on what a short way squeezes past.
  static constexpr float less = 0.25f;  // as the sizes of bodies differ for which there is ground
  const float longest = needsRoom ? INFINITY : 1.5f * LengthOf(found) + 2;
  for (float room = headBerth; room > bodyRadius; room -= less) {
    if (!Ground().IsPath(from, *end, room)) continue;
    const NavigationPath wide = Ground().FindPath(from, *end, room);
    if (LengthOf(wide) > longest) continue;
    found = wide;
    bodyRadius = room;
  }
  if (!found.isComplete) return {};

  const DenPortal *startDen = DenAround(*start), *endDen = DenAround(*end);
  if (endDen) {
    const Ref<Object> den = ObjectRegistration::registryRef->GetPlaceableObjectForUID(endDen->denUID);
    const auto entry = den ? den->Get<DogDen>() : nullptr;
    if (entry && !entry->CanAddOccupant()) return {};
  }
  std::vector<PathPosition> path;
  for (Vector3 corner : found.corners) path.push_back({corner});
  static constexpr float roomForHead = 1.5f;  // it swings out ahead of the chest
  path = SmoothPath(path, bodyRadius, roomForHead * legs->GetBerth());
  if (isWide) KeepToTheMiddle(path, bodyRadius, 1.1f * headBerth);
  for (size_t i = wayOut.size() - 1; i-- > 0;) path.insert(path.begin(), {wayOut[i]});
  // From on top of a thing, or from behind it, the dog has to get to the ground first.
  const std::optional<Vector3> floor = ObjectUtil::GetStageHitpoint(object->world, chest);
  if (floor && ((*floor - *start) * Vector3{1, 0, 1}).Length() > 1) path.insert(path.begin(), {*floor});
  path = InsertPipeNodes(path);
  return startDen == endDen ? path : InsertDenNodes(std::move(path));
}

static std::array<Vector3, 8> PointsAround(Vector3 middle, float radius) {
  std::array<Vector3, 8> points;
  for (size_t i = 0; i < points.size(); ++i)
    points[i] = middle + Quaternion::About({0, 1, 0}, 45 * float(i)) * Vector3{radius, 0, 0};
  return points;
}

/// Others push a dog into gaps that it would not walk into. The ground there leads nowhere for its size; but as it got
/// in, it gets out, by ground for smaller ones to the nearest that leads on.
std::vector<Vector3> NavmeshHelper::WayOutOfGap(Vector3 start, Vector3 goal, float bodyRadius) const {
  if (!Ground().IsPath(start, goal, 0)) return {};  // a dog without a way out asks for hundreds of places
  for (const float distance : {1.5f, 3.f})
    for (const Vector3 near : PointsAround(start, distance)) {
      const std::optional<Vector3> place = Ground().NearestPoint(near, distance / 2, bodyRadius);
      if (!place || !Ground().IsPath(*place, goal, bodyRadius)) continue;
      const NavigationPath out = Ground().FindPath(start, *place, 0);
      if (out.isComplete && LengthOf(out) < 2 * distance) return out.corners;
    }
  return {};
}

/// On ground that is too small to live on, while its goal lies on larger ground.
bool NavmeshHelper::IsShutIn(Vector3 start, Vector3 goal, float bodyRadius) const {
  static constexpr float pen = 10;  // square metres: on more than that, a dog may live with all that it needs
  const float area = Ground().AreaAround(start, bodyRadius);
  return area <= pen && Ground().AreaAround(goal, bodyRadius) > area;
}

/// As if no furniture stood there. Rooms are boxes, so it leads straight from one pipe or den to the next: by as few of
/// them as can be, which are looked for from the goal backwards.
std::vector<PathPosition> NavmeshHelper::PathOverBareFloors(Vector3 chest, Vector3 dest) const {
  const auto start = ObjectUtil::GetStageHitpoint(object->world, chest);
  const auto goal = ObjectUtil::GetStageHitpoint(object->world, dest);
  const Ref<Object> startRoom = start ? RoomAround(*start) : nullptr;
  if (!startRoom || !goal) return {};
  struct Doorway {
    Vector3 from, to;
    Ref<Object> room;  // to which it leads
  };
  std::vector<Doorway> doorways;
  const auto Add = [&](Vector3 from, Vector3 to) { doorways.push_back({from, to, RoomAround(to)}); };
  for (const PipePortal& pipe : pipes)
    for (const Entrance& entrance : pipe.entrances) Add(entrance.node, entrance.otherEnd);
  for (const DenPortal& den : dens) {
    if (den.den && den.den->Get<DogDen>()->CanAddOccupant()) Add(den.exterior, den.interior);
    Add(den.interior, den.exterior);
  }
  std::vector<std::vector<Vector3>> ways{{*goal}};
  for (size_t i = 0; i < ways.size(); ++i) {
    const std::vector<Vector3> way = ways[i];
    const Ref<Object> room = RoomAround(way.front());
    if (room == startRoom) {
      std::vector<Vector3> corners{*start};
      if (DenAround(*start)) {  // whose chambers lie round corners, but hold no furniture
        corners = Ground().FindPath(*start, way.front(), 0.5f).corners;
        if (!corners.empty()) corners.pop_back();
      }
      corners.insert(corners.end(), way.begin(), way.end());
      std::vector<PathPosition> path;
      for (const Vector3 corner : corners) path.push_back({.position = corner, .isBehindFurniture = true});
      return InsertDenNodes(InsertPipeNodes(path));
    }
    std::erase_if(doorways, [&](const Doorway& doorway) {
      if (doorway.room != room) return false;
      ways.push_back({doorway.from, doorway.to});
      ways.back().insert(ways.back().end(), way.begin(), way.end());
      return true;
    });
  }
  return {};
}

/// Or the den's interior.
Ref<Object> NavmeshHelper::RoomAround(Vector3 point) const {
  if (const DenPortal* den = DenAround(point)) return DenInteriorManager::GetInteriorForDenID(den->denUID);
  const auto construction = GlobalIfAny<ConstructionManager>();
  const auto uid = construction ? construction->GetRoomUIDForPosition(point) : std::nullopt;
  return uid ? construction->GetObjectForUID(*uid) : nullptr;
}

std::vector<PathPosition> NavmeshHelper::GetPathToThing(Ref<Object> dog, Object& thing, Vector3 point, bool needsRoom) {
  const std::optional<Vector3> floor = ObjectUtil::GetStageHitpoint(object->world, point);
  if (!floor) return {};
  std::vector<PathPosition> path = GetPath(dog, *floor, needsRoom, false);
  const auto legs = dog->Get<LegController>();
  if (!path.empty() || !legs || !legs->bodyFront) return path;
  static constexpr float roomToTurn = 1;  // where there is less, a dog may not get its head to the thing
  std::vector<Vector3> places{*floor};
  for (const float bodyRadius : {roomToTurn, legs->GetDogBodyHalfExtents().x})
    for (const Vector3 place : GroundBeside(thing, point, *floor, bodyRadius, legs->GetMouthHeight())) {
      if (path = GetPath(dog, place, needsRoom, false); !path.empty()) return path;
      places.push_back(place);
    }
  for (const Vector3 place : places)  // furniture bars the way to each side of the thing
    if (path = GetPath(dog, place, needsRoom); !path.empty()) return path;
  return {};
}

/// Where such a dog can stand and reach a point of a thing, the nearest place first.
std::vector<Vector3> NavmeshHelper::GroundBeside(Object& thing, Vector3 point, Vector3 floor, float bodyRadius,
                                                 float mouthHeight) const {
  static constexpr float reach = 3;
  static Hit hits[50];
  std::vector<Vector3> places;
  const auto Add = [&](Vector3 near, float distance) {
    const std::optional<Vector3> place = Ground().NearestPoint(near, distance, bodyRadius);
    if (!place || (*place - floor).Length() > reach) return;
    const Vector3 mouth = *place + Vector3{0, mouthHeight, 0}, way = point - mouth;
    const size_t count = RaycastUtil::NavmeshPipeCastAllNonAlloc(object->world, mouth, way, way.Length(), hits);
    const auto IsThing = [&](const Hit& hit) { return &hit.object->Root() == &thing.Root(); };
    if (std::ranges::all_of(std::span(hits, count), IsThing)) places.push_back(*place);
  };
  Add(floor, reach);
  for (const Vector3 near : PointsAround(floor, reach / 2)) Add(near, reach / 2);
  std::ranges::sort(places, {}, [&](Vector3 place) { return (place - floor).Length(); });
  return places;
}
