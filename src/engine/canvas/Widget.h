#pragma once
#include "engine/canvas/PointerEvent.h"
#include "engine/drawing/flat/Graphic.h"
#include "engine/scene/Scene.h"

/// What a widget's picture is tinted with in each state.
struct WidgetColors {
  Color normal;
  Color highlighted{0.95f, 0.93f, 0.95f, 1};
  Color pressed{0.84f, 0.8f, 0.85f, 1};
  Color selected;
  Color disabled{0.85f, 0.82f, 0.85f, 0.55f};
  float multiplier = 1;
  float fadeSeconds = 0.1f;  // from one to the next, in real time
  FIELDS(normal, highlighted, pressed, selected, disabled, multiplier, fadeSeconds)
};

/// Something on a canvas that the player can use: base of buttons, sliders and so on. It shows its state in colours.
class Widget : public Component {
 public:
  bool isInteractable = true;
  WidgetColors colors;
  Ref<Graphic> graphic;  // that shows the state; when there is none, the first one on its object
  FIELDS(isInteractable, colors, graphic)

  enum class State { Normal, Highlighted, Pressed, Selected, Disabled };
  State CurrentState() const;

  /// Makes it the one that the keyboard is meant for. Pressing a widget does so, too.
  void Select();
  bool IsSelected() const;

  /// Told when it has become the selected one, and when it is no longer.
  virtual void Chosen() {}
  virtual void Deselected() {}

  void PointerEntered(const PointerEvent&) override { isPointerOver = true; }
  void PointerLeft(const PointerEvent&) override { isPointerOver = false; }
  void PointerPressed(const PointerEvent& event) override;
  void PointerReleased(const PointerEvent&) override { isPressed = false; }
  void Enabled() override { ShowState(true); }
  void EachFrame() override { ShowState(false); }
  void Disabled() override;

 protected:
  bool isPointerOver = false, isPressed = false;

 private:
  void ShowState(bool atOnce);
};
