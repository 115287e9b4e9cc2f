#include "home/DogHome.h"
#include "player/inventory/InventoryManager.h"
#include "player/inventory/developer/ItemBoxes.h"
#include "presentation/kit/Choice.h"

/// The item window: all that is held, a tab for each kind. An item can be brought into the home or thrown away.
class InventoryCore : public Component {
 public:
  void Created() override {
    tabs->changed.Listen(this, [this](int tab) { itemBoxes->SetItemType(typeOrder.at(size_t(tab))); });
  }

 private:
  void UseSelectedItem() {
    const Ref<Object> room = Global<DogHome>()->GetTargetRoom();
    if (!room) return;
    Global<InventoryManager>()->UseItem(itemBoxes->GetSelectedObject(), DogHome::GetRoomCenter(room));
    itemBoxes->Refresh();
  }

  void TossSelectedItem() {
    Global<InventoryManager>()->TossItem(itemBoxes->GetSelectedObject());
    itemBoxes->Refresh();
  }

  Ref<Choice> tabs;
  std::vector<ItemType> typeOrder;  // of the tabs
  Ref<ItemBoxes> itemBoxes;
  FIELDS(tabs, typeOrder, itemBoxes)
  CALLS(UseSelectedItem, TossSelectedItem)
};

COMPONENT(InventoryCore)
