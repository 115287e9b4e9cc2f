#pragma once
#include "engine/scene/Object.h"
#include "player/ring/IndicatorAction.h"

/// One button of a ring. Its colour tells what kind of action it is, and it bears the action's name.
class IndicatorActionButton : public Component {
 public:
  /// It pops in after the delay.
  void SetAction(IndicatorAction action, float delay, Callback onClick);
  /// The pointer is over it, and it would send the dog somewhere.
  bool WantsDogLine() const { return isPointerOver && IsDogAction(buttonAction) && !IsDogSelfAction(buttonAction); }

  void PointerEntered(const PointerEvent&) override { isPointerOver = true; }
  void PointerLeft(const PointerEvent&) override { isPointerOver = false; }

 private:
  Color ColorOfAction() const;
  Routine PopInRoutine(float delay);

  Ref<Object> face;  // a piece of the kit
  Ref<Object> tutorialArrow;
  Color moreColor, commandColor, specialActionColor, destroyColor, pupateColor, scoldColor, praiseColor;
  std::string whistleIcon, pupateIcon;
  FIELDS(face, tutorialArrow, moreColor, commandColor, specialActionColor, destroyColor, pupateColor, scoldColor,
         praiseColor, whistleIcon, pupateIcon)

  IndicatorAction buttonAction = IndicatorAction::NONE;
  bool isPointerOver = false;
};
