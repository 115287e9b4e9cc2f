#pragma once
#include "engine/canvas/Widget.h"

/// Calls whoever listens when it is pressed and released.
class Button : public Widget {
 public:
  Event onClick;
  FIELDS_AND(Widget, onClick)

  void PointerClicked(const PointerEvent& event) override;
};

/// A button that is switched on and off.
class Toggle : public Button {
 public:
  Event onChange;
  Ref<Object> mark;  // is there while it is on
  FIELDS_AND(Button, isOn, onChange, mark)

  bool IsOn() const { return isOn; }
  void Set(bool on);
  void SetSilently(bool on);

  void Created() override { SetSilently(isOn); }
  void PointerClicked(const PointerEvent& event) override;

 private:
  bool isOn = false;
};
