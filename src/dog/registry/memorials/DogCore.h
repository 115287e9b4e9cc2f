#pragma once
#include "dog/registry/memorials/CoreQuality.h"
#include "engine/scene/Component.h"
#include "persistence/records/DogRecords.h"

/// What a dead dog leaves: the dog can be remembered by it.
class DogCore : public Component {
 public:
  SaveableDogCore dog;
  FIELDS(dog)

  // Stand-in: it keeps only the name and the genome of the dog that has died.
  void SetDog(const SaveableDog& record) { dog = {.dogName = record.dogName, .dogGene = record.dogGene}; }
  void TransferDogDataFromCore(const DogCore& oldCore) { dog = oldCore.dog; }

  SaveableDogCore Save() const { return dog; }
  void Load(const SaveableDogCore& record) { dog = record; }

  CoreQuality GetCoreQuality() const {
    if (dog.dogAge < DogAge::ADULT) return CoreQuality::LOW;
    return dog.dogDeathReason == DeathReason::HUNGER ? CoreQuality::STANDARD : CoreQuality::HIGH;
  }
  // Stand-in: its ring calls these.
  void Memorialize() {}
  void Crack() {}
};

/// A core that was broken open, to be eaten.
class CrackedDogCore : public Component {
 public:
  CoreQuality quality = CoreQuality::LOW;
  FIELDS(quality)

  // Stand-in: it lengthens no life yet.
  void TransferLifeBonusToConsumingDog(Ref<Object> /*dog*/) {}

  SaveableCrackedCore Save() const { return {quality}; }
  void Load(const SaveableCrackedCore& record) { quality = record.quality; }
};
