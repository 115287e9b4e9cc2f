#pragma once
#include "engine/scene/Object.h"

class Line;

/// Shows where a carried thing would come down: a beam below it, and a circle on the floor.
class DropMarker : public Component {
 public:
  Ref<Line> column;
  Ref<Object> locationCircle;  // of radius 1
  FIELDS(column, locationCircle)

  void Show(float radius);
  void Hide();
  bool IsShown() const { return isShown; }

  /// Goes below that point. Answers the thing that lies between it and the floor, if any.
  Ref<Object> PlaceBelow(Vector3 top, Ref<Object> carried);

  void Created() override;

 private:
  Routine ResizeRoutine(float size);

  bool isShown = false;
  Running resizing;
};
