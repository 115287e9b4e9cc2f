#include "core/space/RaycastUtil.h"

#include "engine/canvas/Pointer.h"
#include "engine/canvas/ScrollArea.h"
#include "engine/canvas/Widget.h"
#include "engine/drawing/Renderer.h"
#include "home/pipes/Pipe.h"
#include "presentation/gui/CursorUpdateArea.h"
#include "presentation/gui/StockWidgets.h"

using Found = RaycastUtil::Found;
using Hits = RaycastUtil::Hits;

static Found Ray(World& world, Vector3 origin, Vector3 direction, float dist, uint32_t mask) {
  return world.Get<Physics>().NearestOnRay(origin, direction.Normalized() * dist, {mask});
}

static size_t RayAll(World& world, Vector3 origin, Vector3 direction, float dist, Hits results, uint32_t mask) {
  return world.Get<Physics>().CastRay(origin, direction.Normalized() * dist, results, {mask});
}

static Found Sweep(World& world, const Box& box, Vector3 direction, Quaternion orient, float dist, uint32_t mask) {
  return world.Get<Physics>().NearestToBox(box, orient, direction.Normalized() * dist, {mask});
}

static size_t SweepAll(World& world, const Box& box, Vector3 direction, Quaternion orient, float dist, Hits results,
                       uint32_t mask) {
  return world.Get<Physics>().SweepBox(box, orient, direction.Normalized() * dist, results, {mask});
}

// --- rays

Found RaycastUtil::GoodRaycast(World& world, Vector3 origin, Vector3 direction, float dist) {
  return Ray(world, origin, direction, dist, generalCastMask);
}

size_t RaycastUtil::GoodRaycastAllNonAlloc(World& world, Vector3 origin, Vector3 direction, float dist, Hits results) {
  return RayAll(world, origin, direction, dist, results, generalCastMask);
}

size_t RaycastUtil::GoodRaycastAllNonAlloc(World& world, Vector3 origin, Vector3 direction, Hits results) {
  static constexpr float acrossTheWorld = 40000;
  return RayAll(world, origin, direction, acrossTheWorld, results, ~MaskOf(ignoreRaycastLayer));
}

size_t RaycastUtil::DogGrabberCastAllNonAlloc(World& world, Vector3 origin, Vector3 direction, float dist,
                                              Hits results) {
  return GlobalGUICheck(world) ? 0 : RayAll(world, origin, direction, dist, results, dogGrabberMask);
}

size_t RaycastUtil::BuildNodeCastAllNonAlloc(World& world, Vector3 origin, Vector3 direction, float dist,
                                             Hits results) {
  return RayAll(world, origin, direction, dist, results, buildNodeCastMask);
}

Found RaycastUtil::NavmeshCast(World& world, Vector3 origin, Vector3 direction, float dist) {
  return Ray(world, origin, direction, dist, navmeshMask);
}

size_t RaycastUtil::NavmeshCastAllNonAlloc(World& world, Vector3 origin, Vector3 direction, float dist, Hits results) {
  return RayAll(world, origin, direction, dist, results, navmeshMask);
}

Found RaycastUtil::NavmeshPipeCast(World& world, Vector3 origin, Vector3 direction, float dist) {
  return Ray(world, origin, direction, dist, navmeshPipeMask);
}

size_t RaycastUtil::NavmeshPipeCastAllNonAlloc(World& world, Vector3 origin, Vector3 direction, float dist,
                                               Hits results) {
  return RayAll(world, origin, direction, dist, results, navmeshPipeMask);
}

Found RaycastUtil::StageRaycast(World& world, Vector3 origin, Vector3 direction, float dist) {
  return Ray(world, origin, direction, dist, stageCastMask);
}

size_t RaycastUtil::StageRaycastAllNonAlloc(World& world, Vector3 origin, Vector3 direction, float dist, Hits results) {
  return RayAll(world, origin, direction, dist, results, stageCastMask);
}

// --- boxes

Found RaycastUtil::GoodBoxcast(World& world, const Box& box, Vector3 direction, Quaternion orient, float dist) {
  return Sweep(world, box, direction, orient, dist, generalCastMask);
}

size_t RaycastUtil::GoodBoxCastAllNonAlloc(World& world, const Box& box, Vector3 direction, Quaternion orient,
                                           float dist, Hits results) {
  return SweepAll(world, box, direction, orient, dist, results, generalCastMask);
}

size_t RaycastUtil::GoodBoxCastStageAllNonAlloc(World& world, const Box& box, Vector3 direction, Quaternion orient,
                                                float dist, Hits results) {
  return SweepAll(world, box, direction, orient, dist, results, stageCastMask);
}

Found RaycastUtil::NavmeshBoxcast(World& world, const Box& box, Vector3 direction, Quaternion orient, float dist) {
  return Sweep(world, box, direction, orient, dist, navmeshMask);
}

size_t RaycastUtil::NavmeshBoxcastAllNonAlloc(World& world, const Box& box, Vector3 direction, Quaternion orient,
                                              float dist, Hits results) {
  return SweepAll(world, box, direction, orient, dist, results, navmeshMask);
}

bool RaycastUtil::ObjectDraggingCheckBox(World& world, const Box& box, Quaternion rotation) {
  return bool(Sweep(world, box, {}, rotation, 0, objectDraggingMask));
}

// --- choosing among hits

static bool IsPartOfPipe(Object& object) {
  Object& root = object.Root();
  return root.layer == Layers::buildNodeLayer || root.Get<Pipe>();
}

/// What is invisible itself may stand for its visible parent.
static bool IsHidden(const Object& object) {
  const auto own = object.Get<Renderer>();
  if (!own || own->IsEnabled()) return false;
  const auto above = object.Parent() ? object.Parent()->Get<Renderer>() : nullptr;
  return !above || !above->IsEnabled();
}

Found RaycastUtil::GetClosestHitIgnoringObjects(std::span<const Hit> results, Vector3 refPos,
                                                const std::vector<Ref<Object>>& objsToIgnore,
                                                bool allowDisabledRenderers, bool allowPipes) {
  Found best;
  float least = INFINITY;
  for (const Hit& hit : results) {
    if (!hit.object) continue;
    const auto IsSame = [&](const Ref<Object>& ignored) { return ignored && &ignored->Root() == &hit.object->Root(); };
    if (std::ranges::any_of(objsToIgnore, IsSame)) continue;
    if (!allowPipes && IsPartOfPipe(*hit.object)) continue;
    if (!allowDisabledRenderers && IsHidden(*hit.object)) continue;
    const float distance = (hit.point - refPos).Length();
    if (distance < least) {
      least = distance;
      best = hit;
    }
  }
  return best;
}

bool RaycastUtil::GlobalGUICheck(World& world) {
  return world.Get<Pointer>().IsOverInterface();
}

Ref<Object> RaycastUtil::GivenUIRaycastHitReturnUIElementScenePiece(Ref<Object> hit) {
  for (; hit; hit = hit->Parent())
    if (hit->Get<Widget>() || hit->Get<ScrollArea>() || hit->Get<EventSenderStockGUI>() || hit->Get<CursorUpdateArea>())
      return hit;
  return nullptr;
}
