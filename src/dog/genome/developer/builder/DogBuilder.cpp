#include "dog/genome/developer/builder/DogBuilder.h"

#include "core/cheats/CheatEngine.h"
#include "dog/actions/digestion/DogEggLayingController.h"
#include "dog/genome/Breeding.h"
#include "dog/genome/developer/builder/DogBuilderSlider.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "dog/registry/labels/DogIndicatorController.h"
#include "dog/registry/labels/DogNames.h"
#include "dog/registry/portraits/DogStage.h"
#include "dog/registry/roster/DogRegistration.h"
#include "engine/canvas/InputField.h"
#include "engine/canvas/ScrollArea.h"
#include "engine/input/Input.h"
#include "home/DogHome.h"
#include "presentation/kit/Choice.h"
#include "presentation/kit/KitPiece.h"

COMPONENT(DogBuilder)

static void LetGameRun(bool runs) {
  CheatEngine::Set(&CheatEngine::enableUI, runs, true);
  CheatEngine::Set(&CheatEngine::AIEnabled, runs, true);
}

void DogBuilder::Enabled() {
  LetGameRun(false);
}

void DogBuilder::Disabled() {
  LetGameRun(true);
  for (const Ref<Object>& dog : std::exchange(spawnedDogs, {})) {
    if (!dog) continue;
    dog->Get<DoggyBrain>()->SetNeedsFrozen(false);
    dog->Get<DogIndicatorController>()->EnableEntireIndicator();
  }
}

void DogBuilder::OnIntroFinished() {
  introContent->Deactivate();
  mainContent->Activate();
  tabs->object->Activate();
  tabs->changed.Listen(this, [this](int) { CreateSliders(); });
  draft->MapDogGene(nullptr, true, false, object->world.random);
  ShowSomePattern();
  RandomizeDogName();
  UpdateDogsLeftText();
}

// --- the genome

void DogBuilder::CreateSliders() {
  for (const Ref<Object>& row : sliderContent->Children()) row->Remove();
  const GeneCategory category = GeneCategory(tabs->Chosen());
  std::vector<const Gene*> genes;
  for (const Gene& gene : GenomeLayout::OfDogs().dogGenes)
    if (gene.geneCategory == category && gene.key != "HeadNumber") genes.push_back(&gene);
  if (category != GeneCategory::PATTERN) std::ranges::reverse(genes);  // shapes before colours
  for (const Gene* gene : genes)
    object->world.Make(sliderBlueprint, {}, sliderContent)->Get<DogBuilderSlider>()->Edit(draft, *gene, [this] {
      needsRebuild = true;
    });
  sliderContent->GetAbove<ScrollArea>()->SetPosition({0, 1});
}

void DogBuilder::UseGenome(const std::string& genome) {
  SaveableDogGene record = draft->GetSaveableDogGene();
  record.dogGene = genome;
  draft->MapDogGene(&record, false, false, object->world.random);
  CreateSliders();
  needsRebuild = true;
}

void DogBuilder::MutateGene() {
  UseGenome(MutateGenome(draft->GetFullGene(), true, true, object->world.random));
}

void DogBuilder::CreateDefaultDog() {
  UseGenome(draft->GenerateNewGene(false, object->world.random));
  ShowSomePattern();
}

/// Or the other genes of the pattern would seem to do nothing.
void DogBuilder::ShowSomePattern() {
  for (const GeneticProperty property : {GeneticProperty::PatternNum, GeneticProperty::PatternAlpha})
    DogBuilderSlider::Write(*draft, *draft->GetGene(property), 0.5f);
  CreateSliders();
  needsRebuild = true;
}

void DogBuilder::TogglePuppyMode() {
  isPuppy = !isPuppy;
  puppyButtonRef->text = isPuppy ? "Puppy" : "Adult";
  needsRebuild = true;
}

DogRequest DogBuilder::Request() const {
  return {.dogGene = draft->GetSaveableDogGene(), .customDogAge = isPuppy ? DogAge::PUPPY : DogAge::ADULT};
}

/// A slider that is being dragged counts when it is let go.
void DogBuilder::AfterFrame() {
  if (!needsRebuild || object->world.Get<Input>().IsDown(Key::MouseLeft)) return;
  needsRebuild = false;
  stage->Show(Request());
}

// --- into the home

void DogBuilder::RandomizeDogName() {
  inputField->Set(ChooseRandomDogName(inputField->Text(), object->world.random));
}

void DogBuilder::SpawnGeneratedDog() {
  const Ref<Object> room = Global<DogHome>()->GetTargetRoom();
  if (!room) return;
  DogRequest request = Request();
  request.pos = DogHome::GetRoomCenter(room);
  request.callback = [self = Ref(this), name = inputField->Text()](Ref<Object> dog) {
    if (dog) {
      DogRegistration& dogs = *Global<DogRegistration>();
      if (!name.empty()) dogs.SetDogName(dogs.GetIDFromDog(dog), name);
      dogs.RefreshSelectedDog();
      dog->Get<DoggyBrain>()->DisableDeath();
      dog->Get<DogEggLayingController>()->Disable();
    }
    if (self) self->OnGeneratedDogSpawned(dog);
  };
  const int count = ++currentDogCount;
  Global<DogRegistration>()->RequestNewDog(std::move(request));
  if (currentDogCount == count) RandomizeDogName();  // a full home has refused by now
  UpdateDogsLeftText();
}

void DogBuilder::OnGeneratedDogSpawned(Ref<Object> dog) {
  if (!dog) {
    --currentDogCount;
    return UpdateDogsLeftText();
  }
  dog->Get<DoggyBrain>()->SetNeedsFrozen(true);
  dog->Get<DogIndicatorController>()->DisableEntireIndicator();
  spawnedDogs.push_back(dog);
}

void DogBuilder::UpdateDogsLeftText() {
  const int left = dogMax - currentDogCount;
  dogsLeftNumTextRef->text = std::to_string(left) + (left == 1 ? " dog left" : " dogs left");
  spawnButtonRef->isUsable = left > 0;
  doneArrowRef->Activate(left <= 0);
}
