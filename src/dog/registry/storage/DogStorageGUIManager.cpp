#include "dog/registry/storage/DogStorageGUIManager.h"

#include "dog/mind/brain/DoggyBrain.h"
#include "dog/registry/labels/DogTraitRow.h"
#include "dog/registry/portraits/DogStage.h"
#include "dog/registry/roster/DogRegistration.h"
#include "dog/registry/storage/DogBoxList.h"
#include "dog/registry/storage/DogStorageBox.h"
#include "dog/registry/storage/DogStorageTab.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Pointer.h"
#include "engine/input/Input.h"
#include "engine/sound/Sound.h"
#include "home/DogHome.h"
#include "player/hud/GUIManagerPens.h"
#include "presentation/audio/MusicPlaylistController.h"
#include "presentation/audio/SFXOverlord.h"
#include "presentation/kit/Choice.h"
#include "presentation/kit/KitPiece.h"
#include "presentation/kit/ModalScreen.h"
#include "presentation/terms/Terms.h"
#include "progression/tutorial/TutorialController.h"

COMPONENT(DogStorageGUIManager)

void DogStorageGUIManager::Play(const std::string& sound) const {
  object->world.Get<Sound>().Play(sound);
}

// --- opening and closing

void DogStorageGUIManager::Created() {
  selectedList = homeList;
  object->Get<ModalScreen>()->closeWanted.Listen(this, [this] { CloseGUI(); });
  headerTabs->changed.Listen(this, [this](int tab) { SetHeaderType(HeaderType(tab)); });
  for (const auto& list : {homeList, storageList})
    list->clicked.Listen(this, [this](const StorageEntry& entry) { Select(entry); });
  homeList->decorate = [](const StorageEntry& entry, KitPiece& piece) {
    piece.tipText = entry.Name();
    piece.isShaded = entry.dogID && Global<DogRegistration>()->IsGivenDogBeingLoaded(*entry.dogID);
  };
  for (const Ref<DogStorageTab>& tab : filterTabs->GetAllBelow<DogStorageTab>(Include::All))
    tab->object->Get<KitPiece>()->OnClick([this, type = tab->tabType] { ToggleFilter(type); });
  ConnectActions();
}

void DogStorageGUIManager::OnGUIOpened() {
  if (std::exchange(isOpen, true)) return;
  SFXOverlord& sounds = object->world.Get<SFXOverlord>();
  sounds.LockInWorldSFX(LockReason::DOG_STORAGE_GUI);
  if (sounds.playlistController) sounds.playlistController->OnEnterDogStorage();
  Play(openSound);
  RefreshUI();
  if (TutorialController::IsTutorialActive()) TutorialController::OnDogStorageScreenOpened();
}

void DogStorageGUIManager::CloseGUI() {
  if (const auto hud = GlobalIfAny<GUIManagerPens>()) hud->OnDogStorageGUIClosed();
  object->Remove();
}

void DogStorageGUIManager::Removed() {
  if (card) card->Remove();
  if (!isOpen || object->world.CurrentEnding() == Ending::Application) return;
  SFXOverlord& sounds = object->world.Get<SFXOverlord>();
  sounds.UnlockInWorldSFX(LockReason::DOG_STORAGE_GUI);
  if (object->world.CurrentEnding() == Ending::Scene) return;
  if (TutorialController::IsTutorialActive()) TutorialController::OnDogStorageScreenClosed();
  if (sounds.playlistController) sounds.playlistController->OnExitDogStorage();
  Play(closeSound);
}

void DogStorageGUIManager::EachFrame() {
  LeaveLabelChooser();
  RefreshUI();
  EaseColors();
  object->Get<ModalScreen>()->heedsEscape = !TutorialController::IsTutorialActive();
}

// --- the lists

void DogStorageGUIManager::SetHeaderType(HeaderType newType) {
  Play(storageFilterOnSound);
  storage.currentHeaderType = newType;
  selectedIndex = 0;
  homeList->ScrollToStart();
  storageList->ScrollToStart();
  RefreshUI();
}

void DogStorageGUIManager::EaseColors() {
  const float step = object->world.clock.realFrame / colorEaseTime;
  const float way = storage.currentHeaderType == HeaderType::CORES ? step : -step;
  coresShare = std::clamp(coresShare + way, 0.f, 1.f);
  bgImageRef->color = Mix(dogHeaderColor, coreHeaderColor, coresShare);
}

void DogStorageGUIManager::ToggleFilter(DogLabelType type) {
  const bool wasOn = storage.activeTabTypes.erase(type);
  if (!wasOn) storage.activeTabTypes.insert(type);
  Play(wasOn ? storageFilterOffSound : storageFilterOnSound);
  storageList->ScrollToStart();
  RefreshUI();
}

void DogStorageGUIManager::RefreshUI() {
  homeList->entries = storage.AtHome();
  storageList->entries = storage.Stored();
  KeepSelection();
  homeList->selected = storageList->selected = selected;

  const bool showsDogs = storage.currentHeaderType == HeaderType::DOGS;
  const size_t places = showsDogs ? size_t(Global<DogRegistration>()->maxDogs) : 0;
  for (const Ref<Object>& place : emptyPlaces->Children())
    place->Activate(place->Index() >= homeList->entries.size() && place->Index() < places);
  emptyStorageText->Activate(storageList->entries.empty());
  ShowFilters();
  ShowSelection();
  ShowButtons();
}

