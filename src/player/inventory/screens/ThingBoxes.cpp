/*
 * Fills a scroll list with boxes for catalogue entries. Both Add overloads have NewBox make a box
 * from the template under the holder and then let a static Show set its looks, so a box outside
 * the list can look the same. NewBox hides the empty note and Clear brings it back.
 */
#include "player/inventory/screens/ThingBoxes.h"

#include "engine/canvas/ScrollArea.h"
#include "engine/scene/World.h"
#include "player/inventory/RoomCustomizationObject.h"
#include "presentation/kit/KitPiece.h"

COMPONENT(ThingBoxes)

void ThingBoxes::Show(KitPiece& box, const InventoryItem& item, int count) {
  box.term = item.itemNameLocalized;
  box.tip = item.itemDescriptionLocalized;
  box.SetIcon(item.icon);
  box.color = KitPiece::TintFor(uint64_t(item.setType));
  box.badge = count > 1 ? std::to_string(count) : "";
}

void ThingBoxes::Show(KitPiece& box, const RoomCustomizationObject& entry) {
  box.term = entry.nameKey;
  box.tip = entry.descKey;
  box.SetIcon(entry.icon);
  box.color = KitPiece::TintFor(uint64_t(entry.associatedItemSet));
  box.badge = "";
}

Ref<KitPiece> ThingBoxes::NewBox(const std::string& name) {
  if (emptyNote) emptyNote->Deactivate();
  const Ref<Object> made = object->world.Make(box, {}, holder);
  made->name = name + "Box";
  // The template must hold a child of this name, as the result of Find is used unchecked.
  made->Find("TutorialArrow")->name += name;  // by which the HUD finds it
  return made->Get<KitPiece>();
}

Ref<KitPiece> ThingBoxes::Add(const InventoryItem& item, int count) {
  const Ref<KitPiece> piece = NewBox(item.itemName);
  Show(*piece, item, count);
  return piece;
}

Ref<KitPiece> ThingBoxes::Add(const RoomCustomizationObject& entry) {
  // What follows the last slash names the box; without a slash, npos + 1 wraps to 0 and the whole
  // path is used.
  const std::string path = Resources::PathOf(&entry);
  const Ref<KitPiece> piece = NewBox(path.substr(path.rfind('/') + 1));
  Show(*piece, entry);
  return piece;
}

void ThingBoxes::Clear() {
  for (const Ref<Object>& old : holder->Children()) old->Remove();
  if (emptyNote) emptyNote->Activate();
}

void ThingBoxes::ScrollToTop() {
  object->GetBelow<ScrollArea>(Include::All)->SetPosition({0, 1});
}
