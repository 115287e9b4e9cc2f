#pragma once
#include "engine/drawing/effects/Particles.h"

/// The puff in which a living dog is replaced by a new one, made from its record. It follows the old dog, and goes on
/// puffing until the new one is there. Whoever places it tells it at once which dog is meant.
class ObjectSpawnParticles : public Component {
 public:
  void SetExistingDog(Ref<Object> newDog) { existingDog = newDog; }
  /// Whether the old dog's genome goes into the record. If not, the record has a newer one.
  void SetSaveGene(bool newVal) { saveGene = newVal; }

  void Created() override;
  void EachFrame() override;

 private:
  void SpawnDog();
  void DogCreationCallback(Ref<Object> newDog);

  float spawnTimer = 0.25f;  // seconds until the old dog goes
  std::string dogSpawnSound = "dog_spawn";
  FIELDS(spawnTimer, dogSpawnSound)

  Ref<Particles> particleSystemRef;
  Ref<Object> existingDog;
  bool saveGene = true;
};
