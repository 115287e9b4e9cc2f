#pragma once
#include "core/registry/Global.h"
#include "engine/scene/Object.h"

class BoundingBoxComponent;
struct InventoryItem;
class RoomBase;

/// Answers where things are in the home and brings new ones into it.
class DogHome : public Component {
 public:
  static constexpr GlobalObject slot = GlobalObject::DOG_HOME;

  int allowedPens = 1;

  /// The room that new things go to; none when nothing is built.
  Ref<Object> GetTargetRoom() const;
  static Vector3 GetRoomCenter(Ref<Object> room) { return room->Position(); }
  Vector3 GetPosForRoom(std::optional<uint64_t> roomUID, Ref<Object> room) const;
  Ref<RoomBase> GetRoomForUID(uint64_t uid) const;
  Ref<BoundingBoxComponent> GetBBCForRoomUID(uint64_t roomUID) const;

  bool AnyGravModsActive() const;
  /// 1 where there is no such room.
  float GetGravModForRoomUID(std::optional<uint64_t> roomUID) const;

  /// The first room that the box lies in, or that it touches at all. If there is none and the box need not be in a
  /// room, the nearest one.
  std::optional<uint64_t> GetRoomUIDForBoundingBox(BoundingBoxComponent& box, bool requireInRoom,
                                                   bool requireIntersectInstead) const;

  Ref<Object> TrySpawnItem(const InventoryItem* item, Vector3 placementPos, std::optional<uint64_t> expectedRoom,
                           bool moveToGoodLocation, std::optional<Vector3> customScale = {},
                           std::optional<Quaternion> customRotation = {},
                           const std::vector<Ref<Object>>& toIgnoreDuringPlacement = {});
  /// In the middle of the target room.
  void TrySpawnDog();
  void UnlockAdditionalPens(int count) { allowedPens += count; }
};