/// A press elsewhere closes it, and does there what it does anyway.
void DogStorageGUIManager::LeaveLabelChooser() {
  if (!dogLabelChooser->IsActiveItself() || !object->world.Get<Input>().WasPressed(Key::MouseLeft)) return;
  const std::vector<PointerHit>& hits = object->world.Get<Pointer>().Hits();
  for (Ref<Object> place = hits.empty() ? nullptr : hits[0].object; place; place = place->Parent())
    if (place == dogLabelChooser || place == labelButton->object) return;
  dogLabelChooser->Deactivate();
}

void DogStorageGUIManager::ShowFilters() {
  using enum DogLabelType;
  const bool showsDogs = storage.currentHeaderType == HeaderType::DOGS;
  for (const Ref<DogStorageTab>& tab : filterTabs->GetAllBelow<DogStorageTab>(Include::All)) {
    tab->object->Get<KitPiece>()->isSelected = storage.activeTabTypes.contains(tab->tabType);
    if (tab->tabType == COCOON) tab->object->Activate(showsDogs);
    if (tab->tabType == CORE || tab->tabType == MEMORIAL) tab->object->Activate(!showsDogs);
  }
}

// --- the selection

/// When the selected one has left its list, the one that took its place is next.
void DogStorageGUIManager::KeepSelection() {
  const auto& own = selectedList->entries;
  if (const auto found = std::ranges::find(own, selected); found != own.end()) {
    selectedIndex = size_t(found - own.begin());
    return;
  }
  const auto& other = (selectedList == homeList ? storageList : homeList)->entries;
  object->world.Get<Pointer>().EndDoubleClick();
  if (!own.empty()) Select(own[std::min(selectedIndex, own.size() - 1)]);
  else Select(other.empty() ? std::nullopt : std::optional(other.front()));
}

void DogStorageGUIManager::Select(std::optional<StorageEntry> entry) {
  if (entry) selectedList = std::ranges::count(homeList->entries, *entry) ? homeList : storageList;
  if (std::exchange(selected, entry) == entry) return;
  dogLabelChooser->Deactivate();
  traits->UpdateTraits(std::nullopt);
  if (!entry) stage->Clear();
  else if (const SaveableDog* dog = entry->Dog()) stage->Show(*dog);
  else stage->Show(*entry->Core());
}

static std::string AgeTextOf(const SaveableDog& dog) {
  if (!dog.brain) return "";
  const Ref<Object> body = Global<DogRegistration>()->GetDogFromID(dog.dogID);
  const Ref<DoggyBrain> brain = body ? body->Get<DoggyBrain>() : nullptr;
  const DogAge age = brain ? brain->GetCurrentDogAge() : dog.brain->dogAge;
  const float progress = brain ? brain->GetCurrentDogAgeProgress() : dog.brain->dogAgeProgress;
  const std::string stage = DoggyBrain::GetReadableNameForDogAge(age);
  if (dog.isGhost) return FillPlaceholder(ScriptLocalization::GUI::GUI_AGE_MOD_GHOST(), stage);
  return stage + " · " + DoggyBrain::GetReadableMinutesAlive(age, progress);
}

void DogStorageGUIManager::ShowSelection() {
  const StorageEntry entry = selected.value_or(StorageEntry{});
  const SaveableDog* dog = entry.Dog();
  const SaveableDogCore* core = entry.Core();
  activeDogName->text = entry.Name();
  activeDogAge->text = dog ? AgeTextOf(*dog) : core ? DoggyBrain::GetReadableNameForDogAge(core->dogAge) : "";
  traits->UpdateTraits(dog && dog->brain ? dog->brain->personality : core ? core->dogPersonality : std::nullopt);
  const DogLabelType kind = entry.Kind();
  ShowMark(*kindMark, kind);
  kindMark->tip = kind == DogLabelType::COCOON ? "GUI/GUI_STRG_COCOONS"
                  : kind == DogLabelType::CORE ? "GUI/GUI_STRG_CORES"
                                               : "GUI/GUI_STRG_MEMORIALS";
  const std::string label = IconForLabel(entry.Label());
  labelButton->SetIcon(label.empty() ? IconForLabel(DogLabelType::STAR) : label);
  labelButton->isLocked = label.empty();  // a mere silhouette
}

void DogStorageGUIManager::ShowButtons() {
  const StorageEntry entry = selected.value_or(StorageEntry{});
  const SaveableDog* dog = entry.Dog();
  const bool isTutorial = TutorialController::IsTutorialActive();
  storeButton->isUsable = DogStorage::CanStore(entry);
  bringOutButton->isUsable = DogStorage::CanBringOut(entry);
  const bool isRefused = dog && !dog->inWorld && DogStorage::IsHouseFull();
  bringOutButton->tip = !Global<DogHome>()->GetTargetRoom() ? "GUI/GUI_STRG_NEEDSROOM"
                        : isRefused                         ? "GUI/GUI_MESSAGE_NOMOREDOGS"
                                                            : "";
  stage->object->Get<KitPiece>()->color = selectedList == homeList ? storeBackingColor : bringOutBackingColor;
  labelButton->object->Activate(selected.has_value());
  renameButton->object->Activate(dog);
  removeCoreButton->object->Activate(bool(entry.memorial));
  letGoButton->object->Activate(selected && !isTutorial);
  letGoButton->tip = !dog ? "GUI/GUI_STRG_DESTROYCORE" : dog->isGhost ? "GUI/GUI_STRG_BANISH" : "GUI/GUI_STRG_RELEASE";
  for (const auto& button : {importButton, exportButton})
    button->object->Activate(storage.currentHeaderType == HeaderType::DOGS && !isTutorial);
  exportButton->isUsable = dog;
}
