// Pipes and dens: where dogs go in and out, and what a path says there.
#include "core/space/NavmeshHelper.h"
#include "core/objects/ObjectID.h"
#include "core/objects/ObjectUtil.h"
#include "core/space/BoundingBoxComponent.h"
#include "core/util/MathUtil.h"
#include "dog/actions/digging/InteractibleDogDen.h"
#include "engine/navigation/Navigation.h"
#include "home/construction/BuildObjectInfo.h"
#include "home/dens/DenInteriorManager.h"
#include "home/dens/DogDenInterior.h"
#include "home/pipes/Pipe.h"
#include "home/rooms/RoomBase.h"

// --- on the ground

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

// --- on a path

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

std::vector<PathPosition> NavmeshHelper::InsertPipeNodes(const std::vector<PathPosition>& path) const {
  std::vector<PathPosition> whole;
  for (size_t i = 0; i < path.size(); ++i) {
    whole.push_back(path[i]);
    const PathPosition* next = i + 1 < path.size() ? &path[i + 1] : nullptr;
    const Entrance* entrance = next ? EntranceAt(path[i].position, next) : nullptr;
    if (!entrance) continue;
    whole.push_back({.position = entrance->inside, .isInPipe = true, .isBehindFurniture = path[i].isBehindFurniture});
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
