#pragma once
#include "engine/scene/Signal.h"
#include "engine/scene/Template.h"

class KitPiece;
class ThingBoxes;
struct InventoryItem;

/// The drawer of held toys, new ones first. A click on one gives it to the hand, which puts out one after the other.
class PanelInventoryGUIController : public Component {
 public:
  /// The box of that toy bounces.
  void RefreshBoxes(const InventoryItem* itemToBounce = nullptr);
  /// Nothing happens unless a toy is in hand.
  void ExitPlacementMode();

  Signal<> closeWanted;
  void OnCloseButtonPressed() { closeWanted(); }
  CALLS(ExitPlacementMode, OnCloseButtonPressed)

  static constexpr int order = -10;  // Escape puts the toy away before it means anything else
  void Created() override;
  void EachFrame() override;

 private:
  std::vector<Ref<KitPiece>> CreateBoxes();
  void EnterPlacementMode(const InventoryItem* item);
  void OnObjectPlaced(Vector3 position, Quaternion rotation, Ref<Object> held);
  void ShowWhatIsInHand();

  Ref<ThingBoxes> boxesRef;
  Ref<Object> mainUIObject, placementUIObject;
  Ref<KitPiece> activeObjectBox;
  Template objectSpawnParticles;
  std::string toyDropSound = "toybox_drop";
  float bounceDelayPerElement = 0.015f;
  FIELDS(boxesRef, mainUIObject, placementUIObject, activeObjectBox, objectSpawnParticles, toyDropSound,
         bounceDelayPerElement)

  const InventoryItem* currentlyPlacingItem = nullptr;
};
