// From the breed button to the journey, or back to the console when the game cannot be saved.
#include "breeding/console/DogBreedingSelectionGUIManager.h"
#include "breeding/console/ParentSlot.h"
#include "dog/registry/roster/DogRegistration.h"
#include "engine/scene/IfHere.h"
#include "persistence/scenes/SceneManagerBase.h"
#include "player/inventory/InventoryManager.h"
#include "port/VideoRewards.h"
#include "presentation/gui/GenericChoicePopup.h"
#include "presentation/kit/KitPiece.h"
#include "presentation/terms/Terms.h"
#include "progression/tutorial/TutorialController.h"

int DogBreedingSelectionGUIManager::EggCount() {
  return Global<InventoryManager>()->playerInventory.GetNumberOfHeldEggs(false);
}

void DogBreedingSelectionGUIManager::OnVideoFertilizedEgg() {
  if (VideoRewards::Instance) VideoRewards::Instance->ShowVideo(VideoRewards::Reward::Egg);
}

void DogBreedingSelectionGUIManager::UpdateBreedButtonStatus() {
  const bool isReady = slotA->Dog() && slotB->Dog() && EggCount() > 0;
  if (std::exchange(breedButtonRef->isUsable, isReady) == isReady) return;
  enableButtonRoutine.Stop();
  if (isReady) enableButtonRoutine = Run(EnableButtonRoutine());
}

Routine DogBreedingSelectionGUIManager::EnableButtonRoutine() {
  co_await Seconds(0.5f);
  Announce({"GUI/GUI_BREED_ALLMET", "GUI/GUI_BREED_AWAIT"});
  Play(buttonUnlockedSound);
}

void DogBreedingSelectionGUIManager::OnBreedButtonPressed() {
  if (openPopup || travelInitiated) return;
  if (EggCount() <= 0) return Announce({"GUI/GUI_BREED_ERROREGGS"});
  Say("GUI/GUI_BREED_REQUESTSEQUENCE");
  Play(breedButtonSound);
  openPopup = object->world.Make(breedingConfirmationPopup);
  openPopup->Get<GenericChoicePopup>()->SetPopupInfo(
      TextOfTerm("GUI/GUI_CONTROLS_AREYOUSURE"), TextOfTerm("GUI/GUI_BREED_QUESTION"),
      IfHere(this, [this] { OnConfirmBreedButtonPressed(); }), IfHere(this, [this] { OnCancelBreedButtonPressed(); }),
      !TutorialController::IsTutorialActive());
}

void DogBreedingSelectionGUIManager::OnCancelBreedButtonPressed() {
  Play(promptCancelSound);
  Say("GUI/GUI_BREED_WITHDRAWREQUEST");
}

void DogBreedingSelectionGUIManager::OnConfirmBreedButtonPressed() {
  if (!slotA->Dog() || !slotB->Dog()) return Log::Error("Missing valid saveable dogs!");
  travelInitiated = true;
  Play(promptConfirmSound);
  Say("GUI/GUI_BREED_CONFIRMREQUEST");
  Global<InventoryManager>()->playerInventory.RemoveUnfertilizedEggFromInventory();

  // The egg's flora comes from the guts as they are now, not as they were last saved.
  const auto dogs = Global<DogRegistration>();
  for (const SaveableDog* parent : {slotA->Dog(), slotB->Dog()})
    if (const Ref<Object> body = dogs->GetDogFromID(parent->dogID); body && !parent->inCocoon)
      dogs->SaveDog(body, true);
  Global<SceneManagerBase>()->GoToBreedingCenter(*slotA->Dog(), *slotB->Dog(), [self = Ref(this)](bool saveResult) {
    if (!saveResult) Global<InventoryManager>()->playerInventory.AddEggToInventory({}, false);
    if (self) self->BreedingCenterTravelSaveCallback(saveResult);
  });
}

void DogBreedingSelectionGUIManager::BreedingCenterTravelSaveCallback(bool saveResult) {
  if (saveResult) return;
  travelInitiated = false;
  Play(promptCancelSound);
  Say("GUI/GUI_BREED_ERRORSAVE");
}
