#pragma once
#include "core/registry/Global.h"
#include "engine/scene/Object.h"

class BoundingBoxComponent;
struct InventoryItem;
class RoomBase;
struct SaveableDogHome;

/// Answers where things are in the home and brings new ones into it.
class DogHome : public Component {
 public:
  static constexpr GlobalObject slot = GlobalObject::DOG_HOME;

  int allowedPens = 1;  // how many rooms the player may build
  FIELDS(allowedPens)
  int GetNumberOfAllowedPens() const { return allowedPens; }
  void UnlockAdditionalPens(int count) { allowedPens += count; }

  SaveableDogHome GetSavedDogHome() const;
  /// Without a record it is a new home.
  void LoadDogHome(const SaveableDogHome* savedHome);

  // --- building

  /// Also while a room is being decorated.
  bool IsInBuildMode() const;
  /// Unless the HUD is locked.
  void RequestModeToggle();
  void RequestEnterBuildMode(bool playSounds = true);
  void RequestExitBuildMode();
  void EachFrame() override;

  // --- rooms

  /// The room that new things go to; none when nothing is built.
  Ref<Object> GetTargetRoom() const;
  static Vector3 GetRoomCenter(Ref<Object> room) { return room->Position(); }
  Vector3 GetPosForRoom(std::optional<uint64_t> roomUID, Ref<Object> room) const;
  Ref<RoomBase> GetRoomForUID(uint64_t uid) const;
  Ref<BoundingBoxComponent> GetBBCForRoomUID(uint64_t roomUID) const;

  bool AnyGravModsActive() const;
  /// 1 where there is no such room.
  float GetGravModForRoomUID(std::optional<uint64_t> roomUID) const;

  /// The first room that the box lies in; if there is none and the box need not be in a room, the nearest one. Or else
  /// the first room that it touches at all.
  std::optional<uint64_t> GetRoomUIDForBoundingBox(BoundingBoxComponent& box, bool requireInRoom,
                                                   bool requireIntersectInstead) const;

  /// Of a dog in a den, or one that finishes it, the room of that den.
  std::optional<uint64_t> GetRoomUIDForDog(Ref<Object> dog) const;

  // --- new things

  Ref<Object> TrySpawnItem(const InventoryItem* item, Vector3 placementPos, std::optional<uint64_t> expectedRoom,
                           bool moveToGoodLocation, std::optional<Vector3> customScale = {},
                           std::optional<Quaternion> customRotation = {},
                           const std::vector<Ref<Object>>& toIgnoreDuringPlacement = {});
  /// In the middle of the target room.
  void TrySpawnDog();
  int GetRemainingAllowedDogs() const;

  CALLS(RequestModeToggle, RequestExitBuildMode, TrySpawnDog)
};
