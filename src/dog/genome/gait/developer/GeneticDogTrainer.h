#pragma once
#include "dog/genome/gait/developer/GeneBase.h"
#include "engine/drawing/meshes/Material.h"
#include "engine/scene/Template.h"

class InputSimulator;

enum class TrainingMode { Restore, Walk };

/// Lets one watch how a gait is bred: a grid of pens with a dog in each, all of one build, that try out the genomes of
/// a generation. Then the better ones have children, and it starts over. The best genomes are written to the log.
///
/// A walk that suits one build in one scene is not yet one for all dogs: tool_BreedWalk breeds that, by the same rules.
class GeneticDogTrainer : public Component {
 public:
  TrainingMode trainingMode = TrainingMode::Restore;
  std::string defaultSeed = "0";  // the first genome of all pens; "0": random ones
  Template dogPenBlueprint;       // with a "Spawner", where the dog is put, and a "FacingObject", where it heads
  float waitDuration = 3;         // seconds until the dogs have settled
  float roundDuration = 10;       // seconds of being judged
  float mutationRate = 0.001f, crossoverRate = 0.7f;
  int pensPerRow = 5, numberOfRows = 11;
  float penWidth = 15, penLength = 15;
  std::vector<std::shared_ptr<Material>> platformMaterialList;  // the pens wear them in turn; none: their own
  std::string dogPenSpawnerName = "Spawner", dogPenFacingName = "FacingObject";
  FIELDS(trainingMode, defaultSeed, dogPenBlueprint, waitDuration, roundDuration, mutationRate, crossoverRate,
         pensPerRow, numberOfRows, penWidth, penLength, platformMaterialList, dogPenSpawnerName, dogPenFacingName)

  void Begin() override;
  void EachStep() override;

 private:
  Routine TrainRoutine();
  std::vector<std::string> FirstGenomes();
  void Paint(Object& pen, size_t number) const;
  void DogCreationCallback(const Ref<Object>& dog, const std::string& genome, const Ref<Object>& pen);
  std::vector<std::string> EndRound();

  Ref<InputSimulator> inputSimulator;
  std::vector<Ref<Object>> dogPenList, dogList;
  std::vector<std::unique_ptr<GeneBase>> genes;  // one a dog
  bool geneAppraisalStarted = false;
  int currentRound = 0, dogsToCome = 0;
  float alltimeBestScore = -1;
  std::string alltimeBestGenome;
};
