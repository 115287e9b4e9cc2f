/*
 * Fills one card for either kind of gain and reports its closing through a callback. Both setters
 * store the callback and pass their texts to Show under a different header. The button and the
 * modal screen's wish to close both end in OnOkButtonClicked.
 */
#include "player/inventory/screens/ObjectUnlockGUI.h"

#include "engine/scene/World.h"
#include "engine/sound/Sound.h"
#include "player/hand/ObjectGrabber.h"
#include "player/inventory/RoomCustomizationObject.h"
#include "presentation/kit/KitPiece.h"
#include "presentation/kit/ModalScreen.h"

COMPONENT(ObjectUnlockGUI)

void ObjectUnlockGUI::Created() {
  object->Get<ModalScreen>()->closeWanted.Listen(this, [this] { OnOkButtonClicked(); });
}

void ObjectUnlockGUI::Show(const char* headerTerm, const std::string& icon, const std::string& name,
                           const std::string& description) {
  object->Get<KitPiece>()->term = headerTerm;
  stage->SetIcon(icon);
  itemNameText->text = name;
  itemDescriptionText->text = description;
}

void ObjectUnlockGUI::SetUnlockViaInventoryItem(const InventoryItem& item, GUIClosedCallback callback) {
  // A callback still waiting from an earlier call is replaced without being run.
  closedCallback = std::move(callback);
  Show("GUI/GUI_GOALS_ITEMREC", item.icon, item.GetName(), item.GetDescription());
}

void ObjectUnlockGUI::SetUnlockViaRoomCustomizationObject(const RoomCustomizationObject& entry,
                                                          GUIClosedCallback callback) {
  closedCallback = std::move(callback);
  Show("GUI/GUI_GOALS_OBJUNLOCKED", entry.icon, entry.GetName(), entry.GetDescription());
}

void ObjectUnlockGUI::InitializeGUI(float soundDelay) {
  object->world.Get<Sound>().Play(windowOpenSound, {.delay = soundDelay < 0 ? standardSoundDelay : soundDelay});
}

void ObjectUnlockGUI::OnOkButtonClicked() {
  // Taken out first, so a second click finds none and the callback runs once. The local copy also
  // does not depend on the card after Close.
  const GUIClosedCallback callback = std::exchange(closedCallback, nullptr);
  if (const auto hand = GlobalIfAny<ObjectGrabber>()) hand->RequestFrameWait();
  if (const auto modal = object->Get<ModalScreen>()) modal->Close();
  if (callback) callback();
}
