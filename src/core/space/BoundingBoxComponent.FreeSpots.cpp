#include "core/space/BoundingBoxComponent.h"
#include "core/objects/ObjectConnectionsManager.h"
#include "core/objects/ObjectUtil.h"
#include "core/space/RaycastUtil.h"
#include "core/space/SpotSurvey.h"
#include "core/util/Tags.h"
#include "home/DogHome.h"

/// Unlike a toy, it would not fall if it were left in the air.
static bool StandsOnItsRoots(const Object& object) {
  return object.tag == Tags::PLANT && (object.Rotation() * Vector3{0, 1, 0}).y > 0.7f;
}

void BoundingBoxComponent::MoveBy(Vector3 movement) {
  object->SetPosition(object->Position() + movement);
  ObjectConnectionsManager::OnObjectTeleported(object, movement);
  ForceUpdateBoundingBox();
}

void BoundingBoxComponent::MoveInsideObject(const Box& container, const std::string& debugName) {
  static constexpr float gap = 0.1f;  // from the container's sides
  const Box& own = CurrentBox();
  const Vector3 room = container.half - own.half;
  if (room.x < 0 || room.y < 0 || room.z < 0)
    return Log::Error("Cannot move object: " + ObjectUtil::Describe(object) + " inside object: " + debugName +
                      " because it is larger than it.");
  const auto Within = [](float value, float middle, float reach) {
    const float low = middle - reach + gap, high = middle + reach - gap;
    return value < low ? low : value > high ? high : value;
  };
  const Vector3 target{Within(own.centre.x, container.centre.x, room.x),
                       Within(own.centre.y, container.centre.y, room.y),
                       Within(own.centre.z, container.centre.z, room.z)};
  if (target != own.centre) MoveBy(target - own.centre);
}

void BoundingBoxComponent::MoveInsideRoom(uint64_t roomUID) {
  if (const auto room = Home() ? Home()->GetBBCForRoomUID(roomUID) : nullptr)
    MoveInsideObject(room->ContainmentBox(), ObjectUtil::Describe(room->object));
}

bool BoundingBoxComponent::MoveToGoodLocation(std::optional<uint64_t> expectedRoom, const Objects& toIgnore,
                                              Ref<Object> denInterior) {
  isSearching = true;
  const bool isFree = FindGoodLocation(expectedRoom, toIgnore, denInterior);
  isSearching = false;
  return isFree;
}

bool BoundingBoxComponent::MoveToGoodLocationInRoom(std::optional<uint64_t> roomUID) {
  if (roomUID && GetRoomUID(true) != roomUID) MoveInsideRoom(*roomUID);
  return MoveToGoodLocation(roomUID);
}

bool BoundingBoxComponent::FindGoodLocation(std::optional<uint64_t> expectedRoom, const Objects& toIgnore,
                                            Ref<Object> denInterior) {
  ForceUpdateBoundingBox();
  const bool isRooted = StandsOnItsRoots(*object);
  if (!isRooted && !CheckGlobalIntersect(true, false)) return true;

  Ref<BoundingBoxComponent> container;
  if (denInterior) {
    container = denInterior->Get<BoundingBoxComponent>();
    if (container) MoveInsideObject(container->ContainmentBox(), ObjectUtil::Describe(denInterior));
  } else {
    const std::optional<uint64_t> room = expectedRoom ? expectedRoom : GetRoomUID(false);
    if (!room || !Home()) return false;
    container = Home()->GetBBCForRoomUID(*room);
    if (container && GetRoomUID(true) != room) MoveInsideRoom(*room);
  }
  if (!container) return false;

  const Box inside = container->ContainmentBox();
  std::optional<Vector3> movement = isRooted ? FindMovementOnFloor(inside, toIgnore) : std::nullopt;
  if (!movement) movement = FindFreeMovement(CurrentBox(), inside, toIgnore);
  if (movement) MoveBy(*movement);
  return movement.has_value();
}

