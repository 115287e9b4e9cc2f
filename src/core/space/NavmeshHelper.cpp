#include "core/space/NavmeshHelper.h"

#include "core/objects/ObjectID.h"
#include "core/objects/ObjectUtil.h"
#include "core/registry/ObjectRegistration.h"
#include "core/space/BoundingBoxComponent.h"
#include "core/space/RaycastUtil.h"
#include "core/util/MathUtil.h"
#include "dog/actions/digging/InteractibleDogDen.h"
#include "dog/body/hub/LegController.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "engine/navigation/Navigation.h"
#include "home/construction/BuildObjectInfo.h"
#include "home/construction/ConstructionManager.h"
#include "home/dens/DenInteriorManager.h"
#include "home/dens/DogDen.h"
#include "home/dens/DogDenInterior.h"
#include "home/pipes/Pipe.h"
#include "home/rooms/RoomBase.h"
#ifdef DEVELOPER
#include "core/developer/DebugUtil.h"
#endif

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
  if (brain && brain->IsDesperate())
    if (std::vector<PathPosition> path = PathOverBareFloors(chest, dest); !path.empty()) return path;
  const auto start = StartOfPath(chest);
  const auto end = start ? GetNearestPointOnNavmesh(dest, true) : std::nullopt;
  if (!end) return {};
  float bodyRadius = legs->GetDogBodyHalfExtents().x;
  std::vector<Vector3> wayOut{*start};
  if (!Ground().IsPath(*start, *end, bodyRadius)) wayOut = WayOutOfGap(*start, *end, bodyRadius);
  if (wayOut.empty()) {
    const bool isStarving = brain && brain->GetCurrentHunger() == 0;
    if (!mayLeadThroughFurniture || !(isStarving || IsShutIn(*start, *end, bodyRadius))) return {};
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

/// Grazing a corner does not count as going round it.
static bool IsStraightWay(Navigation& ground, Vector3 from, Vector3 to, float bodyRadius) {
  const NavigationPath way = ground.FindPath(from, to, bodyRadius);
  const Vector3 flat{1, 0, 1}, ahead = ((to - from) * flat).Normalized();
  return way.isComplete && std::ranges::all_of(way.corners, [&](Vector3 corner) {
           return Cross((corner - from) * flat, ahead).Length() <= 0.15f;
         });
}

/// Pushes corners outwards, as far as the ground is wide enough, so that dogs take them in a bow. Where it is not, a
/// corner still keeps its `berth` from what it leads round, if it can: the legs of a wide dog would catch there. A
/// corner stays where it is if either of its new stretches would cut another obstacle.
std::vector<PathPosition> NavmeshHelper::SmoothPath(const std::vector<PathPosition>& path, float bodyRadius,
                                                    float berth) const {
  static constexpr float longestPush = 2;
  std::vector<PathPosition> smooth = path;
  for (size_t i = 1; i + 1 < path.size(); ++i) {
    const Vector3 from = path[i - 1].position, corner = path[i].position, to = path[i + 1].position;
    if (IsAtPortal(path, i)) continue;
    const auto MoveTo = [&](Vector3 place) {
      place.y = corner.y;
      if (IsStraightWay(Ground(), smooth[i - 1].position, place, bodyRadius) &&
          IsStraightWay(Ground(), place, to, bodyRadius))
        smooth[i] = {place};
    };
    if (const auto wide = berth > bodyRadius ? Ground().NearestPoint(corner, berth, berth) : std::nullopt)
      MoveTo(*wide);
    const Vector3 outward = ((corner - from).Normalized() + (corner - to).Normalized()).Normalized();
    const float push = std::min(((corner - from).Length() + (to - corner).Length()) * 0.25f, longestPush);
    const Vector3 pushed = corner + outward * push;
    if (!Ground().NearestPoint(pushed, 0.1f, bodyRadius)) continue;
    // Where another edge is the nearest one, the push has led past an obstacle or up to a wall.
    const auto edge = Ground().NearestEdge(corner, bodyRadius), newEdge = Ground().NearestEdge(pushed, bodyRadius);
    if (!edge || !newEdge || (*edge - *newEdge).Length() >= 1e-5f) continue;
    MoveTo(pushed);
#ifdef DEVELOPER
    if (debugVis) DebugUtil::DrawLine(object->world, {corner, pushed}, DebugUtil::red, 10);
#endif
  }
#ifdef DEVELOPER
  if (debugVis) {
    std::vector<Vector3> corners;
    for (const PathPosition& node : path) corners.push_back(node.position);
    DebugUtil::DrawLine(object->world, std::move(corners), DebugUtil::white, 10);
  }
#endif
  return smooth;
}

/// Moves corners away from what is nearest to them, until they have their berth or something else is as near.
void NavmeshHelper::KeepToTheMiddle(std::vector<PathPosition>& path, float bodyRadius, float berth) const {
  static constexpr float step = 0.1f, farthest = 2;
  const auto FromEdge = [&](Vector3 place) {
    return (place - Ground().NearestEdge(place).value_or(place)) * Vector3{1, 0, 1};
  };
  for (size_t i = 1; i + 1 < path.size(); ++i) {
    Vector3 place = path[i].position;
    if (IsAtPortal(path, i)) continue;
    for (float moved = 0; moved < farthest; moved += step) {
      const Vector3 away = FromEdge(place), next = place + away.Normalized() * step;
      // The ground ends where the smallest body would touch.
      const bool isClear = away.Length() + Navigation::bodyRadii[0] >= berth;
      if (isClear || FromEdge(next).Length() <= away.Length()) break;
      place = next;
    }
    if (IsStraightWay(Ground(), path[i - 1].position, place, bodyRadius) &&
        IsStraightWay(Ground(), place, path[i + 1].position, bodyRadius))
      path[i] = {place};
  }
}

std::vector<PathPosition> NavmeshHelper::InsertPipeNodes(const std::vector<PathPosition>& path) const {
  std::vector<PathPosition> whole;
  for (size_t i = 0; i < path.size(); ++i) {
    whole.push_back(path[i]);
    const PathPosition* next = i + 1 < path.size() ? &path[i + 1] : nullptr;
    const Entrance* entrance = next ? EntranceAt(path[i].position, next) : nullptr;
    if (!entrance) continue;
    whole.push_back({.position = entrance->inside, .isBehindFurniture = path[i].isBehindFurniture});
    whole.push_back(*next);
    ++i;
  }
  return whole;
}

std::vector<PathPosition> NavmeshHelper::InsertDenNodes(std::vector<PathPosition> path) const {
  for (size_t i = 0; i + 1 < path.size(); ++i) {
    const DenPortal* den = DenBetween(path[i].position, path[i + 1].position);
    if (!den) continue;
    if (i == 0) path.insert(path.begin(), path[i++]);  // walks begin with the second corner
    path[i].denUID = den->denUID;
    path[i].exteriorNode = IsSame(path[i].position, den->exterior);
  }
  return path;
}

// --- portals

/// A path's corners meet the ends of its links only nearly.
static constexpr float portalYTolerance = 0.2f;
bool NavmeshHelper::IsSame(Vector3 a, Vector3 b) {
  return MathUtil::Vector3AlmostEqual(a, b, portalYTolerance);
}

/// That of the pipe which leads to the next corner, if there is one: others may begin at the same point, and a dog that
/// has just come out stands there too.
const NavmeshHelper::Entrance* NavmeshHelper::EntranceAt(Vector3 point, const PathPosition* next) const {
  for (const PipePortal& pipe : pipes)
    for (const Entrance& entrance : pipe.entrances)
      if (IsSame(entrance.node, point) && (!next || IsSame(entrance.otherEnd, next->position))) return &entrance;
  return nullptr;
}

/// Corners at the ends of pipes and dens stay where they are.
bool NavmeshHelper::IsAtPortal(const std::vector<PathPosition>& path, size_t corner) const {
  const Vector3 place = path[corner].position;
  return EntranceAt(place, nullptr) || EntranceAt(path[corner - 1].position, &path[corner]) || DenAt(place);
}

const NavmeshHelper::DenPortal* NavmeshHelper::DenAt(Vector3 point) const {
  for (const DenPortal& den : dens)
    if (IsSame(den.interior, point) || IsSame(den.exterior, point)) return &den;
  return nullptr;
}

/// The one through which a path leads from one corner to the next. Others begin at an entrance and lead away from it.
const NavmeshHelper::DenPortal* NavmeshHelper::DenBetween(Vector3 from, Vector3 to) const {
  for (const DenPortal& den : dens)
    if ((IsSame(from, den.exterior) && IsSame(to, den.interior)) ||
        (IsSame(from, den.interior) && IsSame(to, den.exterior)))
      return &den;
  return nullptr;
}

const NavmeshHelper::DenPortal* NavmeshHelper::DenAround(Vector3 point) const {
  for (const DenPortal& den : dens) {
    const Ref<Object> interior = DenInteriorManager::GetInteriorForDenID(den.denUID);
    const auto box = interior ? interior->Get<BoundingBoxComponent>() : nullptr;
    if (box && box->IsPointInsideBox(point)) return &den;
  }
  return nullptr;
}

void NavmeshHelper::AddPortalsForPipes(std::span<const CreatedPipe> createdPipes) {
  RebuildImmediate();
  for (const CreatedPipe& pipe : createdPipes) LinkPipe(pipe);
}

static bool OpensAbove(const PipeEnd& end) {
  return end.wall == WallDirection::UP || end.label == ConnectorLabel::PLUS_Y;
}

void NavmeshHelper::LinkPipe(const CreatedPipe& pipe) {
  if (OpensAbove(pipe.start) && OpensAbove(pipe.end)) return;
  RemovePortalForPipe(pipe.pipeRef);
  UpdateLink(pipes.emplace_back(pipe.pipeRef->Get<BuildObjectInfo>()->GetUID(), pipe));
}

void NavmeshHelper::UpdateLink(PipePortal& portal) {
  const CreatedPipe& pipe = portal.pipe;
  const auto segments = pipe.pipeRef->Get<Pipe>();
  const bool flowsFromStart = segments->DefaultDirection();
  const bool firstIsAbove = OpensAbove(flowsFromStart ? pipe.start : pipe.end);
  Entrance atFirst = EntranceAtMouth(segments->GetFirstSegmentEntranceCenter(), segments->GetFirstSegmentCenter());
  Entrance atLast = EntranceAtMouth(segments->GetLastSegmentEntranceCenter(), segments->GetLastSegmentCenter());
  atFirst.otherEnd = atLast.node;
  atLast.otherEnd = atFirst.node;
  const Entrance &start = firstIsAbove ? atLast : atFirst, &end = firstIsAbove ? atFirst : atLast;
  if (portal.link) {
    const Entrance& present = portal.entrances.back();
    if (IsSame(present.node, start.node) && IsSame(present.otherEnd, end.node)) return;
    Ground().RemoveLink(*portal.link);
  }
  portal.link = Ground().AddLink({start.node, end.node, !OpensAbove(pipe.start) && !OpensAbove(pipe.end)});
  const bool isThroughCeiling = pipe.start.wall == WallDirection::UP || pipe.end.wall == WallDirection::UP;
  portal.entrances = isThroughCeiling ? std::vector{start} : std::vector{end, start};
}

/// Dogs step into a pipe before the middle of its mouth, or beside what the player has put there, where most of them
/// have room. From there they go straight ahead: towards the pipe's middle they would hang on that thing's corner.
NavmeshHelper::Entrance NavmeshHelper::EntranceAtMouth(Vector3 mouth, Vector3 inside) const {
  static constexpr Vector3 lift{0, 0.2f, 0};
  const Vector3 ahead = (inside - mouth) * Vector3{1, 0, 1}, aside = Cross({0, 1, 0}, ahead).Normalized();
  const std::optional<Vector3> floor = ObjectUtil::GetStageHitpoint(object->world, mouth);
  if (floor && ahead != Vector3{})
    for (const float bodyRadius : {1.f, 0.5f})
      for (const float side : {0.f, 1.5f, -1.5f, 3.f, -3.f}) {
        const std::optional<Vector3> place = Ground().NearestPoint(*floor + aside * side, 0.5f, bodyRadius);
        if (place && CanCastToPoint(*place + lift, *place + ahead + lift))
          return {*place, inside + aside * Dot(*place - mouth, aside), {}};
      }
  return {GetNearestPointOnNavmesh(mouth, false).value_or(mouth), inside, {}};
}

void NavmeshHelper::RemovePortalForPipe(Ref<Object> pipeRef) {
  const auto portal = std::ranges::find(pipes, pipeRef->Get<BuildObjectInfo>()->GetUID(), &PipePortal::pipeUID);
  if (portal == pipes.end()) return;
  Ground().RemoveLink(*portal->link);
  pipes.erase(portal);
}

void NavmeshHelper::AddPortalForDen(Ref<Object> den) {
  const uint64_t denUID = den->Get<PlacedObjectID>()->GetUID();
  const Ref<Object> inside = DenInteriorManager::GetInteriorForDenID(denUID);
  const auto interior = inside ? inside->Get<DogDenInterior>() : nullptr;
  if (!interior || !interior->entranceTransform)
    return Log::Error("The den " + std::to_string(denUID) + " has no interior that dogs could go to.");
  RebuildImmediate();
  const Vector3 entrance = interior->entranceTransform->Position();
  UpdateLink(dens.emplace_back(denUID, den, GetNearestPointOnNavmesh(entrance, false).value_or(entrance)));
}

void NavmeshHelper::UpdateLink(DenPortal& portal) {
  if (!portal.den) return;
  const Vector3 exterior = PlaceBefore(*portal.den);
  if (portal.link && IsSame(exterior, portal.exterior)) return;
  if (portal.link) Ground().RemoveLink(*portal.link);
  portal.exterior = exterior;
  portal.link = Ground().AddLink({exterior, portal.interior});
}

/// Dogs go into a den before its mouth or, if something stands there, from where they have room beside that.
Vector3 NavmeshHelper::PlaceBefore(Object& den) const {
  static constexpr float reach = 1.5f;
  const Vector3 mouth = den.Get<InteractibleDogDen>()->GetInteractionPoint(), middle = den.Position();
  const Vector3 ahead = (mouth - middle) * Vector3{1, 0, 1};
  const Ref<RoomBase> room = den.Get<BoundingBoxComponent>()->GetCurrentRoom(false);
  for (const float bodyRadius : {1.f, 0.5f})
    for (const float turn : {0.f, 30.f, -30.f, 60.f, -60.f, 90.f, -90.f, 135.f, -135.f, 180.f}) {
      const Vector3 beside = middle + Quaternion::About({0, 1, 0}, turn) * ahead;
      const std::optional<Vector3> place = Ground().NearestPoint(beside, reach, bodyRadius);
      if (place && (!room || room->GetBBC()->IsPointInsideBox(*place))) return *place;
    }
  return mouth;
}

void NavmeshHelper::RemovePortalForDenUID(uint64_t denUID) {
  const auto portal = std::ranges::find(dens, denUID, &DenPortal::denUID);
  if (portal == dens.end())
    return Log::Error("Attempting to remove a navmesh portal for den " + std::to_string(denUID) + " but none exists.");
  Ground().RemoveLink(*portal->link);
  dens.erase(portal);
}

void NavmeshHelper::Removed() {
  for (const PipePortal& pipe : pipes) Ground().RemoveLink(*pipe.link);
  for (const DenPortal& den : dens) Ground().RemoveLink(*den.link);
}
