#pragma once
#include "breeding/console/ParentCandidates.h"
#include "engine/scene/Template.h"
#include "player/hud/HudScreen.h"

class ConsolePrinter;
class DogBoxList;
class KitPiece;
class ParentSlot;
class TextLabel;

/// The breeding console: the player chooses two grown dogs, spends an unfertilized egg, and travels with them to the
/// breeding centre. The HUD makes it and removes it.
class DogBreedingSelectionGUIManager : public HudScreen {
 public:
  void OnGUIOpened() override;
  void CloseGUI();
  void OnBreedButtonPressed();
  void OnVideoFertilizedEgg();
  CALLS(OnBreedButtonPressed, OnVideoFertilizedEgg)

  void Created() override;
  void EachFrame() override;
  void Removed() override;

 private:
  void RefreshUI();
  void DecorateBox(const StorageEntry& entry, KitPiece& box) const;
  bool IsChosen(const StorageEntry& entry) const;
  void ToggleFilter(DogLabelType type);
  void ActivateSlot(Ref<ParentSlot> slot);
  void SelectBox(const StorageEntry& entry);
  void ClearDogSelection(Ref<ParentSlot> slot);
  void Say(const std::string& term, float delay = 0.1f);
  /// Between two empty lines.
  void Announce(std::initializer_list<const char*> terms);
  void Play(const std::string& sound) const;

  // --- the journey (DogBreedingSelectionGUIManager.Travel.cpp)

  static int EggCount();
  void UpdateBreedButtonStatus();
  Routine EnableButtonRoutine();
  void OnCancelBreedButtonPressed();
  void OnConfirmBreedButtonPressed();
  void BreedingCenterTravelSaveCallback(bool saveResult);

  Ref<DogBoxList> dogList;
  Ref<Object> dogBoxesFade, filterTabs, globalInputBlocker;
  Ref<ParentSlot> slotA, slotB;
  Ref<ConsolePrinter> console;
  Ref<TextLabel> fertilizedEggsText;  // counts those that are yet to be fertilized
  Color validEggNumberColor, invalidEggNumberColor;
  Ref<KitPiece> breedButtonRef;
  Template breedingConfirmationPopup;
  std::string menuOpenSound = "breedingSelectionMenu_open", menuCloseSound = "breedingSelectionMenu_close";
  std::string storageFilterOnSound = "breedingSelectionMenu_filterOn";
  std::string storageFilterOffSound = "breedingSelectionMenu_filterOff";
  std::string clickToSelectSound = "breedingSelectionMenu_selectionStart";
  std::string clearDogSound = "breedingSelectionMenu_clearDog", breedButtonSound = "breedingSelectionMenu_breedButton";
  std::string buttonUnlockedSound = "breedingSelectionMenu_buttonUnlocked";
  std::string promptCancelSound = "breedingSelectionMenu_breedingPromptCancel";
  std::string promptConfirmSound = "breedingSelectionMenu_breedingPromptConfirm";
  FIELDS(dogList, dogBoxesFade, filterTabs, globalInputBlocker, slotA, slotB, console, fertilizedEggsText,
         validEggNumberColor, invalidEggNumberColor, breedButtonRef, breedingConfirmationPopup)

  ParentCandidates candidates;
  Ref<ParentSlot> activeSlot;  // none at first
  Running enableButtonRoutine;
  Ref<Object> openPopup;
  bool isOpen = false, travelInitiated = false;
};
