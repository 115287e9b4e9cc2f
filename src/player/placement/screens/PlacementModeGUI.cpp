#include "player/placement/screens/PlacementModeGUI.h"

#include "engine/canvas/CanvasArea.h"
#include "engine/input/Input.h"
#include "engine/scene/IfHere.h"
#include "engine/scene/World.h"
#include "engine/sound/Sound.h"
#include "gut_garden/garden/SeedPacket.h"
#include "player/hud/GUIManagerPens.h"
#include "player/inventory/InventoryManager.h"
#include "player/inventory/screens/ThingBoxes.h"
#include "player/placement/PlacementMode.h"
#include "port/AndroidAdLib.h"
#include "presentation/kit/KitPiece.h"
#include "progression/goals/GoalsController.h"
#include "progression/goals/ResearchManager.h"
#include "progression/tutorial/TutorialController.h"

COMPONENT(PlacementModeGUI)

using SubMode = PlacementMode::SubMode;

static void TakeTool(SubMode tool) {
  if (const auto mode = PlacementMode::Current()) mode->SetSubMode(tool);
}

/// The HUD finds it by its name: "IncubatorBox" gets "TutorialArrowIncubator".
static void AddTutorialArrow(Object& box) {
  const Ref<Object> arrow = box.world.Make(Template("screens/things/BoxArrow"), {}, &box);
  arrow->name = "TutorialArrow" + box.name.substr(0, box.name.rfind("Box"));
}

void PlacementModeGUI::Created() {
  for (const PlacementModeTab& tab : tabs) tab.knob->OnClick([this, type = tab.tabType] { OnTabClicked(type); });
}

void PlacementModeGUI::Enabled() {
  isFolded = false;
  leftPanel->Deactivate();
  ShowLeftPanel(true, false);
  // It is also switched on for a moment while the HUD is made.
  const auto hud = object->GetAbove<GUIManagerPens>();
  if (hud && hud->currentGUIMode == GUIMode::PLACEMENT) AndroidAdLib::OnScreenOpened();
}

void PlacementModeGUI::Disabled() {
  if (openDenInfo) openDenInfo->Remove();
}

void PlacementModeGUI::AfterFrame() {
  const Ref<PlacementMode> mode = PlacementMode::Current();
  const SubMode subMode = mode ? mode->GetSubMode() : SubMode::IDLE;
  const bool isHandFull = mode && mode->IsPlacingObject();
  if (subMode != SubMode::IDLE) isFolded = false;
  ShowLeftPanel(subMode == SubMode::IDLE && !isFolded, true);

  tabHolder->Activate(!isHandFull);
  const Ref<CanvasArea> tabArea = tabHolder->Get<CanvasArea>();
  tabArea->SetPosition({leftPanel->IsActiveItself() ? tabsBesideDrawer : tabsAtEdge, tabArea->Position().y});
  for (const PlacementModeTab& tab : tabs)
    tab.knob->isSelected = tab.tabType == currentCategory && leftPanel->IsActiveItself();

  selectButton->isSelected = subMode == SubMode::SELECT || subMode == SubMode::MOVE_SELECTED;
  destroyButton->isSelected = subMode == SubMode::DESTROY;
  pruneButton->isSelected = subMode == SubMode::PRUNE;
  activeObjectPanel->Activate(subMode == SubMode::PLACE);
  keyHints->Activate(isHandFull && !object->world.Get<Input>().IsPointerFinger());
}

// --- the drawer

void PlacementModeGUI::ShowLeftPanel(bool isShown, bool playSounds) {
  if (leftPanel->IsActiveItself() == isShown) return;
  leftPanel->Activate(isShown);
  if (isShown) RefreshBoxes();
  if (playSounds) object->world.Get<Sound>().Play(isShown ? "placementPanelOpen" : "placementPanelClose");
  ReportUtilitiesTab();
}

void PlacementModeGUI::ReportUtilitiesTab() const {
  if (!TutorialController::IsTutorialActive()) return;
  if (leftPanel->IsActiveItself() && currentCategory == CustomizationType::UTILITY)
    TutorialController::OnUtilitiesTabVisible();
  else TutorialController::OnUtilitiesTabHidden();
}

