/*
 * Shows a dog before and after its cocoon on two stages, with its ages and a list of what changed.
 * Created connects the controls, SetAssociatedDog fills the screen, and the list follows once the
 * mutated dog has arrived on its stage. The screen holds back the playlist and the world's sounds
 * until Removed lets them go again.
 */
#include "breeding/mutation/MutationGUI.h"

#include <ranges>

#include "breeding/mutation/MutationInfo.h"
#include "breeding/mutation/MutationList.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "dog/registry/portraits/DogStage.h"
#include "engine/sound/Sound.h"
#include "presentation/audio/MusicPlaylistController.h"
#include "presentation/audio/SFXOverlord.h"
#include "presentation/kit/Choice.h"
#include "presentation/kit/KitPiece.h"
#include "presentation/kit/ModalScreen.h"
#include "presentation/motion/AgeUpdateBar.h"

COMPONENT(MutationGUI)

void MutationGUI::Created() {
  SFXOverlord& sounds = object->world.Get<SFXOverlord>();
  if (sounds.playlistController) sounds.playlistController->Pause();
  sounds.LockInWorldSFX(LockReason::MUTATION_GUI);
  object->world.Get<Sound>().PlayMusic(mutationJingle);

  const Ref<ModalScreen> modal = object->Get<ModalScreen>();
  modal->closeWanted.Listen(this, [modal] { modal->Close(); });
  acceptButton->OnClick([modal] { modal->Close(); });
  // Half 1 of the switch is the mutated dog, and the other is the original.
  swapSwitch->changed.Listen(this, [this](int half) { ShowMutatedDog(half == 1); });
  mutatedStage->dogArrived.Listen(this, [this] { ListMutations(); });
}

void MutationGUI::SetAssociatedDog(const SaveableDog& record, Ref<Object> originalDog,
                                   const Metamorphosis& newMetamorphosis) {
  // Kept before the mutated dog is shown, since its arrival makes ListMutations read it.
  metamorphosis = newMetamorphosis;
  dogNameText->text = record.dogName;
  originalStage->Adopt(originalDog);
  mutatedStage->Show(record);
  ShowMutatedDog(true);
  ShowAges();
}

void MutationGUI::ShowMutatedDog(bool isShown) {
  mutatedStage->object->Activate(isShown);
  originalStage->object->Activate(!isShown);
}

void MutationGUI::ShowAges() {
  const bool hasAged = metamorphosis.oldAge != metamorphosis.newAge;
  ageStep->Activate(hasAged);
  sameAgeText->object->Activate(!hasAged);
  sameAgeText->text = DoggyBrain::GetReadableNameForDogAge(metamorphosis.newAge);
  ageBar->SetAges(metamorphosis.oldAge, metamorphosis.newAge);
  if (hasAged) ageBar->AnimateBar();
}

void MutationGUI::ListMutations() {
  // The old features were taken before the genome changed; the new ones have to be read from the
  // finished body.
  const DogFeatures after = DogFeatures::Of(*mutatedStage->Dog());
  const std::vector<Mutation> mutations = FindMutations(metamorphosis.before, after, metamorphosis.floraMapping);
  noMutationsObject->Activate(mutations.empty());
  for (const Mutation& mutation : mutations | std::views::reverse) {  // colours and shapes before fine details
    const Ref<Object> row = object->world.Make(mutationInfoBlueprint, {}, mutationInfoTransform);
    row->Get<MutationInfo>()->Show(mutation, metamorphosis.before, after);
  }
}

void MutationGUI::Removed() {
  SFXOverlord& sounds = object->world.Get<SFXOverlord>();
  sounds.UnlockInWorldSFX(LockReason::MUTATION_GUI);
  // When the world itself is ending, the playlist stays paused and closed isn't called; the lock
  // on the world's sounds is released in either case.
  if (object->world.CurrentEnding() != Ending::None) return;
  if (sounds.playlistController) sounds.playlistController->Unpause();
  closed();
}
