#pragma once
#include <optional>
#include <vector>

#include "dog/body/walking/PathPosition.h"
#include "engine/scene/Object.h"

/// Where a dog is among rooms and pipes, and how it gets from there to a target. It sits on the dog's root.
class NodeAssociationController : public Component {
 public:
  bool IsInPipe() const { return currentPipe.has_value(); }
  /// For pipes, when a dog has come in; none when it has left.
  void SetCurrentPipe(Ref<Object> newPipe);

  /// The corners to walk by; none when there is no way. For a dog that `needsRoom`, the widest way.
  std::vector<PathPosition> GetPathToTarget(Ref<Object> target, bool useTargetPosDirectly,
                                            bool needsRoom = false) const;

 private:
  std::optional<uint64_t> currentPipe;
};
