#include "dog/genome/gait/developer/GeneBase.h"

#include "dog/body/legs/RotationRestore.h"
#include "dog/body/walking/KeyBindings.h"
#include "dog/body/walking/WalkController.h"
#include "dog/genome/gait/DogGeneManager.h"

DogWalkGene::DogWalkGene(Object& dog, std::string genome) : GeneBase(dog, std::move(genome)) {
  dog.Get<DogGeneManager>()->SetWalkGenome(this->genome);
  Hub().walkControllerRef->SetTrainingMode();
  Hub().walkControllerRef->turningEnabled = false;
}

void DogWalkGene::StartGeneAppraisal() {
  judge = std::make_unique<WalkJudge>(Hub(), Hub().bodyFront->Rotation().Angles().y);
}

/// It walks while the walking key is held, and is kept on its lane.
void DogWalkGene::Look(float seconds) {
  if (Hub().KeyDown(KeyBindings::WALK_KEY)) Hub().StartSimulatedWalk();
  else Hub().StopSimulatedWalk();
  Hub().walkControllerRef->UpdateFacing();
  judge->Look(seconds);
}

float DogWalkGene::GetScore() const {
  const WalkResult result = judge->Result();
  return std::max(result.distance, 0.f) * result.upright * result.upright;
}

DogRestoreGene::DogRestoreGene(Object& dog, std::string genome) : GeneBase(dog, std::move(genome)) {
  dog.SetRotation(dog.Rotation() * Quaternion::FromAngles({180, 0, 0}));
  dog.SetPosition(dog.Position() + Vector3{0, 2, 1});
}

/// Legs that are nearly right hardly count; a leg the wrong way round counts in full.
void DogRestoreGene::Look(float seconds) {
  float sum = 0;
  for (const LegStructure& leg : Hub().GetAllLegStructures()) sum += leg.restore->GetDistanceFromTargetRotation();
  float mean = sum / float(std::max(Hub().GetLegCount(), 1));
  if (mean < 180) mean *= 0.5f;
  if (mean < 10) mean *= 0.1f;
  time += seconds;
  averageLegRot += (mean - averageLegRot) * seconds / time;
}

float DogRestoreGene::GetScore() const {
  return 1 / std::max(averageLegRot, 0.01f);
}
