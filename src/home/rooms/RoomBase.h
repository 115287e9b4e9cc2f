#pragma once
#include <map>

#include "engine/scene/Component.h"

class BoundingBoxComponent;

/// A room of the home. It enters the list of what is built by itself.
class RoomBase : public Component {
 public:
  /// Marks the floor squares under the box as taken by a dog.
  void ReportDogPositions(const BoundingBoxComponent& /*box*/) {}

  /// Placed objects may change the gravity in the room; it takes the mean of their multipliers.
  void AddGravMod(uint64_t placedObjectUID, float mod) { gravMods[placedObjectUID] = mod; }
  void RemoveGravMod(uint64_t placedObjectUID);
  float GetGravMod() const;
  bool IsGravModActive() const { return GetGravMod() != 1; }

  void Begin() override;

 private:
  std::map<uint64_t, float> gravMods;
};
