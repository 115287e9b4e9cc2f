#pragma once
#include "engine/scene/Object.h"

/// A gate: it lies in the mouth of an entrance, before its stream, and tells the pipe what comes in.
class PipeEntryExitTrigger : public Component {
 public:
  void TriggerEntered(Collider& other) override;
};

/// Counts the dogs that arrive at a place, each once.
class PipeLandingZone : public Component {
 public:
  int dogCount = 0;
  FIELDS(dogCount)

  /// Those that were here count again when they come back.
  void ClearDogs() { uniqueDogs.clear(); }
  void TriggerEntered(Collider& other) override;

 private:
  std::vector<Ref<Object>> uniqueDogs;
};