void PlacementModeGUI::OnTabClicked(CustomizationType type) {
  const bool isSame = std::exchange(currentCategory, type) == type;
  isFolded = isSame && leftPanel->IsActiveItself();
  TakeTool(SubMode::IDLE);
  if (isSame) return;
  RefreshBoxes();
  boxes->ScrollToTop();
  ReportUtilitiesTab();
}

void PlacementModeGUI::RefreshBoxes() {
  boxes->Clear();
  for (const PlacementModeTab& tab : tabs)
    if (tab.tabType == currentCategory) activeCategoryName->term = tab.knob->tip;
  const auto research = GlobalIfAny<ResearchManager>();
  const auto manager = GlobalIfAny<InventoryManager>();
  if (!research || !manager) return;

  if (currentCategory == CustomizationType::DEN_UPGRADES) {  // only to look at: they are used from a den's own window
    for (const auto& [upgrade, count] : manager->playerInventory.GetHeldItemsOfType(ItemType::DEN_UPGRADE))
      boxes->Add(*upgrade, count);
  } else if (currentCategory == CustomizationType::GARDENING) {
    for (const auto& [packet, count] : manager->playerInventory.GetHeldItemsOfType(ItemType::SEED_PACKET))
      boxes->Add(*packet, count)->OnClick([this, item = packet] { ChooseSeeds(*item); });
  } else {
    for (const RoomCustomizationObject* entry : research->GetUnlockedRoomCustomizationObjectsOfType(currentCategory)) {
      const Ref<KitPiece> box = boxes->Add(*entry);
      box->OnClick([this, entry] { Choose(*entry); });
      if (TutorialController::IsTutorialActive()) AddTutorialArrow(*box->object);
    }
  }
}

void PlacementModeGUI::Choose(const RoomCustomizationObject& entry) {
  const Ref<PlacementMode> mode = PlacementMode::Current();
  if (!mode) return;
  if (entry.objectType == CustomizationType::WALLPAPER) return mode->ApplyWallpaperToRoom(entry);
  if (entry.objectType == CustomizationType::CARPET) return mode->ApplyCarpetToRoom(entry);
  mode->StartPlacing(entry, false);
  ThingBoxes::Show(*activeObjectBox, entry);
}

void PlacementModeGUI::ChooseSeeds(const InventoryItem& packet) {
  const Ref<PlacementMode> mode = PlacementMode::Current();
  const RoomCustomizationObject* plant = SeedPacket::PlantOf(packet, object->world);
  if (!mode || !plant) return;
  mode->StartPlacing(*plant, !packet.placeableObjectOverride, IfHere(this, [this, &packet] { OnPlantPlaced(packet); }));
  ThingBoxes::Show(*activeObjectBox, packet, Global<InventoryManager>()->playerInventory.GetNumberOfItemHeld(&packet));
}

void PlacementModeGUI::OnPlantPlaced(const InventoryItem& packet) {
  GoalsController::ReportGoalEvent(GoalCondition::PLANT_SEED, 1);
  PlayerInventory& inventory = Global<InventoryManager>()->playerInventory;
  inventory.RemoveObjectFromInventory(&packet, 1);
  const int left = inventory.GetNumberOfItemHeld(&packet);
  ThingBoxes::Show(*activeObjectBox, packet, left);
  if (left == 0) TakeTool(SubMode::IDLE);
}

// --- tools

void PlacementModeGUI::OnSelectButtonPressed() {
  TakeTool(SubMode::SELECT);
}

void PlacementModeGUI::OnDestroyButtonPressed() {
  TakeTool(SubMode::DESTROY);
}

void PlacementModeGUI::OnPruneButtonPressed() {
  TakeTool(SubMode::PRUNE);
}

void PlacementModeGUI::OnMassCleanButtonPressed() {
  if (const auto mode = PlacementMode::Current()) mode->ShowMassCleanPopup();
}

void PlacementModeGUI::OnDenInfoButtonPressed() {
  TakeTool(SubMode::IDLE);
  if (!openDenInfo) openDenInfo = object->world.Make(denInfoWindow);
}

void PlacementModeGUI::OnExitButtonPressed() {
  if (const auto mode = PlacementMode::Current()) mode->GoBackAMode();
}
