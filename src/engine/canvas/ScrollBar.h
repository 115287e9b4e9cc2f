#pragma once
#include "engine/canvas/CanvasArea.h"
#include "engine/canvas/Widget.h"

/// Shows and changes which part of something long is in view. 1 is the top, or the right end.
class ScrollBar : public Widget {
 public:
  bool isVertical = true;
  Ref<CanvasArea> handle;  // below an area that says how far it can go
  Event onChange;
  FIELDS_AND(Widget, value, share, isVertical, handle, onChange)

  float Value() const { return value; }
  void Set(float newValue);
  void SetSilently(float newValue);

  /// How much is in view, 0 to 1: the length of the handle.
  float Share() const { return share; }

  /// Shows where something is that is moved by other means as well, and how much of it is in view.
  void Show(float place, float newShare);
  /// Whether anybody set its value since this was last asked, be it to the same one.
  bool TakeOrder() { return std::exchange(wasSet, false); }

  void Created() override { PlaceHandle(); }
  void PointerPressed(const PointerEvent& event) override;
  void Dragged(const PointerEvent& event) override;

 private:
  float PlaceOf(const PointerEvent& event) const;  // along the way, 0 to 1
  void PlaceHandle();

  float value = 1, share = 0.3f;
  float grip = 0;  // where on the handle the player holds it
  bool wasSet = true;
};
