#include "core/space/BoundingBoxComponent.h"
#include "core/objects/ObjectConnectionsManager.h"
#include "core/objects/ObjectUtil.h"
#include "core/space/RaycastUtil.h"
#include "core/space/SpotSurvey.h"
#include "core/util/Tags.h"
#include "home/DogHome.h"

/// A plant that stands upright must not end in the air: nothing lets it fall.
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
  const std::optional<Vector3> floor =
      isRooted ? ObjectUtil::GetStageHitpoint(object->world, object->Position()) : std::nullopt;
  if (floor) MoveBy({0, floor->y - object->Position().y, 0});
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
  std::optional<Vector3> movement = FindFreeMovement(inside, toIgnore, isRooted);
  if (!movement && isRooted) movement = FindFreeMovement(inside, toIgnore, false);  // in the air rather than lost
  if (movement) MoveBy(*movement);
  return movement.has_value();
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
std::optional<Vector3> BoundingBoxComponent::FindFreeMovement(const Box& container, const Objects& toIgnore,
                                                              bool isRooted) {
  static constexpr int nearby = 3;
  Box own = CurrentBox(), space = container;
  if (isRooted) {  // clear of the floor; and its crown may hang over furniture
    const Box whole{own.centre + Vector3{0, 0.1f, 0}, own.half - Vector3{0, 0.1f, 0}};
    const Vector3 root = object->Position(), half = Least(whole.half, {0.6f, 0.6f, 0.6f});
    own = {{root.x, whole.Low().y + half.y, root.z}, half};
    space = {container.centre + own.centre - whole.centre, container.half + own.half - whole.half};
  }
  SpotSurvey survey(own);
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
    if (isRooted && step[1] != 0) return false;
    const Box place = survey.PlaceAt(step);
    if (!DoesAContainB(space, place)) {  // a step along one axis has met the container's wall
      for (int axis = 0; axis < 3; ++axis)
        if (!step[(axis + 1) % 3] && !step[(axis + 2) % 3]) limits[axis].End(step[axis]);
      return false;
    }
    if (shell > survey.Reach()) Survey(survey.Reach() < 0 ? nearby : SpotSurvey::farthest);
    movement = place.centre - own.centre;
    return !survey.IsTaken(step);
  });
  return isFound ? std::optional(movement) : std::nullopt;
}
