#pragma once
#include "breeding/mutation/Metamorphosis.h"
#include "engine/scene/Signal.h"
#include "engine/scene/Template.h"

class AgeUpdateBar;
class Choice;
class DogStage;
class KitPiece;
class TextLabel;

/// Shows a dog before and after its cocoon, and lists what has changed.
class MutationGUI : public Component {
 public:
  /// The record has grown up already. `originalDog`, a display dog, is the screen's from now on.
  void SetAssociatedDog(const SaveableDog& record, Ref<Object> originalDog, const Metamorphosis& newMetamorphosis);

  /// However it closes, unless the scene ends.
  Signal<> closed;

  void Created() override;
  void Removed() override;

 private:
  void ShowAges();
  void ListMutations();
  void ShowMutatedDog(bool isShown);

  Ref<TextLabel> dogNameText;
  Ref<DogStage> originalStage, mutatedStage;
  Ref<Choice> swapSwitch;
  Ref<KitPiece> acceptButton;
  Ref<AgeUpdateBar> ageBar;
  Ref<Object> ageStep;         // the two names of ages
  Ref<TextLabel> sameAgeText;  // in their place, for a dog that was grown up before
  Ref<Object> mutationInfoTransform, noMutationsObject;
  Template mutationInfoBlueprint;
  std::string mutationJingle = "mutation_screen_jingle";
  FIELDS(dogNameText, originalStage, mutatedStage, swapSwitch, acceptButton, ageBar, ageStep, sameAgeText,
         mutationInfoTransform, noMutationsObject, mutationInfoBlueprint, mutationJingle)

  Metamorphosis metamorphosis;
};
