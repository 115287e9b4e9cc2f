#pragma once
#include <optional>

#include "engine/scene/Object.h"
#include "player/placement/Cell.h"

class RoomBase;

/// Takes a dog into dens and out again. It sits on the dog's root.
class DogDenController : public Component {
 public:
  /// A full den interrupts what the dog is doing.
  void EnterDen(Ref<Object> den);
  void ExitDen();

  // Stand-in: dogs neither scratch nor build yet.
  void RequestScratchAtGround(const Callback& callback) { callback(); }
  void RequestStopScratchingAtGround() {}
  void FinalizeDenConstruction(Ref<Object> /*den*/, const Callback& callback) { callback(); }

  std::optional<uint64_t> GetCurrentlyOccupiedDen() const { return occupiedDen; }
  bool IsInDen() const { return occupiedDen.has_value(); }

  // Stand-in: the hand, the ring on the floor and the camera ask for these.
  bool isScratching = false;
  bool CanDigHole(RoomBase& /*room*/, Cell /*square*/) const { return false; }
  Ref<Object> GetCurrentlyOccupiedDenObject() const { return nullptr; }

 private:
  void MoveTo(Vector3 place);

  std::optional<uint64_t> occupiedDen;
};
