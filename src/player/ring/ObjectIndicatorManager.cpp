#include "player/ring/ObjectIndicatorManager.h"

#include "core/objects/ObjectUtil.h"
#include "engine/canvas/Pointer.h"
#include "engine/input/Input.h"
#include "engine/scene/Scene.h"
#include "engine/sound/Sound.h"
#include "persistence/scenes/SceneManagerBase.h"
#include "player/hand/ObjectGrabber.h"
#include "player/ring/ObjectIndicatorController.h"
#include "player/ring/ObjectIndicatorPens.h"
#include "player/ring/RingPage.h"

COMPONENT(ObjectIndicatorManager)

void ObjectIndicatorManager::Created() {
  view = object->world.Make(objectIndicatorBlueprint)->Get<ObjectIndicatorPens>();
  view->chosen.Listen(this, [this](IndicatorAction action) { OnChosen(action); });
}

void ObjectIndicatorManager::EachFrame() {
  if (!choiceMenuActive) return view->ShowTag(indicated);
  const bool isOutOfDate = (!ring.target && !ring.floorPoint) || commandedDog != RingActions::SelectedDog();
  if (isOutOfDate || object->world.Get<Input>().TakePress(Key::Escape)) CloseContextMenu();
}

void ObjectIndicatorManager::Indicate(Ref<ObjectIndicatorController> controller) {
  if (indicated) indicated->SetIndicated(false);
  indicated = controller;
  if (indicated) indicated->SetIndicated(true);
}

/// Furniture and what has just been made may not have got one.
static Ref<ObjectIndicatorController> ControllerOf(const Ref<Object>& obj) {
  return obj->GetOrAdd<ObjectIndicatorController>();
}

void ObjectIndicatorManager::ReportMouseOver(Ref<Object> obj) {
  if (!choiceMenuActive) Indicate(ControllerOf(obj));
}

void ObjectIndicatorManager::ReportMouseOff(Ref<Object> obj) {
  if (!choiceMenuActive && indicated && obj == indicated->object) Indicate(nullptr);
}

bool ObjectIndicatorManager::IsMouseOverContextButton() const {
  const std::vector<PointerHit>& hits = object->world.Get<Pointer>().Hits();
  return !hits.empty() && hits.front().object && hits.front().object->GetAbove<ObjectIndicatorPens>();
}

static bool AreRingsAllowed() {
  const auto scene = GlobalIfAny<SceneManagerBase>();
  return !scene || scene->currentGameMode != GameMode::BREEDING;
}

void ObjectIndicatorManager::ReportClick(Ref<Object> obj) {
  if (!AreRingsAllowed() || (!obj && IsMouseOverContextButton())) return;
  CloseContextMenu();
  if (!obj) return;
  Indicate(ControllerOf(obj));
  const RingActions actions(obj);
  if (actions.Offered().empty()) return;  // its tag is all there is to see
  view->Follow(*indicated);
  OpenRing(actions);
}

void ObjectIndicatorManager::ReportFloorClick(Vector3 point) {
  const bool wasOpen = choiceMenuActive;
  CloseContextMenu();
  if (wasOpen || !AreRingsAllowed() || !RingActions::SelectedDog()) return;
  view->ShowContextMenuLocationCircle(point);
  OpenRing(RingActions(point));
}

void ObjectIndicatorManager::OpenRing(const RingActions& actions) {
  if (actions.Offered().empty()) return CloseContextMenu();
  ring = actions;
  choiceMenuActive = true;
  commandedDog = RingActions::SelectedDog();
  Global<ObjectGrabber>()->HighlightActiveDog(commandedDog);
  ShowPage(0);
}

void ObjectIndicatorManager::ShowPage(int page) {
  currentActionPage = page;
  view->ShowActions(RingPage::Buttons(ring.Offered(), ring.Listed().size(), page), page, commandedDog);
}

void ObjectIndicatorManager::CloseContextMenu() {
  Indicate(nullptr);
  view->HideEverything();
  if (!std::exchange(choiceMenuActive, false)) return;
  ring = {};
  if (const auto hand = GlobalIfAny<ObjectGrabber>()) hand->ClearActiveDog(commandedDog);
}

void ObjectIndicatorManager::OnChosen(IndicatorAction action) {
  object->world.Get<Sound>().Play("contextMenu_click_default");
  if (action == IndicatorAction::PAGE_ADVANCE) return ShowPage(currentActionPage + 1);
  if (action == IndicatorAction::PAGE_BACK) return ShowPage(currentActionPage - 1);
  const RingActions chosenOn = ring;
  CloseContextMenu();
  if (!chosenOn.target && !chosenOn.floorPoint) return;
  if (action != IndicatorAction::CRACK_CORE && actionParticles)
    Make(actionParticles, chosenOn.target ? ObjectUtil::GetObjCenter(chosenOn.target) : *chosenOn.floorPoint);
  chosenOn.Run(action);
}
