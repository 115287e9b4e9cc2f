/*
 * Feeds the player's toys to a paged list, which gets its entries, previews, names, texts and
 * counts from the overrides here. The indexed ones go through At into heldObjectsOfType, so
 * UpdateHeldObjectsOfType has to fill that before an index is used.
 */
#include "core/objects/Looks.h"
#include "player/hand/ObjectGrabber.h"
#include "player/inventory/InventoryManager.h"
#include "presentation/gui/developer/BoxList.h"

/// The held toys as a list with pages, before the UI camera.
class PanelInventoryItemBoxes : public BoxList<const InventoryItem*> {
 public:
  PanelInventoryItemBoxes() {
    boxOffsetY = 3;
    scaleInTime = scaleOutTime = 0.5f;
    scaleInOffset = 0.025f;
    rowsPerScreen = 4;
    instantUnload = true;
  }

  void Unload(LoadCallback cb) override {
    Global<ObjectGrabber>()->StopHoldingObjectForPlacement();
    BoxList::Unload(std::move(cb));
  }

 private:
  std::vector<const InventoryItem*> GetAllObjects() override {
    return Global<InventoryManager>()->GetHeldItemsOfType(ItemType::TOY);
  }
  void UpdateHeldObjectsOfType() override { heldObjectsOfType = GetAllObjects(); }
  Ref<Object> GetPreviewObjectForObject(const InventoryItem* const& toy) override {
    return FittedPreview(LookOf(object->world, toy->itemBlueprint));
  }
  std::string GetObjectNameForIndex(int workingIndex) override { return At(workingIndex).GetName(); }
  std::string GetObjectDescriptionForIndex(int workingIndex) override { return At(workingIndex).GetDescription(); }
  int GetNumObjectsForIndex(int workingIndex) override {
    // The count is read from the inventory at the call, while the toy comes from the list filled
    // earlier.
    return Global<InventoryManager>()->playerInventory.GetNumberOfItemHeld(&At(workingIndex));
  }
  // There is no range check: workingIndex must lie between 0 and the list's size less one.
  const InventoryItem& At(int workingIndex) const { return *heldObjectsOfType[size_t(workingIndex)]; }
};

COMPONENT(PanelInventoryItemBoxes)
