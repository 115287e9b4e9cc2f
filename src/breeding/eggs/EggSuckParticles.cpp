#include "engine/drawing/effects/Particles.h"
#include "engine/scene/Scene.h"

/// Plays the burst on its object backwards, so that it flows inwards. Half way through, a copy of it begins.
class EggSuckParticles : public Component {
 public:
  void Created() override {
    particles = object->Get<Particles>();
    particles->seed = 1;
    currentSimTime = particles->duration;
  }

  void AfterFrame() override {
    if (currentSimTime <= 0) return object->Remove();
    particles->Simulate(currentSimTime);
    currentSimTime -= FrameSeconds();
    if (currentSimTime <= particles->duration / 2 && !std::exchange(hasSpawnedNewInstance, true)) object->Clone();
  }

 private:
  Ref<Particles> particles;
  float currentSimTime = 0;
  bool hasSpawnedNewInstance = false;
};

COMPONENT(EggSuckParticles)
