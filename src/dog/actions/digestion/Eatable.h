#pragma once
#include "engine/scene/Object.h"
#include "engine/scene/Template.h"
#include "gut_garden/flora/GutFloraResource.h"
#include "persistence/records/WorldRecords.h"

/// Something that dogs eat bite by bite.
class Eatable : public Component {
 public:
  int bitesTotal = 5;
  float hungerGivenPerBite = 0.25f;
  Template particleObj, lastBiteParticleObj;
  std::vector<Color> associatedColors;
  std::vector<const GutFloraResource*> gutFloraTypes, boostedGutFloraTypes;
  FIELDS(bitesTotal, hungerGivenPerBite, particleObj, lastBiteParticleObj, associatedColors, gutFloraTypes,
         boostedGutFloraTypes)

  int BitesLeft() const { return bitesLeft; }

  /// Finishes the set-up of one that was added to an object in the world.
  void ManualAwaken() {
    if (particleObj) bitesLeft = bitesTotal;
  }

  void Created() override { bitesLeft = bitesTotal; }
  SaveableEatable Save() const { return {bitesLeft}; }
  void Load(const SaveableEatable& record) { bitesLeft = record.bitesLeft; }

 private:
  int bitesLeft = 0;
};
