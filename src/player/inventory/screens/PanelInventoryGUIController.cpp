/*
 * Runs the toy drawer in two states told apart by currentlyPlacingItem: null shows the boxes,
 * anything else the view for the toy in hand. A click on a box starts the placing, and the hand
 * then reports to OnObjectPlaced, which spawns the toy, takes one from the inventory and ends the
 * mode after the last. Boxes are built anew from the inventory rather than changed. The drawer
 * does not remove itself but asks for it through closeWanted.
 */
#include "player/inventory/screens/PanelInventoryGUIController.h"

#include "engine/input/Input.h"
#include "engine/physics/Collider.h"
#include "engine/physics/Physics.h"
#include "engine/scene/World.h"
#include "engine/sound/Sound.h"
#include "home/DogHome.h"
#include "player/camera/PenFocus.h"
#include "player/hand/ObjectGrabber.h"
#include "player/hud/GUIManagerPens.h"
#include "player/inventory/InventoryManager.h"
#include "player/inventory/screens/ThingBoxes.h"
#include "player/petting/DogPettingController.h"
#include "presentation/kit/Entrance.h"
#include "presentation/kit/KitPiece.h"

COMPONENT(PanelInventoryGUIController)

static PlayerInventory& HeldThings() {
  return Global<InventoryManager>()->playerInventory;
}

static PlayerInventory::Counts HeldToys() {
  PlayerInventory::Counts toys = HeldThings().GetHeldItemsOfType(ItemType::TOY);
  std::ranges::copy(HeldThings().GetHeldItemsOfType(ItemType::CAPSULE), std::back_inserter(toys));  // put away unopened
  return toys;
}

static void PopIn(KitPiece& box, float fromScale, float delay) {
  const Ref<Entrance> entrance = box.object->Add<Entrance>();
  entrance->fromScale = fromScale;
  // The delay is added to the entrance's own seconds: the first box gets nothing extra, the fourth
  // three times bounceDelayPerElement.
  entrance->seconds += delay;
}

void PanelInventoryGUIController::Created() {
  int index = 0;
  for (const Ref<KitPiece>& box : CreateBoxes()) PopIn(*box, 0.35f, bounceDelayPerElement * float(index++));
}

void PanelInventoryGUIController::EachFrame() {
  // One press ends the placing, and it takes another to close the drawer.
  if (!object->world.Get<Input>().TakePress(Key::Escape)) return;
  if (currentlyPlacingItem) ExitPlacementMode();
  else closeWanted();
}

std::vector<Ref<KitPiece>> PanelInventoryGUIController::CreateBoxes() {
  const PlayerInventory& inventory = HeldThings();
  const std::vector<const InventoryItem*>& newItems = inventory.GetAllNewItems();
  PlayerInventory::Counts toys = HeldToys();
  // Sorts by place in newItems. Toys that are not new all get its end, so they come last, and the
  // stable sort keeps their order. With B and A new and A, C, B held, the result is B, A, C.
  std::ranges::stable_sort(toys, {}, [&](const auto& held) { return std::ranges::find(newItems, held.first); });

  boxesRef->Clear();
  std::vector<Ref<KitPiece>> boxes;
  for (const auto& [toy, count] : toys) {
    const Ref<KitPiece> box = boxes.emplace_back(boxesRef->Add(*toy, count));
    box->object->FindBelow("New")->Activate(inventory.IsSpecificItemNew(toy));
    // The pointer is copied into the handler, as toys is gone when this method returns.
    box->OnClick([this, item = toy] { EnterPlacementMode(item); });
  }
  return boxes;
}

void PanelInventoryGUIController::RefreshBoxes(const InventoryItem* itemToBounce) {
  for (const Ref<KitPiece>& box : CreateBoxes())
    if (itemToBounce && box->term == itemToBounce->itemNameLocalized) PopIn(*box, 0.5f, 0);
  // Storing a toy can change the count of the one being placed, so that view is brought up to date
  // too.
  ShowWhatIsInHand();
}

void PanelInventoryGUIController::ShowWhatIsInHand() {
  mainUIObject->Activate(!currentlyPlacingItem);
  placementUIObject->Activate(currentlyPlacingItem != nullptr);
  if (!currentlyPlacingItem) return;
  const int left = HeldThings().GetNumberOfItemHeld(currentlyPlacingItem);
  ThingBoxes::Show(*activeObjectBox, *currentlyPlacingItem, left);
  activeObjectBox->badge = std::to_string(left);
}

void PanelInventoryGUIController::EnterPlacementMode(const InventoryItem* item) {
  const Ref<PenFocus> focus = PenFocus::Of(object->world);
  if (focus && focus->FollowCamActive()) focus->ClearFollowCam();
  if (focus) focus->ReturnToRoom();
  // Placing needs a focused room. Without one the drawer stays as it is, though the follow camera
  // may have been ended.
  if (!focus || !focus->GetFocusedRoom()) return;
  if (const auto petting = GlobalIfAny<DogPettingController>()) petting->SetPettingMode(false);

  // Set before the hand is engaged, since both callbacks rely on it: ExitPlacementMode returns at
  // once while it is null.
  currentlyPlacingItem = item;
  Global<ObjectGrabber>()->HoldObjectForPlacement(
      item,
      [this](Vector3 position, Quaternion rotation, Ref<Object> held) { OnObjectPlaced(position, rotation, held); },
      [this] { ExitPlacementMode(); });
  Global<GUIManagerPens>()->HideHUD();
  ShowWhatIsInHand();
}

void PanelInventoryGUIController::OnObjectPlaced(Vector3 position, Quaternion rotation, Ref<Object> held) {
  const Ref<Object> toy =
      Global<DogHome>()->TrySpawnItem(currentlyPlacingItem, position, std::nullopt, true, {}, rotation, {held});
  // A failed spawn takes nothing from the inventory, and the placing goes on.
  if (!toy) return Log::Error("Something went wrong trying to remove an object from our inventory.");
  // Keeps the thing still in hand from colliding with the toy just set down.
  if (held)
    for (const Ref<Collider>& one : held->GetAllBelow<Collider>())
      for (const Ref<Collider>& other : toy->GetAllBelow<Collider>()) object->world.Get<Physics>().Ignore(*one, *other);
  object->world.Make(objectSpawnParticles, toy->Position());
  object->world.Get<Sound>().Play(toyDropSound);

  HeldThings().RemoveObjectFromInventory(currentlyPlacingItem, 1);
  // With 3 held, 2 are left and the placing goes on; with 1 held, it ends here.
  if (HeldThings().GetNumberOfItemHeld(currentlyPlacingItem) > 0) return ShowWhatIsInHand();
  ExitPlacementMode();
  if (HeldToys().empty()) closeWanted();  // an empty drawer would only hide the room
}

void PanelInventoryGUIController::ExitPlacementMode() {
  // Cleared before the hand is told to stop, so a call back into this method would return at once.
  // ClosePanel can therefore call it with nothing in hand.
  if (!std::exchange(currentlyPlacingItem, nullptr)) return;
  Global<ObjectGrabber>()->StopHoldingObjectForPlacement();
  Global<GUIManagerPens>()->ShowHUD();
  // Needs the item cleared already, as that is what brings the boxes back into view.
  RefreshBoxes();
}
