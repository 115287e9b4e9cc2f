#pragma once
#include "dog/body/walking/WalkController.h"
#include "dog/mind/behaviors/SpotFinder.h"

class DogBehaviorBase;

/// Sends a dog somewhere. The callback tells that it is there. Where there is no way, its behaviour is interrupted.
struct TargetPointHelper {
  static void TargetGivenPoint(Object& dog, Ref<Object> target, Callback callback, const WalkRequest& how);
  /// A point on the floor.
  static void TargetGivenPosition(Object& dog, Vector3 position, Callback callback);
  /// Anywhere in that room.
  static void TargetRoom(Object& dog, RoomBase& room, Callback callback);
  /// Some point that it can see, 5 to 20 metres away if the room is that large.
  static void TargetRandomConnectedPoint(Object& dog, Callback callback);
  /// The floor around a spot in a room is reserved for the behaviour.
  static void TargetSpot(Object& dog, const SpotWish& wish, DogBehaviorBase& owner, Callback callback);

  static void StopWalking(Object& dog);
};
