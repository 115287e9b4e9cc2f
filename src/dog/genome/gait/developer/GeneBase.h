#pragma once
#include <memory>

#include "dog/body/developer/WalkTrials.h"

/// What the gait trainer trains. One judges one dog with one genome.
class GeneBase {
 public:
  GeneBase(Object& dog, std::string genome) : genome(std::move(genome)), dog(&dog) {}
  virtual ~GeneBase() = default;

  virtual void StartGeneAppraisal() = 0;
  virtual void Look(float seconds) = 0;  // after each physics step from then on
  virtual float GetScore() const = 0;    // not negative

  const std::string genome;

 protected:
  LegController& Hub() const { return *dog->Get<LegController>(); }
  const Ref<Object> dog;
};

/// The further a dog gets, and the longer it stays on its feet, the better.
class DogWalkGene : public GeneBase {
 public:
  DogWalkGene(Object& dog, std::string genome);
  void StartGeneAppraisal() override;
  void Look(float seconds) override;
  float GetScore() const override;

 private:
  std::unique_ptr<WalkJudge> judge;
};

/// The nearer the legs of a dog that was laid on its back come to their rest pose, the better. So far no dog uses
/// restore genomes.
class DogRestoreGene : public GeneBase {
 public:
  DogRestoreGene(Object& dog, std::string genome);
  void StartGeneAppraisal() override {}
  void Look(float seconds) override;
  float GetScore() const override;

 private:
  float averageLegRot = 0, time = 0;
};
