#pragma once
#include "engine/scene/Template.h"
#include "player/ring/IndicatorAction.h"
#include "presentation/motion/ScreenSpaceBillboard.h"

class IndicatorActionButton;
class ObjectIndicatorController;
class TextLabel;

/// Shows the paper tag of a thing, or a ring of buttons around it. The tag moves with its thing; a ring stays where it
/// has opened. Neither hides the HUD.
class ObjectIndicatorPens : public ScreenSpaceBillboard {
 public:
  /// Each frame, as texts may change. None hides it.
  void ShowTag(Ref<ObjectIndicatorController> of);

  /// Where the next ring opens: around a thing, or around a point of the floor, which is marked.
  void Follow(const ObjectIndicatorController& thing);
  void ShowContextMenuLocationCircle(Vector3 point);
  /// While the pointer is over a command, a line leads to the dog that would get it.
  void ShowActions(const std::vector<IndicatorAction>& actions, int page, Ref<Object> commandedDog);
  Signal<IndicatorAction> chosen;

  void HideEverything();

  void UpdateBillboard(bool force) override;

 private:
  void AddButton(const Template& blueprint, IndicatorAction action, Vector2 place, float delay);
  void RemoveIndicatorButtons();
  void KeepClearOfHUD();
  void UpdateDogLine();

  Ref<CanvasArea> mainUIHolder, activeObjectLine;
  Ref<TextLabel> objectNameText, objectDescriptionText, optionalLabelText;
  Ref<Object> optionalLabelHolder, choiceMenuHolder, dots;
  Template indicatorButtonBlueprint, backButtonBlueprint, locationCircleBlueprint;
  float buttonDelay = 0.05f, timeToLine = 0.1f;  // seconds
  float centerButtonOffset = 400;
  Vector2 buttonSize{240, 76};
  FIELDS_AND(ScreenSpaceBillboard, mainUIHolder, activeObjectLine, objectNameText, objectDescriptionText,
             optionalLabelText, optionalLabelHolder, choiceMenuHolder, dots, indicatorButtonBlueprint,
             backButtonBlueprint, locationCircleBlueprint, buttonDelay, timeToLine, centerButtonOffset, buttonSize)

  std::vector<Ref<IndicatorActionButton>> indicatorButtons;
  Ref<Object> contextMenuLocationCircle, lineDog;
  float timeSinceLineRequested = 0;
};
