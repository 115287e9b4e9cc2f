/*
 * Plays the closing show as a chain of routines. Start opens the popup and runs ShowRoutine, which
 * shows the messages and runes, closes the curtains, swaps the pen for a PeekRoom behind them and
 * lets that room play. Its end and SkipCutscene both lead to GoBackHomeRoutine, which presents the
 * egg and leaves for home. The runes picked on the way are kept in selectedRunes for the replay in
 * the room.
 */
#include "breeding/show/FinalPupSequence.h"

#include "breeding/center/BreedingController.h"
#include "breeding/show/DogRuneHolder.h"
#include "breeding/show/PeekRoom.h"
#include "dog/registry/portraits/DogStage.h"
#include "dog/registry/roster/DogRegistration.h"
#include "engine/drawing/meshes/Animator.h"
#include "engine/sound/Sound.h"
#include "persistence/scenes/SceneManagerBase.h"
#include "player/hud/GUIManagerPens.h"
#include "presentation/audio/SFXOverlord.h"
#include "presentation/kit/KitPiece.h"

COMPONENT(FinalPupSequence)

void FinalPupSequence::Play(const std::string& sound) const {
  object->world.Get<Sound>().Play(sound);
}

void FinalPupSequence::Start(const SaveableDog& pup, const SaveableDog& dogA, const SaveableDog& dogB) {
  Play(finishButtonSound);
  // For good: the button that skips the show is the only way out of it.
  Global<GUIManagerPens>()->DisableBG(LockReason::BREEDING_GUI, true, false);
  skipCutsceneButton->Activate();
  sequencingPopup->Activate();
  pupStage->SetMouseInputAllowed(false);
  pupStage->Show(pup);
  pupPortrait->icon = Global<DogRegistration>()->GetDefaultThumbnailForDogID(pup.dogID);
  show = Run(ShowRoutine(dogA, dogB));
}

// The dogs are taken by value because the routine outlives the call to Start that passed them.
Routine FinalPupSequence::ShowRoutine(SaveableDog dogA, SaveableDog dogB) {
  static constexpr Vector3 farFromThePen{1000, 1000, 1000};
  co_await SequencingRoutine();
  CloseCurtains();
  co_await Seconds(1);

  LeavePen();
  instantiatedPeekRoom = Make(peekRoomBlueprint, farFromThePen)->Get<PeekRoom>();
  instantiatedPeekRoom->RequestParents(dogA, dogB);
  while (!instantiatedPeekRoom->HaveParentsArrived()) co_await NextFrame();

  // Marks them as open, so that GoBackHomeRoutine can close them again.
  areCurtainsClosed = false;
  curtainsAnimator->Play(curtainsOpenAnimation);
  co_await instantiatedPeekRoom->PeekRoutine(PeekRuneRoutine());
  // Started apart from `show`, so that stopping the show cannot cut the way home.
  Run(GoBackHomeRoutine());
}

Routine FinalPupSequence::SequencingRoutine() {
  const auto Say = [this](const char* term) {
    message->object->Deactivate();  // so that it pops in anew
    message->term = term;
    message->object->Activate();
  };
  co_await Seconds(1);
  Say("GUI/GUI_BREEDSIM_SEQUENCING_1");
  co_await Seconds(1.5f);
  Say("GUI/GUI_BREEDSIM_SEQUENCING_2");
  co_await Seconds(3);
  Say("GUI/GUI_BREEDSIM_SEQUENCING_3");
  object->world.Get<Sound>().Music().Stop(3);
  object->world.Get<SFXOverlord>().LockInWorldSFX(LockReason::BREEDING_GUI);
  co_await Seconds(3);

  message->object->Deactivate();
  for (const Ref<DogRuneHolder>& place : runes) {
    // Drawn at random, so a rune may come twice; the pup has no say in it.
    selectedRunes.push_back(size_t(object->world.random.Whole(0, int(runeBlueprints.size()))));
    place->SetRune(runeBlueprints[selectedRunes.back()], true);
    Play(runeSound);
    co_await Seconds(0.25f);
  }
  co_await Seconds(3);
}

Routine FinalPupSequence::PeekRuneRoutine() {
  cutsceneRune->object->Activate();
  for (const size_t rune : selectedRunes) {
    cutsceneRune->SetRune(runeBlueprints[rune], false);
    co_await Seconds(0.25f);
  }
  cutsceneRune->object->Deactivate();
  co_await Seconds(1);
}

void FinalPupSequence::CloseCurtains() {
  // A skip may come while they are closed already, and the animation must not start over then.
  if (std::exchange(areCurtainsClosed, true)) return;
  curtainsAnimator->object->Activate();
  curtainsAnimator->Play(curtainsCloseAnimation);
}

// Runs twice in a full show, first behind the closed curtains and again on the way home, because a
// skip may come before the first time. Its steps must bear the repeat.
void FinalPupSequence::LeavePen() {
  pupStage->Clear();
  sequencingPopup->Deactivate();
  object->world.FindComponent<BreedingController>()->RemoveLitter();
  const auto hud = Global<GUIManagerPens>();
  hud->HideHUD();
  hud->DisableBlur();
}

// --- the end

void FinalPupSequence::SkipCutscene() {
  if (!show) return;
  show.Stop();
  if (instantiatedPeekRoom) instantiatedPeekRoom->OnRoutineStoppedEarly();
  Play(skipButtonSound);
  Run(GoBackHomeRoutine());
}

Routine FinalPupSequence::GoBackHomeRoutine() {
  skipCutsceneButton->Deactivate();
  // A skip may have stopped PeekRuneRoutine while its rune was still up.
  cutsceneRune->object->Deactivate();
  CloseCurtains();
  co_await Seconds(1);

  LeavePen();
  if (instantiatedPeekRoom) instantiatedPeekRoom->object->Remove();
  finalDogEggPopup->Activate();
  Play(finalEggSound);
  co_await Seconds(3);
  Global<SceneManagerBase>()->GoHome(false, true);
}
