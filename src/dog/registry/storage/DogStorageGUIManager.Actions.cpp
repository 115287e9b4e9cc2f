// What the buttons of the storage window do.
#include "dog/registry/storage/DogStorageGUIManager.h"
#include "dog/registry/labels/DogNameField.h"
#include "dog/registry/memorials/DogMemorial.h"
#include "dog/registry/roster/DogRegistration.h"
#include "dog/registry/storage/DogCodeCard.h"
#include "dog/registry/storage/DogStorageBox.h"
#include "dog/registry/storage/DogStorageTab.h"
#include "presentation/kit/KitPiece.h"
#include "presentation/kit/ModalScreen.h"
#include "presentation/terms/Terms.h"

void DogStorageGUIManager::OnClick(KitPiece& button, std::function<void(const StorageEntry&)> action) {
  button.OnClick([this, action] {
    if (const std::optional<StorageEntry> entry = selected) action(*entry);
    RefreshUI();
  });
}

void DogStorageGUIManager::ConnectActions() {
  OnClick(*storeButton, [this](const StorageEntry& entry) {
    if (DogStorage::Store(entry)) Play(storageStoreDogSound);
  });
  OnClick(*bringOutButton, [this](const StorageEntry& entry) {
    if (DogStorage::BringOut(entry)) Play(storageBringOutDogSound);
  });
  OnClick(*letGoButton, [this](const StorageEntry& entry) { AskBeforeLettingGo(entry); });
  OnClick(*renameButton, [this](const StorageEntry& entry) { Rename(*entry.dogID); });
  OnClick(*removeCoreButton, [](const StorageEntry& entry) { entry.memorial->RemoveCore(false); });

  labelButton->OnClick([this] { dogLabelChooser->Activate(!dogLabelChooser->IsActiveItself()); });
  for (const Ref<DogStorageTab>& tab : dogLabelChooser->GetAllBelow<DogStorageTab>(Include::All))
    OnClick(*tab->object->Get<KitPiece>(),
            [this, label = tab->tabType](const StorageEntry& entry) { OnLabelSelected(entry, label); });

  importButton->OnClick([this] { OpenCard(codeCard).Get<DogCodeCard>()->Import(); });
  OnClick(*exportButton, [this](const StorageEntry& entry) {
    const auto dogs = Global<DogRegistration>();
    if (const Ref<Object> body = dogs->GetDogFromID(*entry.dogID)) dogs->SaveDog(body, true);  // as old as it is now
    OpenCard(codeCard).Get<DogCodeCard>()->Export(*entry.Dog());
  });
}

Object& DogStorageGUIManager::OpenCard(const Template& recipe) {
  if (card) card->Remove();
  card = object->world.Make(recipe);
  card->Get<ModalScreen>()->closeWanted.Listen(this, [this] { card->Remove(); });
  return *card;
}

void DogStorageGUIManager::AskBeforeLettingGo(const StorageEntry& entry) {
  const SaveableDog* dog = entry.Dog();
  if (dog && dog->isGhost) return DogStorage::LetGo(entry);  // it can come again

  const char* deed = dog ? "GUI/GUI_STRG_RELEASE" : "GUI/GUI_STRG_DESTROYCORE";
  const char* question = dog ? "GUI/GUI_STRG_RELEASE_ASK" : "GUI/GUI_STRG_DESTROYCORE_ASK";
  Object& asking = OpenCard(questionCard);
  asking.Get<KitPiece>()->text = entry.Name();
  asking.FindBelow("Question")->Get<TextLabel>()->text = FillPlaceholder(TextOfTerm(question), entry.Name());
  asking.FindBelow("Head")->Get<DogStorageBox>()->Show(entry);
  asking.FindBelow("Keep")->Get<KitPiece>()->OnClick([this] { card->Remove(); });
  KitPiece& confirm = *asking.FindBelow("Confirm")->Get<KitPiece>();
  confirm.term = deed;
  OnClick(confirm, [this, entry](const StorageEntry& nowSelected) {
    if (nowSelected == entry) DogStorage::LetGo(entry);
    card->Remove();
  });
}

void DogStorageGUIManager::Rename(uint64_t dogID) {
  DogNameField& field = *OpenCard(renameCard).GetBelow<DogNameField>();
  field.SetDogRef(dogID);
  field.named.Listen(this, [this] { card->Remove(); });
}

void DogStorageGUIManager::OnLabelSelected(const StorageEntry& entry, DogLabelType label) {
  dogLabelChooser->Deactivate();
  DogStorage::SetLabel(entry, label);
  Play(label == DogLabelType::NONE ? unfavSound : favSound);
}
