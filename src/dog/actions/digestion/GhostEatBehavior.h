#pragma once
#include "engine/scene/Object.h"
#include "persistence/records/ValueRecords.h"

/// What a ghost dog has swallowed.
class GhostEatBehavior : public Component {
 public:
  Ref<Object> eatenObject;

  // Stand-in: ghosts swallow nothing yet.
  void RequestEat(Ref<Object> /*food*/, const Callback& callback) { callback(); }
  void RequestStopEating(bool /*naturalEnd*/) {}

  /// Lets go of it and tells the object links.
  void DropEatenObject();

  /// The record of the swallowed object, at the size that it had before.
  std::optional<SerializableScenePiece> GetSaveableEatenObject(Ref<Object> eaten) const;
};
