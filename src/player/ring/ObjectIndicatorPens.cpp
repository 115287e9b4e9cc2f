#include "player/ring/ObjectIndicatorPens.h"

#include <numeric>

#include "engine/drawing/Drawing.h"
#include "engine/scene/Scene.h"
#include "engine/text/TextLabel.h"
#include "player/camera/FocusPlaces.h"
#include "player/camera/PenFocus.h"
#include "player/hud/GUIManagerPens.h"
#include "player/ring/IndicatorActionButton.h"
#include "player/ring/ObjectIndicatorController.h"
#include "player/ring/RingPage.h"
#include "presentation/kit/KitPiece.h"

COMPONENT(ObjectIndicatorPens)

void ObjectIndicatorPens::ShowTag(Ref<ObjectIndicatorController> of) {
  const auto texts = of ? of->GetTexts() : std::nullopt;
  mainUIHolder->object->Activate(texts.has_value());
  if (!texts) return;
  objectNameText->text = texts->name;
  objectDescriptionText->text = texts->description;
  optionalLabelText->text = texts->label;
  optionalLabelHolder->Activate(texts->label.size() >= 2);
  optionalLabelHolder->Get<CanvasArea>()->SetSize({std::max(optionalLabelText->TextArea().Size().x + 44, 150.f), 40});
  referenceTransforms = {mainUIHolder, optionalLabelHolder->Get<CanvasArea>()};
  Follow(*of);
}

void ObjectIndicatorPens::Follow(const ObjectIndicatorController& thing) {
  worldspaceOffset = thing.GetWorldspaceOffset();
  SetFollowTransform(thing.GetFollowTransform());
}

void ObjectIndicatorPens::ShowContextMenuLocationCircle(Vector3 point) {
  worldspaceOffset = {};
  SetFollowPosition(point);
  contextMenuLocationCircle = Make(locationCircleBlueprint, point + Vector3{0, 0.03f, 0});
}

void ObjectIndicatorPens::ShowActions(const std::vector<IndicatorAction>& actions, int page, Ref<Object> commandedDog) {
  RemoveIndicatorButtons();
  mainUIHolder->object->Deactivate();
  lineDog = commandedDog;
  const int count = int(actions.size());
  dots->Activate(count >= RingPage::actionsPerPage - 1);
  if (page > 0) AddButton(backButtonBlueprint, IndicatorAction::PAGE_BACK, {}, 0);

  std::vector<int> turns(count);  // in which they pop in
  std::iota(turns.begin(), turns.end(), 0);
  for (int i = count - 1; i > 0; --i) std::swap(turns[i], turns[object->world.random.Whole(0, i + 1)]);
  for (int i = 0; i < count; ++i) {
    const Vector2 place = RingPage::Place(i, count, page, centerButtonOffset, buttonSize);
    AddButton(indicatorButtonBlueprint, actions[i], place, buttonDelay * float(turns[i]));
  }
  KeepClearOfHUD();
}

void ObjectIndicatorPens::AddButton(const Template& blueprint, IndicatorAction action, Vector2 place, float delay) {
  const Ref<Object> made = object->world.Make(blueprint, {}, choiceMenuHolder);
  made->Get<CanvasArea>()->SetPosition(place);
  AddReferenceTransform(made->Get<CanvasArea>());
  indicatorButtons.push_back(made->Get<IndicatorActionButton>());
  indicatorButtons.back()->SetAction(action, delay, [this, action] { chosen(action); });
}

void ObjectIndicatorPens::RemoveIndicatorButtons() {
  for (const Ref<IndicatorActionButton>& button : std::exchange(indicatorButtons, {})) button->object->Remove();
  ClearReferenceTransforms();
  dots->Deactivate();
}

void ObjectIndicatorPens::HideEverything() {
  RemoveIndicatorButtons();
  mainUIHolder->object->Deactivate();
  if (contextMenuLocationCircle) contextMenuLocationCircle->Remove();
}

void ObjectIndicatorPens::UpdateBillboard(bool force) {
  if (force || indicatorButtons.empty()) {
    ScreenSpaceBillboard::UpdateBillboard(force);
    if (mainUIHolder->object->IsActive()) KeepClearOfHUD();
  } else {
    LockToScreen();
  }
  if (!force) UpdateDogLine();
}

void ObjectIndicatorPens::KeepClearOfHUD() {
  const auto hud = GlobalIfAny<GUIManagerPens>();
  if (!hud || !hud->mainCanvas) return LockToScreen();
  const float gap = 20 * object->Scale().x;  // the sheet below a column of knobs is a little wider than they are
  std::vector<Rect> taken;
  for (const Ref<KitPiece>& piece : hud->mainCanvas->GetAllBelow<KitPiece>())
    if (const Ref<CanvasArea> area = piece->object->Get<CanvasArea>()) {
      const auto corners = area->Corners();
      taken.push_back({{corners[0].x - gap, corners[0].y - gap}, {corners[2].x + gap, corners[2].y + gap}});
    }
  LockToScreen(taken);
}

void ObjectIndicatorPens::UpdateDogLine() {
  const Ref<PenFocus> focus = PenFocus::Of(object->world);
  const bool isWanted =
      lineDog && focus && !focus->FollowCamActive() &&
      std::ranges::any_of(indicatorButtons, [](const auto& button) { return button->WantsDogLine(); });
  timeSinceLineRequested = isWanted ? timeSinceLineRequested + object->world.clock.realFrame : 0;
  Object& line = *activeObjectLine->object;
  line.Activate(timeSinceLineRequested >= timeToLine);
  if (!line.IsActiveItself()) return;
  const Vector3 seen = focus->object->Get<Camera>()->WorldToScreen(FocusPlaces::FollowPointOf(lineDog)->Position());
  if (seen.z <= 0) return line.Deactivate();
  const Vector3 way = mainTransform->WorldPose().Inward(seen);
  activeObjectLine->SetSize({Vector2{way.x, way.y}.Length(), activeObjectLine->GivenSize().y});
  line.SetLocalRotation(Quaternion::About({0, 0, 1}, std::atan2(way.y, way.x) * 180 / pi));
}
