#pragma once
#include "dog/registry/storage/DogStorage.h"
#include "engine/scene/Template.h"
#include "player/hud/HudScreen.h"

class Choice;
class DogBoxList;
class DogStage;
class DogTraitRow;
class Image;
class KitPiece;
class TextLabel;

/// The storage window: what is at home above, what is put away below, and the selected one on a stage beside them.
/// It asks DogStorage for both lists each frame, so it is never out of date. The HUD makes it and removes it.
class DogStorageGUIManager : public HudScreen {
 public:
  void OnGUIOpened() override;
  void CloseGUI();
  void SetExitArrowStatus(bool val) override { tutorialArrowExit->Activate(val); }

  void Created() override;
  void EachFrame() override;
  void Removed() override;

 private:
  void SetHeaderType(HeaderType newType);
  void ToggleFilter(DogLabelType type);
  void RefreshUI();
  void KeepSelection();
  void Select(std::optional<StorageEntry> entry);
  void EaseColors();
  void LeaveLabelChooser();
  void ShowFilters();
  void ShowSelection();
  void ShowButtons();
  void Play(const std::string& sound) const;

  // --- what the buttons do (DogStorageGUIManager.Actions.cpp)

  void ConnectActions();
  /// The call is made only while something is selected.
  void OnClick(KitPiece& button, std::function<void(const StorageEntry&)> action);
  Object& OpenCard(const Template& recipe);
  void AskBeforeLettingGo(const StorageEntry& entry);
  void Rename(uint64_t dogID);
  void OnLabelSelected(const StorageEntry& entry, DogLabelType label);

  Ref<Choice> headerTabs;
  Ref<DogBoxList> homeList, storageList;
  Ref<Object> emptyPlaces, filterTabs, dogLabelChooser, emptyStorageText, tutorialArrowExit;
  Ref<DogStage> stage;
  Ref<DogTraitRow> traits;
  Ref<TextLabel> activeDogName, activeDogAge;
  Ref<KitPiece> storeButton, bringOutButton, renameButton, letGoButton, removeCoreButton, labelButton;
  Ref<KitPiece> importButton, exportButton, kindMark;
  Ref<Image> bgImageRef;
  Color dogHeaderColor, coreHeaderColor;          // of the background
  float colorEaseTime = 1;                        // seconds from one to the other
  Color storeBackingColor, bringOutBackingColor;  // behind the selected one, as the button that would move it
  Template renameCard, questionCard, codeCard;
  std::string openSound = "storage_open", closeSound = "storage_close";
  std::string favSound = "storage_favorite", unfavSound = "storage_unfavorite";
  std::string storageFilterOnSound = "storage_filter_on", storageFilterOffSound = "storage_filter_off";
  std::string storageStoreDogSound = "storage_storeDog", storageBringOutDogSound = "storage_bringOutDog";
  FIELDS(headerTabs, homeList, storageList, emptyPlaces, filterTabs, dogLabelChooser, emptyStorageText,
         tutorialArrowExit, stage, traits, activeDogName, activeDogAge, storeButton, bringOutButton, renameButton,
         letGoButton, removeCoreButton, labelButton, importButton, exportButton, kindMark, bgImageRef, dogHeaderColor,
         coreHeaderColor, colorEaseTime, storeBackingColor, bringOutBackingColor, renameCard, questionCard, codeCard)

  DogStorage storage;
  float coresShare = 0;  // of the way from the dogs' colour to that of cores
  std::optional<StorageEntry> selected;
  Ref<DogBoxList> selectedList;  // where the selection is, or was last
  size_t selectedIndex = 0;
  Ref<Object> card;  // that lies over the window
  bool isOpen = false;
};
