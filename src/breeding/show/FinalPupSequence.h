#pragma once
#include "engine/scene/Template.h"
#include "persistence/records/DogRecords.h"

class Animator;
class DogRuneHolder;
class DogStage;
class KitPiece;
class PeekRoom;

/// All that follows when the player keeps a pup: its genome is read into runes, the machine gives its show behind a
/// pair of curtains, the egg is presented, and the journey home begins. It is only for the eyes: the egg is in the
/// inventory before it starts, and the player may skip to its end.
class FinalPupSequence : public Component {
 public:
  void Start(const SaveableDog& pup, const SaveableDog& dogA, const SaveableDog& dogB);
  void SkipCutscene();
  CALLS(SkipCutscene)

 private:
  Routine ShowRoutine(SaveableDog dogA, SaveableDog dogB);
  Routine SequencingRoutine();
  Routine PeekRuneRoutine();
  Routine GoBackHomeRoutine();
  void CloseCurtains();
  void LeavePen();
  void Play(const std::string& sound) const;

  Ref<Object> sequencingPopup, finalDogEggPopup, skipCutsceneButton;
  Ref<DogStage> pupStage;
  Ref<KitPiece> pupPortrait, message;
  std::vector<Ref<DogRuneHolder>> runes;
  std::vector<Template> runeBlueprints;
  Ref<DogRuneHolder> cutsceneRune;
  Ref<Animator> curtainsAnimator;
  std::string curtainsOpenAnimation = "CurtainsOpen", curtainsCloseAnimation = "CurtainsClose";
  Template peekRoomBlueprint;
  std::string finishButtonSound = "breedingCenter_FinishButton", runeSound = "rune_bwong";
  std::string skipButtonSound = "breedingCenter_SkipCutsceneButton", finalEggSound = "breedingCenter_FinalEgg";
  FIELDS(sequencingPopup, finalDogEggPopup, skipCutsceneButton, pupStage, pupPortrait, message, runes, runeBlueprints,
         cutsceneRune, curtainsAnimator, curtainsOpenAnimation, curtainsCloseAnimation, peekRoomBlueprint,
         finishButtonSound, runeSound, skipButtonSound, finalEggSound)

  std::vector<size_t> selectedRunes;  // places in runeBlueprints
  Ref<PeekRoom> instantiatedPeekRoom;
  Running show;  // all that can be skipped is this one routine, so that nothing of it runs on
  bool areCurtainsClosed = false;
};
