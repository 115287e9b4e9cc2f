/*
 * Lets the player choose an egg for an idle incubator, place it or throw it away; for a busy one
 * it shows only the progress text. allEggs pairs each box with a pointer to its egg, the default
 * one first, and selectedEgg points to one of the same eggs. Held eggs belong to the inventory, so
 * the boxes must be rebuilt after one is removed while the window stays open.
 */
#include "breeding/eggs/IncubatorGUIController.h"

#include "breeding/eggs/Incubator.h"
#include "core/objects/ObjectID.h"
#include "dog/genome/Breeding.h"
#include "dog/registry/portraits/DogStage.h"
#include "dog/registry/roster/DogRegistration.h"
#include "engine/scene/IfHere.h"
#include "player/inventory/InventoryManager.h"
#include "presentation/gui/GenericChoicePopup.h"
#include "presentation/kit/KitPiece.h"
#include "presentation/kit/ModalScreen.h"
#include "presentation/terms/Terms.h"
#include "progression/tutorial/TutorialController.h"

COMPONENT(IncubatorGUIController)

static PlayerInventory& Belongings() {
  return Global<InventoryManager>()->playerInventory;
}

void IncubatorGUIController::SetIncubationRef(Ref<Incubator> incubator) {
  incubatorRef = incubator;
  const Ref<ModalScreen> modal = object->Get<ModalScreen>();
  modal->closeWanted.Listen(this, [modal] { modal->Close(); });

  const bool isBusy = incubator->IsCurrentlyIncubatingEgg();
  inProgressText->Activate(isBusy);
  eggChoice->Activate(!isBusy);
  // A busy machine gets no boxes, so selectedEgg stays null and the buttons below are not
  // connected.
  if (isBusy) return;
  incubateButtonRef->OnClick([this] { OnIncubateButtonPressed(); });
  trashEggButton->OnClick([this] { OnTrashEggButtonPressed(); });
  trashEggButton->object->Activate(!TutorialController::IsTutorialActive());
  ChooseDefaultPup();
  RefreshBoxes();
}

/// Plain eggs are laid by dogs of one line, so their pups differ as those of a litter do. Which one an incubator offers
/// is settled until the player has another dog.
void IncubatorGUIController::ChooseDefaultPup() {
  const std::vector<uint64_t>& dogs = Global<DogRegistration>()->roster.OwnedDogIDs();
  const uint64_t newest = dogs.empty() ? 0 : std::ranges::max(dogs);
  // The machine's ID is shifted above the dog's, so that two incubators in one home start from
  // different seeds. With no dogs the newest counts as 0.
  Random chance(newest + (incubatorRef->object->Get<PlacedObjectID>()->GetUID() << 32));
  SaveableDogGene& gene = defaultEgg.associatedGene;
  // The order of the draws is part of the result: one more draw from chance in between would
  // change the pup that an incubator offers.
  for (int generation = 0; generation < 3; ++generation) gene.dogGene = MutateGenome(gene.dogGene, true, true, chance);
  gene.domRecGene = BreedDomRecGenes(gene.domRecGene, gene.domRecGene, 1, chance);
  if (chance.Chance(0.25f)) gene.domRecGene = BreedDomRecGenes(gene.domRecGene, strayTraits, 1, chance);
}

void IncubatorGUIController::RefreshBoxes() {
  // Empties the list before refilling it, since AddBox takes each box's index from its size.
  for (const IncubatorBox& box : std::exchange(allEggs, {})) box.piece->object->Remove();
  // Forgotten first, or SelectBox would return early if the same egg were chosen again, and leave
  // the new boxes unmarked.
  selectedEgg = nullptr;
  AddBox(defaultEgg);
  for (const SaveableDogEgg* egg : Belongings().GetHeldEggs(true)) AddBox(*egg);
  // Box 0 is the default egg, so the player's first egg is preferred when there is one.
  SelectBox(allEggs.size() > 1 ? 1 : 0);
}

void IncubatorGUIController::AddBox(const SaveableDogEgg& egg) {
  const Ref<KitPiece> piece = object->world.Make(eggsHolderBoxBlueprint, {}, eggsListHolder)->Get<KitPiece>();
  if (&egg == &defaultEgg) {
    piece->term = "GUI/GUI_INCUBATOR_DEFAULTEGG";
    piece->tip = "GUI/GUI_INCUBATOR_DEFAULTEGG_DESC";
  } else {
    piece->color = KitPiece::TintFor(allEggs.size());
  }
  piece->OnClick([this, index = allEggs.size()] { SelectBox(index); });
  allEggs.push_back({piece, &egg});
}

void IncubatorGUIController::SelectBox(size_t index) {
  // Choosing the selected box again doesn't rebuild the pup on the stage.
  if (std::exchange(selectedEgg, allEggs[index].egg) == allEggs[index].egg) return;
  for (const IncubatorBox& box : allEggs) box.piece->isSelected = box.egg == selectedEgg;
  trashEggButton->isUsable = !IsDefaultSelected();
  DogRequest pup{.customDogAge = DogAge::PUPPY};
  pup.useBaseGeneWithoutMutation = selectedEgg->associatedGene.dogGene.empty();
  if (!pup.useBaseGeneWithoutMutation) pup.dogGene = selectedEgg->associatedGene;
  stage->Show(std::move(pup));
}

void IncubatorGUIController::OnIncubateButtonPressed() {
  if (incubatorRef) {
    // The incubator copies the egg, so this must come before the inventory drops the one that
    // selectedEgg points to.
    incubatorRef->PlaceEggInIncubator(*selectedEgg, IsDefaultSelected());
    if (!IsDefaultSelected()) Belongings().RemoveEggFromInventory(selectedEgg);
  }
  object->Get<ModalScreen>()->Close();
}

void IncubatorGUIController::OnTrashEggButtonPressed() {
  question = object->world.Make(trashConfirmationPopup);
  question->Get<GenericChoicePopup>()->SetPopupInfo(TextOfTerm("GUI/GUI_CONTROLS_AREYOUSURE"),
                                                    TextOfTerm("GUI/GUI_INCUBATOR_TRASH_ASK"),
                                                    IfHere(this, [this] { OnConfirmTrashEgg(); }), {}, true);
}

void IncubatorGUIController::OnConfirmTrashEgg() {
  Belongings().RemoveEggFromInventory(selectedEgg);
  RefreshBoxes();
}

void IncubatorGUIController::Removed() {
  // The question is an object of its own, so it is removed along with the window.
  if (question) question->Remove();
}
