#pragma once
#include "engine/scene/Template.h"

class KitPiece;
class ThingBoxes;
enum class CustomizationType;
struct InventoryItem;
struct RoomCustomizationObject;

/// The drawer and the tools with which a room is decorated. It follows what PlacementMode is doing: the drawer is out
/// while the hand is empty and no tool is chosen.
class PlacementModeGUI : public Component {
 public:
  void OnSelectButtonPressed();
  void OnDestroyButtonPressed();
  void OnPruneButtonPressed();
  void OnMassCleanButtonPressed();
  void OnDenInfoButtonPressed();
  void OnExitButtonPressed();
  CALLS(OnSelectButtonPressed, OnDestroyButtonPressed, OnPruneButtonPressed, OnMassCleanButtonPressed,
        OnDenInfoButtonPressed, OnExitButtonPressed)

  void Created() override;
  void Enabled() override;
  void AfterFrame() override;
  void Disabled() override;

 private:
  struct PlacementModeTab {
    CustomizationType tabType{};
    Ref<KitPiece> knob;  // its tip is the name of the category
    FIELDS(tabType, knob)
  };
  void OnTabClicked(CustomizationType type);
  void RefreshBoxes();
  void Choose(const RoomCustomizationObject& entry);
  void ChooseSeeds(const InventoryItem& packet);
  void OnPlantPlaced(const InventoryItem& packet);
  void ShowLeftPanel(bool isShown, bool playSounds);
  void ReportUtilitiesTab() const;

  std::vector<PlacementModeTab> tabs;
  CustomizationType currentCategory{};
  Ref<Object> leftPanel, tabHolder, activeObjectPanel, keyHints;
  Ref<ThingBoxes> boxes;
  Ref<KitPiece> activeCategoryName, activeObjectBox, selectButton, destroyButton, pruneButton;
  float tabsBesideDrawer = 0, tabsAtEdge = 0;  // x of their holder
  Template denInfoWindow;
  FIELDS(tabs, currentCategory, leftPanel, tabHolder, activeObjectPanel, keyHints, boxes, activeCategoryName,
         activeObjectBox, selectButton, destroyButton, pruneButton, tabsBesideDrawer, tabsAtEdge, denInfoWindow)

  bool isFolded = false;  // by a second click on the open tab
  Ref<Object> openDenInfo;
};
