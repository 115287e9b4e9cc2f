#pragma once
#include <deque>

#include "engine/scene/Object.h"

class Body;
class Joint;
class MobileCtr;

/// The unseen point that the pointer moves, and from which a carried body hangs on a spring. It slides along walls and
/// furniture instead of going into them.
class Carrier : public Component {
 public:
  float dogSpring = 25000, dogDamper = 1000;
  float moveMultiplier = 100;  // hundredths of a metre for one unit of the pointer's axes
  float depthMultiplier = 1;   // more for the way to the back, which the camera sees shortened
  float tunedViewHeight = 0;   // where the camera sees so many metres; elsewhere it keeps pace with the pointer
  float scrollSpeed = 100;     // four times the metres a second by which the lift buttons move it
  float maxSpeed = 150, maxYSpeed = 75;  // hundredths of a metre in a step
  int inputSamplesMax = 10;              // steps over which the pointer's travel is spread
  float hoverHeight = 3;                 // metres above the floor at which an item hangs at first
  FIELDS(dogSpring, dogDamper, moveMultiplier, depthMultiplier, tunedViewHeight, scrollSpeed, maxSpeed, maxYSpeed,
         inputSamplesMax, hoverHeight)

  /// `box` is the one around all that comes along with the body.
  void Attach(Ref<Body> body, Vector3 point, const Box& box);
  void Detach();
  Ref<Body> Carried() const { return carried; }

  /// Each frame of a carry: takes note of what the pointer and the wheel did.
  void GatherInput();
  /// Each step of it.
  void DragObjectSmart();
  /// The same for what shall hang above a point of the floor, wherever the pointer has come from.
  void DragAbove(Vector3 floor);
  Vector3 PlaceAbove(Vector3 floor) const { return floor + Vector3{0, height, 0}; }

  void Created() override;

 private:
  Vector2 GetSmoothedInput();
  Vector3 WantedWay();
  float WantedLift(const MobileCtr& flags);
  void MoveBy(Vector3 way);
  bool IsBlocked(Vector3 place) const;
  std::optional<Vector3> FindFreePlace(Vector3 from, Vector3 target) const;

  Ref<Body> objectCarrierRB, carried;
  Ref<Joint> joint;
  Vector3 dragBoxSize, dragBoxCenterOffset;
  Vector2 travel;       // of the pointer since the last step
  float wheelLift = 0;  // metres that are still owed
  float height = 0;     // above the floor, of what is placed
  std::deque<Vector2> inputBuffer;
};
