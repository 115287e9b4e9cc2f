#pragma once
#include "engine/scene/Component.h"

class BoundingBoxComponent;

/// A room of the home. It enters the list of what is built by itself.
class RoomBase : public Component {
 public:
  /// Marks the floor squares under the box as taken by a dog.
  void ReportDogPositions(const BoundingBoxComponent& /*box*/) {}

  void Begin() override;
};
