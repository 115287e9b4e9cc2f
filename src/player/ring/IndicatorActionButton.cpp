#include "player/ring/IndicatorActionButton.h"

#include "engine/scene/Scene.h"
#include "engine/sound/Sound.h"
#include "presentation/kit/KitPiece.h"
#include "progression/tutorial/TutorialController.h"

COMPONENT(IndicatorActionButton)

void IndicatorActionButton::SetAction(IndicatorAction action, float delay, Callback onClick) {
  buttonAction = action;
  object->name = NameOf(action);
  const Ref<KitPiece> piece = face->Get<KitPiece>();
  piece->OnClick(std::move(onClick));
  if (action != IndicatorAction::PAGE_BACK) {
    piece->text = GetTextForAction(action);
    piece->color = ColorOfAction();
    piece->SetIcon(IsDogAction(action) ? whistleIcon : action == IndicatorAction::PUPATE_DOG ? pupateIcon : "");
  }
  if (tutorialArrow)
    tutorialArrow->Activate(action == IndicatorAction::PUPATE_DOG &&
                            TutorialController::GetCurrentState() == TutorialState::MUTATION_PROMPT);
  Run(PopInRoutine(delay));
}

Color IndicatorActionButton::ColorOfAction() const {
  switch (buttonAction) {
    case IndicatorAction::PAGE_ADVANCE: return moreColor;
    case IndicatorAction::SCOLD: return scoldColor;
    case IndicatorAction::PRAISE: return praiseColor;
    case IndicatorAction::PUPATE_DOG: return pupateColor;
    case IndicatorAction::DESTROY: return destroyColor;
    default: return IsDogAction(buttonAction) ? commandColor : specialActionColor;
  }
}

Routine IndicatorActionButton::PopInRoutine(float delay) {
  if (delay > 0) co_await RealSeconds(delay);
  object->world.Get<Sound>().Play("contextMenu_buttonIn");
  face->Activate();
}
