#pragma once
#include "engine/base/Gradient.h"
#include "engine/scene/Template.h"
#include "persistence/records/DogRecords.h"

class BreedingController;
class Image;
class KitPiece;
class PupSlot;
class TextLabel;

/// The screen of the breeding centre. When a litter stands in the pen it tells generation and stability, and offers two
/// ways on: to cross two of the pups, for the price of a video, or to keep one, which FinalPupSequence takes over.
class BreedingGUI : public Component {
 public:
  enum class State { Waiting, Revealing, Results, Crossing, Keeping, Leaving };

  void Initialize();
  void InitializeBreeding(const SaveableDog& initialDogA, const SaveableDog& initialDogB);

  void OnSwitchToDogBreedingButtonPressed();
  void OnSwitchToDogSelectionButtonPressed();
  void OnBackButtonPressed();
  void OnBreedDogsButtonPressed();
  void OnSelectFinalDogButtonPressed();
  void OnExitButtonPressed();
  CALLS(OnSwitchToDogBreedingButtonPressed, OnSwitchToDogSelectionButtonPressed, OnBackButtonPressed,
        OnBreedDogsButtonPressed, OnSelectFinalDogButtonPressed, OnExitButtonPressed)

  void Created() override;
  void EachFrame() override;

 private:
  /// Empties the slots, and shows what belongs to that state.
  void Enter(State newState);
  void GenNewDog();
  void ConfirmGoHome();
  void Play(const std::string& sound) const;

  // --- a new litter (BreedingGUI.Results.cpp)

  void OnAllDogsSpawned();
  void ShowBreedingObjects();
  Routine ShowBreedingObjectsRoutine();
  void ShowStability(float value);
  void UnsettleMusic();

  Ref<Object> generationHolder, stabilityHolder, modeButtons, breedingSelectors, finalSelector, backButton;
  Ref<Object> goHomeButton, globalBlocker;
  Ref<TextLabel> generationText, simulationStabilityPercentageText;
  Ref<Image> stabilityBar;
  Gradient simulationStabilityGradient;  // from stable to unstable
  Ref<KitPiece> prompt, crossModeButton, keepModeButton, breedingButton, finalSelectionButton;
  Ref<PupSlot> slotA, slotB, slotFinal;
  Template goHomePrompt;
  std::string breedButtonSound = "breedingCenter_BreedButton", continueButtonSound = "breedingCenter_ContinueButton";
  std::string categoryBackSound = "breedingCenter_CategoryBack";
  std::string confirmLeaveEarlySound = "breedingCenter_PopupLeaveConfirm";
  std::string cancelLeaveEarlySound = "breedingCenter_PopupStay";
  State state = State::Waiting;
  bool hasEarnedCrossing = false;  // by a video; it is opened as soon as the results show
  FIELDS(generationHolder, stabilityHolder, modeButtons, breedingSelectors, finalSelector, backButton, goHomeButton,
         globalBlocker, generationText, simulationStabilityPercentageText, stabilityBar, simulationStabilityGradient,
         prompt, crossModeButton, keepModeButton, breedingButton, finalSelectionButton, slotA, slotB, slotFinal,
         goHomePrompt, breedButtonSound, continueButtonSound, categoryBackSound, confirmLeaveEarlySound,
         cancelLeaveEarlySound, state, hasEarnedCrossing)

  Ref<BreedingController> breedingControllerRef;
  SaveableDog initialBreedingDogA, initialBreedingDogB;
  float previousStability = 1;  // as last shown in full
  Running revealRoutine;
  Ref<Object> openPrompt;
};
