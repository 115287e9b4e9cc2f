#include "breeding/console/DogBreedingSelectionGUIManager.h"

#include "breeding/console/ConsolePrinter.h"
#include "breeding/console/ParentSlot.h"
#include "dog/registry/storage/DogBoxList.h"
#include "dog/registry/storage/DogStorageTab.h"
#include "engine/sound/Sound.h"
#include "player/hud/GUIManagerPens.h"
#include "presentation/audio/SFXOverlord.h"
#include "presentation/kit/KitPiece.h"
#include "presentation/kit/ModalScreen.h"
#include "presentation/terms/Terms.h"
#include "progression/tutorial/TutorialController.h"

COMPONENT(DogBreedingSelectionGUIManager)

void DogBreedingSelectionGUIManager::Play(const std::string& sound) const {
  object->world.Get<Sound>().Play(sound);
}

void DogBreedingSelectionGUIManager::Say(const std::string& term, float delay) {
  console->WriteConsoleCommand(TextOfTerm(term.c_str()), delay);
}

void DogBreedingSelectionGUIManager::Announce(std::initializer_list<const char*> terms) {
  console->WriteConsoleCommand("", 0.1f);
  for (const char* term : terms) Say(term);
  console->WriteConsoleCommand("", 0.1f);
}

// --- opening and closing

void DogBreedingSelectionGUIManager::Created() {
  object->Get<ModalScreen>()->closeWanted.Listen(this, [this] { CloseGUI(); });
  dogList->clicked.Listen(this, [this](const StorageEntry& entry) { SelectBox(entry); });
  dogList->decorate = [this](const StorageEntry& entry, KitPiece& box) { DecorateBox(entry, box); };
  for (const Ref<DogStorageTab>& tab : filterTabs->GetAllBelow<DogStorageTab>(Include::All))
    tab->object->Get<KitPiece>()->OnClick([this, type = tab->tabType] { ToggleFilter(type); });
  for (const Ref<ParentSlot>& slot : {slotA, slotB}) {
    slot->clearButton->OnClick([this, slot] { ClearDogSelection(slot); });
    slot->selectButton->OnClick([this, slot] {
      Play(clickToSelectSound);
      ActivateSlot(slot);
    });
  }
}

void DogBreedingSelectionGUIManager::OnGUIOpened() {
  if (std::exchange(isOpen, true)) return;
  object->world.Get<SFXOverlord>().LockInWorldSFX(LockReason::DOG_BREEDING_SELECTION_GUI);
  RefreshUI();
  for (const char* term : {"GUI/GUI_BREED_WELCOME_0010", "GUI/GUI_BREED_WELCOME_0020", "GUI/GUI_BREED_WELCOME_0030"})
    Say(term, 0.5f);
  console->WriteConsoleCommand("", 0.5f);
  if (EggCount() <= 0) Announce({"GUI/GUI_BREED_ERROREGGS"});
  Play(menuOpenSound);
  TutorialController::OnBreedingGUIOpened();
}

void DogBreedingSelectionGUIManager::CloseGUI() {
  if (travelInitiated) return;
  if (const auto hud = GlobalIfAny<GUIManagerPens>()) hud->OnDogBreedingSelectionGUIClosed();
  object->Remove();
}

void DogBreedingSelectionGUIManager::Removed() {
  if (openPopup) openPopup->Remove();
  if (!isOpen || object->world.CurrentEnding() == Ending::Application) return;
  object->world.Get<SFXOverlord>().UnlockInWorldSFX(LockReason::DOG_BREEDING_SELECTION_GUI);
  Play(menuCloseSound);
}

// --- what it shows is read anew each frame, so that an egg from a video or a dog's death shows at once

void DogBreedingSelectionGUIManager::EachFrame() {
  RefreshUI();
  object->Get<ModalScreen>()->heedsEscape = !TutorialController::IsTutorialActive();
}

void DogBreedingSelectionGUIManager::RefreshUI() {
  for (const Ref<ParentSlot>& slot : {slotA, slotB}) {
    const SaveableDog* dog = slot->Dog();
    const bool hasDied = slot->DogID() && (!dog || ParentCandidates::Obstacle(*dog));
    if (hasDied && !travelInitiated) slot->SetDog(std::nullopt);
  }
  dogList->entries = candidates.List(slotA->DogID(), slotB->DogID());
  dogBoxesFade->Activate(!activeSlot);
  for (const Ref<DogStorageTab>& tab : filterTabs->GetAllBelow<DogStorageTab>(Include::All))
    tab->object->Get<KitPiece>()->isSelected = candidates.activeTabTypes.contains(tab->tabType);
  for (const Ref<ParentSlot>& slot : {slotA, slotB}) slot->ShowAsActive(slot == activeSlot);
  globalInputBlocker->Activate(travelInitiated);
  if (travelInitiated) return;
  fertilizedEggsText->text = std::to_string(EggCount());
  fertilizedEggsText->color = EggCount() > 0 ? validEggNumberColor : invalidEggNumberColor;
  UpdateBreedButtonStatus();
}

bool DogBreedingSelectionGUIManager::IsChosen(const StorageEntry& entry) const {
  return entry.dogID == slotA->DogID() || entry.dogID == slotB->DogID();
}

void DogBreedingSelectionGUIManager::DecorateBox(const StorageEntry& entry, KitPiece& box) const {
  const char* obstacle = entry.Dog() ? ParentCandidates::Obstacle(*entry.Dog()) : nullptr;
  box.isSelected = IsChosen(entry);
  box.isShaded = obstacle;
  box.value = obstacle ? TextOfTerm(obstacle) : box.isSelected ? TextOfTerm("GUI/GUI_BOX_SELECTED") : "";
}

// --- choosing

void DogBreedingSelectionGUIManager::ToggleFilter(DogLabelType type) {
  const bool wasOn = candidates.activeTabTypes.erase(type);
  if (!wasOn) candidates.activeTabTypes.insert(type);
  Play(wasOn ? storageFilterOffSound : storageFilterOnSound);
  Say(wasOn ? "GUI/GUI_BREED_FILTERREMOVE" : "GUI/GUI_BREED_FILTERADD");
  dogList->ScrollToStart();
}

void DogBreedingSelectionGUIManager::ActivateSlot(Ref<ParentSlot> slot) {
  activeSlot = slot;
  Say(slot->selectTerm);
}

void DogBreedingSelectionGUIManager::SelectBox(const StorageEntry& entry) {
  if (!activeSlot) return Log::Error("No dog area selected when box is selected!");
  if (IsChosen(entry) || !entry.Dog() || ParentCandidates::Obstacle(*entry.Dog())) return;
  activeSlot->SetDog(entry.dogID);
  Play(activeSlot->selectionSound);
  console->WriteConsoleCommand(FillPlaceholder(TextOfTerm(activeSlot->readyTerm.c_str()), entry.Name()), 0.1f);
}

void DogBreedingSelectionGUIManager::ClearDogSelection(Ref<ParentSlot> slot) {
  Play(clearDogSound);
  Say(slot->clearTerm);
  slot->SetDog(std::nullopt);
  ActivateSlot(slot);
}
