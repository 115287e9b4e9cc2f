#include "player/inventory/InventoryManager.h"
#include "player/inventory/developer/ItemBoxes.h"
#include "presentation/kit/Choice.h"
#include "presentation/kit/ModalScreen.h"
#include "presentation/motion/developer/ExtraBars.h"

/// The item window: all that is held, a tab for each kind. An item can be thrown away. Two bars come with the window
/// and leave before it.
class InventoryCore : public Component {
 public:
  void Created() override {
    tabs->changed.Listen(this, [this](int tab) { itemBoxes->SetItemType(typeOrder.at(size_t(tab))); });
    object->Get<ModalScreen>()->closeWanted.Listen(this, [this] { Unload(); });
  }
  void Begin() override {
    extraBars->Load([] {});
  }

 private:
  void Unload() {
    if (std::exchange(isUnloading, true)) return;
    extraBars->Unload([this] { object->Get<ModalScreen>()->Close(); });
  }

  void TossSelectedItem() {
    Global<InventoryManager>()->TossItem(itemBoxes->GetSelectedObject());
    itemBoxes->Refresh();
  }

  Ref<Choice> tabs;
  std::vector<ItemType> typeOrder;  // of the tabs
  Ref<ItemBoxes> itemBoxes;
  Ref<ExtraBars> extraBars;
  FIELDS(tabs, typeOrder, itemBoxes, extraBars)
  CALLS(TossSelectedItem)

  bool isUnloading = false;
};

COMPONENT(InventoryCore)
