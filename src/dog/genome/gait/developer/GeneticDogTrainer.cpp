#include "dog/genome/gait/developer/GeneticDogTrainer.h"

#include "dog/body/walking/InputSimulator.h"
#include "dog/body/walking/KeyBindings.h"
#include "dog/body/walking/WalkController.h"
#include "dog/genome/GeneCodec.h"
#include "dog/genome/gait/WalkGenome.h"
#include "dog/genome/gait/developer/GaitBreeding.h"
#include "dog/registry/roster/DogCreation.h"
#include "engine/drawing/meshes/MeshRenderer.h"

COMPONENT(GeneticDogTrainer)

void GeneticDogTrainer::Begin() {
  for (int i = 0; i < pensPerRow * numberOfRows; ++i) {
    const Ref<Object> pen = object->world.Make(dogPenBlueprint, {}, object);
    if (!pen) return Log::Error("The gait trainer has no pens.");
    pen->SetLocalPose({{penWidth * float(i % pensPerRow), 0, penLength * float(i / pensPerRow)}});
    Paint(*pen, dogPenList.size());
    dogPenList.push_back(pen);
  }
  inputSimulator = object->world.FindComponent<InputSimulator>();
  if (!inputSimulator) return Log::Error("The gait trainer has no keys to hold.");
  Run(TrainRoutine());
}

void GeneticDogTrainer::Paint(Object& pen, size_t number) const {
  if (platformMaterialList.empty()) return;
  for (const Ref<Object>& part : pen.Children())
    if (const Ref<MeshRenderer> skin = part->Get<MeshRenderer>())
      skin->materials = {platformMaterialList[number % platformMaterialList.size()]};
}

std::vector<std::string> GeneticDogTrainer::FirstGenomes() {
  const int size = trainingMode == TrainingMode::Walk ? walkGenomeSize : restoreGenomeSize;
  std::vector<std::string> genomes;
  for (size_t i = 0; i < dogPenList.size(); ++i)
    genomes.push_back(defaultSeed.size() > 1 ? defaultSeed : GenerateRandomGeneOfSize(size, object->world.random));
  return genomes;
}

Routine GeneticDogTrainer::TrainRoutine() {
  std::vector<std::string> genomes = FirstGenomes();
  for (;;) {
    ++currentRound;
    dogsToCome = int(genomes.size());
    for (size_t i = 0; i < genomes.size(); ++i) {
      const Ref<Object> spawner = dogPenList[i]->Find(dogPenSpawnerName);
      const Ref<Object> place = spawner ? spawner : dogPenList[i];
      DogRequest request{.pos = place->Position(), .rot = place->LocalPose().rotation};
      request.useBaseGeneWithoutMutation = true;
      request.customDogAge = DogAge::ADULT;
      request.callback = [this, genome = genomes[i], pen = dogPenList[i]](const Ref<Object>& dog) {
        DogCreationCallback(dog, genome, pen);
      };
      if (!DogCreation::Make(object->world, request)) --dogsToCome;
    }
    while (dogsToCome > 0) co_await NextFrame();
    co_await Seconds(waitDuration);
    for (const auto& gene : genes) gene->StartGeneAppraisal();
    geneAppraisalStarted = true;
    if (trainingMode == TrainingMode::Walk) inputSimulator->SimulateInputList({KeyBindings::WALK_KEY});
    co_await Seconds(roundDuration);
    geneAppraisalStarted = false;
    inputSimulator->ClearInput();
    genomes = EndRound();
  }
}

void GeneticDogTrainer::DogCreationCallback(const Ref<Object>& dog, const std::string& genome, const Ref<Object>& pen) {
  --dogsToCome;
  dogList.push_back(dog);
  if (const Ref<Object> ahead = pen->Find(dogPenFacingName)) dog->Get<WalkController>()->SetFacingTarget(ahead);
  if (trainingMode == TrainingMode::Walk) genes.push_back(std::make_unique<DogWalkGene>(*dog, genome));
  else genes.push_back(std::make_unique<DogRestoreGene>(*dog, genome));
}

void GeneticDogTrainer::EachStep() {
  if (geneAppraisalStarted)
    for (const auto& gene : genes) gene->Look(StepSeconds());
}

/// The genomes of the next generation.
std::vector<std::string> GeneticDogTrainer::EndRound() {
  std::vector<std::string> genomes;
  std::vector<float> scores;
  for (const auto& gene : genes) {
    genomes.push_back(gene->genome);
    scores.push_back(gene->GetScore());
  }
  if (scores.empty()) return {};
  const size_t best = std::ranges::max_element(scores) - scores.begin();
  Log::Info("Round: " + std::to_string(currentRound) + " Best Score: " + std::to_string(scores[best]));
  if (scores[best] > alltimeBestScore) {
    alltimeBestScore = scores[best];
    alltimeBestGenome = genomes[best];
    Log::Info("All Time Best Score: " + std::to_string(alltimeBestScore) +
              " All Time Best Genome: " + alltimeBestGenome);
  }
  genes.clear();
  for (const Ref<Object>& dog : std::exchange(dogList, {}))
    if (dog) dog->Remove();
  return GaitBreeding{crossoverRate, mutationRate}.Breed(genomes, scores, object->world.random);
}
