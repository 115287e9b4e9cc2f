#pragma once
#include "dog/genome/MasterDogGene.h"
#include "dog/registry/roster/DogRequest.h"

class Choice;
class DogStage;
class InputField;
class KitPiece;
class TextLabel;

/// Shapes a genome gene by gene on a living preview, and puts finished dogs into the home. The HUD and all dogs' minds
/// rest while it is open.
class DogBuilder : public Component {
 public:
  void Enabled() override;
  void AfterFrame() override;
  void Disabled() override;

 private:
  void OnIntroFinished();
  void CreateSliders();

  void RandomizeGene() { UseGenome(draft->GenerateNewGene(true, object->world.random)); }
  void MutateGene();
  void CreateDefaultDog();
  void TogglePuppyMode();
  void UseGenome(const std::string& genome);
  void ShowSomePattern();
  DogRequest Request() const;

  void RandomizeDogName();
  void SpawnGeneratedDog();
  void OnGeneratedDogSpawned(Ref<Object> dog);
  void UpdateDogsLeftText();

  Ref<MasterDogGene> draft;
  Ref<Object> mainContent, introContent, sliderContent, doneArrowRef;
  Ref<Choice> tabs;  // in the order of GeneCategory
  Template sliderBlueprint;
  Ref<DogStage> stage;
  Ref<InputField> inputField;
  Ref<KitPiece> spawnButtonRef, puppyButtonRef;
  Ref<TextLabel> dogsLeftNumTextRef;
  int dogMax = 2;  // each time that it is opened
  FIELDS(draft, mainContent, introContent, sliderContent, doneArrowRef, tabs, sliderBlueprint, stage, inputField,
         spawnButtonRef, puppyButtonRef, dogsLeftNumTextRef, dogMax)
  CALLS(OnIntroFinished, RandomizeGene, MutateGene, CreateDefaultDog, TogglePuppyMode, RandomizeDogName,
        SpawnGeneratedDog)

  int currentDogCount = 0;
  bool isPuppy = false, needsRebuild = false;
  std::vector<Ref<Object>> spawnedDogs;
};
