#pragma once
#include "engine/scene/Object.h"

/// Lets a developer drag a part of a dog with the pointer, and fling it with a quick click.
class DogMover : public Component {
 public:
  bool dragEnabled = true;
  int quickClickFrameLimit = 5;
  float agitationForce = 5;   // of the fling, for each metre from the pointer
  float zScrollSpeed = 25;    // metres a second
  float moveMultiplier = 25;  // metres for the height or width of the screen
  float raycastDist = 100;
  FIELDS(dragEnabled, quickClickFrameLimit, agitationForce, zScrollSpeed, moveMultiplier, raycastDist)

  Ref<Object> Held() const { return dogRef; }

  void EachFrame() override;

 private:
  void TakeUnderPointer();
  void Drag();
  void Drop();

  Vector2 lastMousePos;
  int quickClickFrameCounter = 0;
  Ref<Object> dogRef;
};
