#pragma once
#include "engine/canvas/Button.h"
#include "engine/canvas/CanvasArea.h"
#include "engine/canvas/ScrollBar.h"

/// A window onto something larger, moved by dragging, wheel, scroll bar or code. Its object has the area that stays in
/// view, and a CanvasGroup that clips.
class ScrollArea : public Component {
 public:
  Ref<CanvasArea> content;
  Ref<ScrollBar> bar, levelBar;            // upright and level
  bool isUpright = true, isLevel = false;  // which ways it moves
  bool canBeDragged = true;
  bool givesOut = false;        // a button dragged out at a side counts as clicked: what it gives is on its way already
  float deceleration = 0.135f;  // the share of its speed that is left a second after it was let go; 0 stops at once
  float wheelStep = 60;         // canvas units a notch
  float barRoom = 0;            // beside the view, which fills it while everything is in view and the bar is gone
  FIELDS(content, bar, levelBar, isUpright, isLevel, canBeDragged, givesOut, deceleration, wheelStep, barRoom)

  /// Which part is in view, each way from 0 to 1: y 1 is the top, x 1 the right end.
  Vector2 Position();
  void SetPosition(Vector2 position);

  /// Ends its gliding. The answer is whether that was so fast that nobody could aim at anything there.
  bool Stop();

  void DragBegan(const PointerEvent& event) override;
  void Dragged(const PointerEvent& event) override;
  void DragEnded(const PointerEvent& event) override;
  void Scrolled(const PointerEvent& event) override;
  void AfterFrame() override;
  void Disabled() override;

 private:
  struct Room {
    Rect view, content;  // both as seen from the view's object
  };
  Room Measure();
  void Move(Vector2 by);
  Vector2 Beyond();  // how far it was pulled over its ends
  void FollowBars();
  void ShowBar(ScrollBar& shown, float place, float seen, float whole);

  Vector2 speed;  // canvas units a second
  Vector2 heldAt, heldPosition;
  Ref<Button> heldButton;
  bool isHeld = false;
};
