#include <bitset>

#include "core/BoundingBoxComponent.h"
#include "core/ObjectConnectionsManager.h"
#include "core/ObjectUtil.h"
#include "core/RaycastUtil.h"
#include "home/DogHome.h"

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
  ForceUpdateBoundingBox();
  if (!CheckGlobalIntersect(true, false)) return true;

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

  const std::optional<Vector3> movement = FindFreeMovement(container->ContainmentBox(), toIgnore);
  if (movement) MoveBy(*movement);
  return movement.has_value();
}

bool BoundingBoxComponent::IsFree(const Box& place, const Objects& toIgnore, Vector3& obstacle) const {
  static Hit hits[100];
  const size_t count = RaycastUtil::GoodBoxCastAllNonAlloc(object->world, place, {0, 1, 0}, {}, 0, hits);
  for (const Hit& hit : std::span(hits, count))
    if (IsObstacle(hit, true, toIgnore)) {
      obstacle = hit.point;
      return false;
    }
  return true;
}

namespace {

/// The places that a search looks at: a grid of steps around the start, in shells from the inside out.
class Steps {
 public:
  static constexpr int shells = 20;

  struct Step {
    int up, left, forwards;
  };

  /// Calls `look` for each step of each shell, until it answers true.
  static bool EachUntil(const auto& look) {
    for (int shell = 0; shell < shells; ++shell)
      for (int up = -shell; up <= shell; ++up)
        for (int left = -shell; left <= shell; ++left) {
          const bool isOnSide = std::abs(up) == shell || std::abs(left) == shell;
          for (int forwards = -shell; forwards <= shell; forwards += isOnSide || shell == 0 ? 1 : 2 * shell)
            if (look(Step{up, left, forwards})) return true;
        }
    return false;
  }

  bool IsTaken(Step step) const { return taken[Index(step)]; }

  /// Notes all steps at which a box of that half size, which stands at `start` at first, holds a point.
  void Take(Vector3 point, const Box& start, Vector3 size) {
    const auto Range = [](float away, float half, float size) {
      const float reach = half - 1e-4f;  // what only touches is not taken
      if (size <= 0) return std::pair(0, -1);
      return std::pair(std::max(int(std::ceil((away - reach) / size)), 1 - shells),
                       std::min(int(std::floor((away + reach) / size)), shells - 1));
    };
    const Vector3 away = point - start.centre;
    const auto [lowUp, highUp] = Range(away.y, start.half.y, size.y);
    const auto [lowLeft, highLeft] = Range(-away.x, start.half.x, size.x);
    const auto [lowForwards, highForwards] = Range(away.z, start.half.z, size.z);
    for (int up = lowUp; up <= highUp; ++up)
      for (int left = lowLeft; left <= highLeft; ++left)
        for (int forwards = lowForwards; forwards <= highForwards; ++forwards)
          taken[Index({up, left, forwards})] = true;
  }

 private:
  static constexpr int width = 2 * shells - 1;
  static size_t Index(Step step) {
    return size_t(((step.up + shells - 1) * width + step.left + shells - 1) * width + step.forwards + shells - 1);
  }
  std::bitset<size_t(width) * width * width> taken;
};

/// How far the search has to go one way, as far as it knows.
struct Limits {
  int low = -Steps::shells, high = Steps::shells;
  bool Has(int step) const { return step > low && step < high; }
  void End(int step) {
    if (step > 0) high = step;
    if (step < 0) low = step;
  }
};

}  // namespace

/// Nothing is moved while it searches, and each obstacle that a cast meets rules out all places that hold the same
/// point of it. So a crowded room costs thousands of casts instead of sixty thousand.
std::optional<Vector3> BoundingBoxComponent::FindFreeMovement(const Box& container, const Objects& toIgnore) {
  static constexpr float longestStep = 2;
  const Box start = CurrentBox();
  const Vector3 size = Least(start.half, {longestStep, longestStep, longestStep});
  Steps steps;
  Limits ups, lefts, forwards;
  Vector3 movement;
  const bool isFound = Steps::EachUntil([&](Steps::Step step) {
    if (!ups.Has(step.up) || !lefts.Has(step.left) || !forwards.Has(step.forwards)) return false;
    movement = {-size.x * float(step.left), size.y * float(step.up), size.z * float(step.forwards)};
    const Box place{start.centre + movement, start.half};
    if (!DoesAContainB(container, place)) {  // a step along one axis has met the container's wall
      if (!step.left && !step.forwards) ups.End(step.up);
      if (!step.up && !step.forwards) lefts.End(step.left);
      if (!step.up && !step.left) forwards.End(step.forwards);
      return false;
    }
    if (steps.IsTaken(step)) return false;
    Vector3 obstacle;
    if (IsFree(place, toIgnore, obstacle)) return true;
    steps.Take(obstacle, start, size);
    return false;
  });
  return isFound ? std::optional(movement) : std::nullopt;
}
