#pragma once
#include "engine/scene/Template.h"
#include "persistence/records/DogRecords.h"

/// A core that was broken open. The dog that takes its last bite lives longer.
class CrackedDogCore : public Component {
 public:
  CoreQuality quality = CoreQuality::LOW;

  void TransferLifeBonusToConsumingDog(Ref<Object> dog);

  SaveableCrackedCore Save() const { return {quality}; }
  void Load(const SaveableCrackedCore& record) { quality = record.quality; }

 private:
  Template lifeExtensionParticles, worldMessageBlueprint;
  Vector3 messageOffset{0, 1.5f, 0};
  Color messageColor;
  std::string dogCoreConsumeSound = "dogCore_consume";
  FIELDS(quality, lifeExtensionParticles, worldMessageBlueprint, messageOffset, messageColor, dogCoreConsumeSound)
};
