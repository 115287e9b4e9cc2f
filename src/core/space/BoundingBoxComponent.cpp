#include "core/space/BoundingBoxComponent.h"

#include "core/registry/ObjectRegistration.h"
#include "core/space/RaycastUtil.h"
#include "core/util/MathUtil.h"
#include "home/DogHome.h"
#include "home/dens/DenInteriorManager.h"
#include "home/rooms/RoomBase.h"

COMPONENT(BoundingBoxComponent)

// --- the box

const Box& BoundingBoxComponent::CurrentBox() {
  if (lastUpdateFrame != object->world.clock.frameNumber) ForceUpdateBoundingBox();
  return box;
}

void BoundingBoxComponent::CacheColliders() {
  colliderCache = object->GetAllBelow<Collider>(Include::All);
  hasCachedColliders = true;
}

void BoundingBoxComponent::ForceUpdateBoundingBox() {
  static constexpr int sigDigs = 3;
  lastUpdateFrame = object->world.clock.frameNumber;
  if (!hasCachedColliders) CacheColliders();
  const auto Counts = [&](const Ref<Collider>& collider) {
    return collider && collider->object->IsActive() && collider->object->LocalPose().scale != Vector3{} &&
           (allowTriggers || !collider->IsTrigger()) && !std::ranges::count(collidersToIgnore, collider);
  };
  std::optional<Box> around;
  if (object->LocalPose().scale != Vector3{})
    for (const Ref<Collider>& collider : colliderCache)
      if (Counts(collider)) around = around ? around->Around(collider->Bounds()) : collider->Bounds();
  if (!around) {
    box = {object->Position(), {}};
    return;
  }
  const Vector3 size = around->half * 2;
  box.half =
      Vector3{MathUtil::Round(size.x, sigDigs), MathUtil::Round(size.y, sigDigs), MathUtil::Round(size.z, sigDigs)} *
      0.5f;
  box.centre = around->Low() + box.half;
#ifdef DEVELOPER
  DebugDrawBox(box);
#endif
}

float BoundingBoxComponent::GetMaxBound() {
  const Vector3 half = GetBoxSize();
  return std::max({half.x, half.y, half.z});
}

Box BoundingBoxComponent::ContainmentBox() {
  const Box& own = CurrentBox();
  return {own.centre + containmentCenterOffset, own.half + containmentOffset};
}

// --- what stands in the box

/// Room for what one cast finds; more than that is left out.
static std::span<Hit> Buffer() {
  static Hit hits[100];
  return hits;
}

bool BoundingBoxComponent::IsObstacle(const Ref<Object>& met, bool allowDogIntersection,
                                      const Objects& toIgnore) const {
  Object& root = met->Root();
  return &root != &object->Root() && !(allowDogIntersection && root.tag == Tags::DOG) &&
         !std::ranges::count(toIgnore, met) && !std::ranges::count(toIgnore, Ref<Object>(&root));
}

bool BoundingBoxComponent::CheckGlobalIntersect(bool allowDogIntersection, bool forceCheck, const Objects& toIgnore) {
  if (forceCheck) ForceUpdateBoundingBox();
  return !GetGlobalIntersections(allowDogIntersection, toIgnore, false).empty();
}

std::vector<Hit> BoundingBoxComponent::GetGlobalIntersections(bool allowDogIntersection, const Objects& toIgnore,
                                                              bool updateBoundingBox) {
  if (updateBoundingBox) ForceUpdateBoundingBox();
  const size_t count = RaycastUtil::GoodBoxCastAllNonAlloc(object->world, CurrentBox(), {0, 1, 0}, {}, 0, Buffer());
  std::vector<Hit> obstacles;
  for (const Hit& hit : Buffer().first(count))
    if (IsObstacle(hit.object, allowDogIntersection, toIgnore)) obstacles.push_back(hit);
  return obstacles;
}

bool BoundingBoxComponent::CheckStageIntersect(bool forceCheck) {
  if (forceCheck) ForceUpdateBoundingBox();
  const size_t count =
      RaycastUtil::GoodBoxCastStageAllNonAlloc(object->world, CurrentBox(), {0, 1, 0}, {}, 0, Buffer());
  return std::ranges::any_of(Buffer().first(count),
                             [&](const Hit& hit) { return &hit.object->Root() != &object->Root(); });
}

// --- boxes in and at each other

bool BoundingBoxComponent::DoesAContainB(const Box& a, const Box& b) {
  const Vector3 away = b.centre - a.centre, room = a.half - b.half;
  return std::abs(away.x) <= room.x && std::abs(away.y) <= room.y && std::abs(away.z) <= room.z;
}

bool BoundingBoxComponent::CheckBoxBoxIntersect(const Box& a, const Box& b) {
  const Vector3 away = b.centre - a.centre, reach = a.half + b.half;
  const auto Meets = [](float distance, float reach) {
    return std::abs(distance) < reach && !MathUtil::AlmostEqual(std::abs(distance), reach);
  };
  return Meets(away.x, reach.x) && Meets(away.y, reach.y) && Meets(away.z, reach.z);
}

bool BoundingBoxComponent::CheckBoxContained(Ref<BoundingBoxComponent> container) {
  return CheckBoxContained(container->ContainmentBox());
}

bool BoundingBoxComponent::CheckBoxIntersect(Ref<BoundingBoxComponent> other) {
  return other && CheckBoxIntersect(other->CurrentBox());
}

// --- its room

Ref<DogHome> BoundingBoxComponent::Home() const {
  return GlobalIfAny<DogHome>();
}

std::optional<uint64_t> BoundingBoxComponent::GetRoomUID(bool requireInRoom, bool requireIntersectInstead) {
  const Ref<DogHome> home = Home();
  if (!home) return std::nullopt;
  BoundingBoxComponent* seen = this;
  if (const std::optional<uint64_t> denUID = DenInteriorManager::GetUIDForDenBBCIsInsideOf(*this)) {
    const Ref<Object> den = ObjectRegistration::registryRef->GetPlaceableObjectForUID(*denUID);
    seen = den ? den->Get<BoundingBoxComponent>().Get() : nullptr;
    if (!seen) return std::nullopt;
  }
  return home->GetRoomUIDForBoundingBox(*seen, requireInRoom, requireIntersectInstead);
}

Ref<RoomBase> BoundingBoxComponent::GetCurrentRoom(bool requireInRoom, bool requireIntersectInstead) {
  const std::optional<uint64_t> room = GetRoomUID(requireInRoom, requireIntersectInstead);
  return room ? Home()->GetRoomForUID(*room) : nullptr;
}

void BoundingBoxComponent::EachFrame() {
  if (debugVis || debugVisIndividual) CurrentBox();
  const Ref<RoomBase> room = markDogPosition ? GetCurrentRoom(false) : nullptr;
  if (room) room->ReportDogPositions(*this);
}
