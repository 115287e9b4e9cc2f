#include "gut_garden/garden/screens/PlantPicker.h"

#include "engine/scene/Scene.h"
#include "player/inventory/InventoryItem.h"
#include "player/inventory/screens/ThingBoxes.h"
#include "presentation/kit/KitPiece.h"
#include "presentation/kit/ModalScreen.h"

COMPONENT(PlantPicker)

void PlantPicker::Begin() {
  object->Get<ModalScreen>()->closeWanted.Listen(this, [this] { Close(); });
}

void PlantPicker::Close() {
  object->Get<ModalScreen>()->Close();
}

void PlantPicker::Clear() {
  boxes->Clear();
  entries.clear();
  chosen = nullptr;
  details->Deactivate();
}

void PlantPicker::Add(const InventoryItem& item, int count, Callback onChosen) {
  const Ref<KitPiece> box = boxes->Add(item, count);
  box->OnClick([this, &item] { Choose(&item); });
  entries.push_back({&item, box, std::move(onChosen)});
  if (!chosen) Choose(&item);
}

void PlantPicker::Choose(const InventoryItem* item) {
  const auto found = std::ranges::find(entries, item, &Entry::item);
  if (found == entries.end() || item == chosen) return;
  chosen = item;
  for (const Entry& entry : entries) entry.box->isSelected = entry.item == item;
  stage->object->Deactivate();  // so that its picture pops in again
  stage->SetIcon(item->icon);
  stage->object->Activate();
  nameText->text = item->GetName();
  descriptionText->text = item->GetDescription();
  details->Activate();
  if (found->onChosen) found->onChosen();
}
