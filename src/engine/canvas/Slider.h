#pragma once
#include "engine/canvas/CanvasArea.h"
#include "engine/canvas/Widget.h"

/// A value that the player sets by dragging. The handle and the bar that fills up to it are areas below an area that
/// says how far they reach.
class Slider : public Widget {
 public:
  float lowest = 0, highest = 1;
  bool isWhole = false;     // only whole numbers
  bool isVertical = false;  // from the lower end up
  Ref<CanvasArea> handle, bar;
  Event onChange;
  Event onRelease;  // the player lets go of it
  FIELDS_AND(Widget, value, lowest, highest, isWhole, isVertical, handle, bar, onChange, onRelease)

  float Value() const { return value; }
  void Set(float newValue);
  void SetSilently(float newValue);

  void Created() override { SetSilently(value); }
  void PointerPressed(const PointerEvent& event) override;
  void PointerReleased(const PointerEvent& event) override;
  void Dragged(const PointerEvent& event) override;

 private:
  void Follow(const PointerEvent& event);

  float value = 0;
};