/// Where the room is full, the trunk alone has to be free, and the crown may hang over furniture.
std::optional<Vector3> BoundingBoxComponent::FindMovementOnFloor(const Box& container, const Objects& toIgnore) {
  static constexpr Vector3 roomForTrunk{0.6f, 0.6f, 0.6f};
  Box whole = CurrentBox();
  const std::optional<Vector3> floor = ObjectUtil::GetStageHitpoint(object->world, whole.centre);
  if (!floor) return std::nullopt;
  const Vector3 toFloor{0, floor->y - object->Position().y, 0}, root = object->Position() + toFloor;
  whole.centre += toFloor;
  whole.half.y = std::max(whole.half.y - 0.05f, 0.f);  // it touches the floor, and the ceiling when it is old

  Vector3 aside = container.centre - whole.centre, leeway = container.half - whole.half;
  aside.y = leeway.y = 0;
  const auto Find = [&](const Box& part) {
    return FindFreeMovement(part, {part.centre + aside, part.half + leeway}, toIgnore);
  };
  const Vector3 trunk = Least(whole.half, roomForTrunk);
  std::optional<Vector3> movement = Find(whole);
  if (!movement) movement = Find({{root.x, whole.Low().y + trunk.y, root.z}, trunk});
  return movement ? std::optional(*movement + toFloor) : std::nullopt;
}

namespace {

/// How far the search has to go one way, as far as it knows.
struct Limits {
  int low = -SpotSurvey::farthest - 1, high = SpotSurvey::farthest + 1;
  bool Has(int step) const { return step > low && step < high; }
  void End(int step) {
    if (step > 0) high = step;
    if (step < 0) low = step;
  }
};

}  // namespace

/// Calls `look` for each step of each shell around the start, from the inside out, until it answers true. A step goes
/// so far to the right, up and forwards.
static bool EachStepUntil(const auto& look) {
  for (int shell = 0; shell <= SpotSurvey::farthest; ++shell)
    for (int up = -shell; up <= shell; ++up)
      for (int left = -shell; left <= shell; ++left) {
        const bool isOnSide = std::abs(up) == shell || std::abs(left) == shell;
        for (int forwards = -shell; forwards <= shell; forwards += isOnSide ? 1 : 2 * shell)
          if (look(SpotSurvey::Step{-left, up, forwards}, shell)) return true;
      }
  return false;
}

/// Nothing is moved while it searches. What stands around is looked at once, or twice when all near places are taken.
std::optional<Vector3> BoundingBoxComponent::FindFreeMovement(const Box& start, const Box& container,
                                                              const Objects& toIgnore) {
  static constexpr int nearby = 3;
  SpotSurvey survey(start);
  const auto Survey = [&](int reach) {
    const Box region = survey.Region(reach);
    for (const Ref<Collider>& near : object->world.Get<Physics>().CollidersNear(region, {RaycastUtil::generalCastMask}))
      if (IsObstacle(near->object, true, toIgnore)) survey.Take(*near, reach);
  };
  Limits limits[3];
  Vector3 movement;
  const bool isFound = EachStepUntil([&](SpotSurvey::Step step, int shell) {
    for (int axis = 0; axis < 3; ++axis)
      if (!limits[axis].Has(step[axis])) return false;
    const Box place = survey.PlaceAt(step);
    if (!DoesAContainB(container, place)) {  // a step along one axis has met the container's wall
      for (int axis = 0; axis < 3; ++axis)
        if (!step[(axis + 1) % 3] && !step[(axis + 2) % 3]) limits[axis].End(step[axis]);
      return false;
    }
    if (shell > survey.Reach()) Survey(survey.Reach() < 0 ? nearby : SpotSurvey::farthest);
    movement = place.centre - start.centre;
    return !survey.IsTaken(step);
  });
  return isFound ? std::optional(movement) : std::nullopt;
}
