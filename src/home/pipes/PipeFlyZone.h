#pragma once
#include "engine/scene/Component.h"
#include "home/pipes/PipeSegmentType.h"

class Body;
class Pipe;

/// The air stream in one piece of a pipe: a trigger that pushes dogs and loose things on, and harder while they are
/// slow.
class PipeFlyZone : public Component {
 public:
  PipeSegmentType segmentDir = PipeSegmentType::Left;      // the way out of the piece, as it flows from the start
  PipeSegmentType prevSegmentDir = PipeSegmentType::Left;  // and the way in
  float gravMultiplier = 200;                              // newtons on each collider of a dog
  float magnitudeMin = 10;                                 // metres a second below which the second push is given
  float topSpeed = 25;  // without one, dogs are shot across the room and their joints burst
  FIELDS(segmentDir, prevSegmentDir, gravMultiplier, magnitudeMin, topSpeed)

  void Begin() override;
  void TriggerStays(Collider& other) override;

 private:
  Vector3 Way() const;
  void Launch(Body& body, float share, float secondShare) const;

  Ref<Pipe> pipeRef;
};
