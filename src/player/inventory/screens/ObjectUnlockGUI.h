#pragma once
#include "engine/scene/Template.h"

class KitPiece;
class TextLabel;
struct InventoryItem;
struct RoomCustomizationObject;

/// The card that shows the player what he has got. The HUD opens it.
class ObjectUnlockGUI : public Component {
 public:
  using GUIClosedCallback = Callback;
  void SetUnlockViaInventoryItem(const InventoryItem& item, GUIClosedCallback callback);
  void SetUnlockViaRoomCustomizationObject(const RoomCustomizationObject& entry, GUIClosedCallback callback);
  /// Plays its fanfare after so many seconds; after the usual time for a negative number.
  void InitializeGUI(float soundDelay);

  void OnOkButtonClicked();
  CALLS(OnOkButtonClicked)

  void Created() override;

 private:
  void Show(const char* headerTerm, const std::string& icon, const std::string& name, const std::string& description);

  Ref<KitPiece> stage;
  Ref<TextLabel> itemNameText, itemDescriptionText;
  float standardSoundDelay = 0.75f;
  std::string windowOpenSound = "newUnlock_open";
  FIELDS(stage, itemNameText, itemDescriptionText, standardSoundDelay, windowOpenSound)

  GUIClosedCallback closedCallback;
};
