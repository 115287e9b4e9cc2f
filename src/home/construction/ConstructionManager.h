#pragma once
#include "core/registry/Global.h"
#include "engine/scene/Object.h"

/// All rooms and pipes that are built.
class ConstructionManager : public Component {
 public:
  static constexpr GlobalObject slot = GlobalObject::CONSTRUCTION_MANAGER;

  std::vector<Ref<Object>> GetAllRooms() const;
  /// A room or pipe; none when it is not built (any more).
  Ref<Object> GetObjectForUID(uint64_t uid) const;

  /// Whether the gravity is changed in any room. Every moving body asks, so it is looked up once a frame.
  bool AnyGravModsActive();

  /// Both carry a BuildObjectInfo.
  void AddRoom(Ref<Object> room);
  void AddPipe(Ref<Object> pipe) { pipes.push_back(pipe); }

 private:
  std::vector<Ref<Object>> rooms, pipes;
  std::optional<uint64_t> lastGravboostCheckUpdateTime;  // a frame
  bool gravboostCheckCachedVal = false;
};
