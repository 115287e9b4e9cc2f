#include "dog/genome/gait/DogGeneManager.h"

#include "dog/body/walking/WalkController.h"
#include "dog/genome/gait/WalkGenome.h"

COMPONENT(DogGeneManager)

void DogGeneManager::Initialize() {
  if (walkGenomeSeed != "0") SetWalkGenome(walkGenomeSeed);
}

void DogGeneManager::SetWalkGenome(const std::string& genome) {
  const std::optional<WalkCurves> curves = DecodeWalkGenome(genome);
  if (!curves) return Log::Error("Not a walk genome: \"" + genome + "\". The dog keeps its walk.");
  walkGenome = genome;
  object->Get<WalkController>()->UpdateWalkingCurves(*curves);
}
