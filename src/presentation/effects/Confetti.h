#pragma once
#include "presentation/effects/ParticleBurst.h"

class ConfettiBurstController;

/// One colour of a confetti burst. What has landed lies in thin layers, one for each colour.
class ParticleBurstConfetti : public ParticleBurst {
 public:
  void SetController(Ref<ConfettiBurstController> newRef, int newOrder);

 private:
  void EndBurst() override;
  bool HasLanded(const Particle& particle) const override { return particle.velocity.y == 0; }
  float LiftOfLanded() const override { return positionFudge * float(layer); }

  float positionFudge = 0.001f;  // metres between two layers
  FIELDS_AND(ParticleBurst, positionFudge)

  Ref<ConfettiBurstController> controllerRef;
  int layer = 0;
};

/// Throws confetti in several colours. Its object goes when all have ended.
class ConfettiBurstController : public Component {
 public:
  void OnBurstEnded();

  void Created() override;

 private:
  Routine StartRoutine();
  void SetUp();

  Template burstBase;  // one colour, with a ParticleBurstConfetti
  std::vector<std::shared_ptr<Material>> confettiMaterials;
  float startDelay = 0;  // seconds
  FIELDS(burstBase, confettiMaterials, startDelay)

  size_t destroyedBursts = 0;
};
