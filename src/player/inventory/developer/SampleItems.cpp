#include "home/DogHome.h"
#include "player/inventory/InventoryManager.h"

/// Puts items into the inventory as soon as the home is loaded.
class SampleItems : public Component {
 public:
  void Begin() override { Run(GiveRoutine()); }

 private:
  Routine GiveRoutine() {
    while (!Global<DogHome>()->GetTargetRoom()) co_await NextFrame();
    co_await Seconds(1);  // the saved inventory comes after the rooms
    for (const InventoryItem* item : items)
      Global<InventoryManager>()->playerInventory.AddObjectToIventory(item, 1, true);
  }

  std::vector<const InventoryItem*> items;
  FIELDS(items)
};

COMPONENT(SampleItems)
