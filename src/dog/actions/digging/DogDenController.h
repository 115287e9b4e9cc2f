#pragma once
#include <optional>

#include "engine/scene/Object.h"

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

 private:
  void MoveTo(Vector3 place);

  std::optional<uint64_t> occupiedDen;
};
