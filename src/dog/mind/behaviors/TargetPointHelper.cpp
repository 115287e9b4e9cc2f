#include "dog/mind/behaviors/TargetPointHelper.h"

#include "core/space/NavmeshHelper.h"
#include "core/space/RaycastUtil.h"
#include "dog/body/hub/LegController.h"
#include "dog/mind/behaviors/DogBehaviorBase.h"
#include "dog/mind/decision/DogAI.h"
#include "home/pipes/Pipe.h"
#include "home/rooms/RoomBase.h"

void TargetPointHelper::TargetGivenPoint(Object& dog, Ref<Object> target, Callback callback, const WalkRequest& how) {
  if (dog.Get<WalkController>()->SetPathingTarget(target, std::move(callback), how))
    dog.Get<LegController>()->StartSimulatedWalk();
}

/// The walk removes it when it ends.
static Ref<Object> MakeWaypost(Object& dog, const std::string& purpose, Vector3 position) {
  const Ref<Object> post = dog.world.Make("TempFacingTarget (" + purpose + ") " + dog.name);
  post->SetPosition(position);
  return post;
}

void TargetPointHelper::TargetGivenPosition(Object& dog, Vector3 position, Callback callback) {
  TargetGivenPoint(dog, MakeWaypost(dog, "RandomConnectedPoint", position), std::move(callback),
                   {.isGroundPosition = true, .destroyTargetAfter = true});
}

void TargetPointHelper::TargetRoom(Object& dog, RoomBase& room, Callback callback) {
  TargetGivenPoint(dog, MakeWaypost(dog, "TargetRoom", room.GetRoomCenter()), std::move(callback),
                   {.destroyTargetAfter = true, .targetRoomUID = room.GetUID()});
}

/// A pipe would carry off whoever stops in it.
static bool IsInPipe(World& world, Vector3 point) {
  static constexpr float highestRoof = 10;
  const auto roof = RaycastUtil::StageRaycast(world, point, {0, 1, 0}, highestRoof);
  return roof && roof->object->Root().Get<Pipe>();
}

/// Looks all around, beginning anywhere, for a point with free floor below it and no wall before it.
static std::optional<Vector3> FindConnectedPointAtRadius(World& world, Vector3 origin, float radius) {
  static constexpr int stepAmount = 15;  // degrees
  static constexpr float downcastDist = 3;
  const int first = world.random.Whole(0, 360);
  for (int angle = first; angle < first + 360; angle += stepAmount) {
    const Vector3 direction = Quaternion::FromAngles({0, float(angle), 0}) * Vector3{1, 0, 0};
    const Vector3 point = origin + direction * radius;
    if (RaycastUtil::StageRaycast(world, origin, direction, radius) || IsInPipe(world, point)) continue;
    const auto floor = RaycastUtil::StageRaycast(world, point, {0, -1, 0}, downcastDist);
    if (const auto ground = floor ? Global<NavmeshHelper>()->IsPointOnNavmesh(floor->point) : std::nullopt)
      return ground;
  }
  return {};
}

void TargetPointHelper::TargetRandomConnectedPoint(Object& dog, Callback callback) {
  static constexpr float radiusMin = 5, radiusMax = 20;
  const Vector3 origin = dog.Get<LegController>()->internalFacingObj->Position();
  std::optional<Vector3> point;
  for (float radius = dog.world.random.Between(radiusMin, radiusMax); !point && radius >= 1; radius /= 2)
    point = FindConnectedPointAtRadius(dog.world, origin, radius);
  TargetGivenPosition(dog, point.value_or(origin), std::move(callback));
}

void TargetPointHelper::TargetSpot(Object& dog, const SpotWish& wish, DogBehaviorBase& owner, Callback callback) {
  DogAI& ai = *dog.Get<DogAI>();
  const std::optional<Spot> spot = SpotFinder(ai, wish).Find();
  if (!spot) return ai.ForceInterruptBehavior();
  if (spot->room) owner.ReservePositionInRoom(spot->position, *spot->room);
  if (spot->isHere) return callback();
  TargetGivenPosition(dog, spot->position, std::move(callback));
}

void TargetPointHelper::StopWalking(Object& dog) {
  dog.Get<LegController>()->StopSimulatedWalk();
  dog.Get<WalkController>()->RemoveFacingTarget();
}
