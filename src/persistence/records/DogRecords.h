#pragma once
#include "dog/genome/GeneticVersion.h"
#include "dog/mind/brain/DeathReason.h"
#include "dog/mind/brain/DogAge.h"
#include "dog/mind/brain/Opinion.h"
#include "dog/mind/brain/PersonalityTypes.h"
#include "dog/registry/memorials/CoreQuality.h"
#include "dog/registry/storage/DogLabelType.h"
#include "persistence/records/ValueRecords.h"

/// A genome, either plain or packed. Whoever reads a packed one unpacks it into the plain texts and clears the packed
/// ones.
struct SaveableDogGene {
  std::string dogGene;     // bits, "0" and "1"
  std::string domRecGene;  // traits, "a" and "A"
  std::string dogGeneEncoded;
  std::string domRecGeneEncoded;
  GeneticVersion geneVersion = GeneticVersion::ZERO;
  SerializableDictionary<std::string, int> dynamicLoopPropertiesCounter;  // gene key -> how often it repeats
  FIELDS(dogGene, domRecGene, dogGeneEncoded, domRecGeneEncoded, geneVersion, dynamicLoopPropertiesCounter)
};

struct SaveableDogProfile {
  std::string defaultName;
  FIELDS(defaultName)
};

struct SaveableDogPersonality {
  FoodPersonalityType foodPersonality = FoodPersonalityType::STANDARD;
  SocialPersonalityType socialPersonality = SocialPersonalityType::STANDARD;
  EnergyPersonalityType energyPersonality = EnergyPersonalityType::STANDARD;
  MischiefPersonalityType mischiefPersonality = MischiefPersonalityType::STANDARD;
  NicenessPersonalityType nicenessPersonality = NicenessPersonalityType::STANDARD;
  PettablePersonalityType pettablePersonality = PettablePersonalityType::LIKES_PETTING;
  LoudnessPersonalityType loudnessPersonality = LoudnessPersonalityType::STANDARD;
  FIELDS(foodPersonality, socialPersonality, energyPersonality, mischiefPersonality, nicenessPersonality,
         pettablePersonality, loudnessPersonality)
};

struct SaveableDoggyBrain {
  float anger = 0, hunger = 0, energy = 0, stress = 0, boredom = 0;
  bool isDead = false;
  bool requiresDeath = false;  // it must die as soon as it can
  DeathReason deathReason = DeathReason::NONE;
  bool hasShownNearDeathPopup = false, hasShownHungerPainsPopup = false;
  float barfMeter = 0;
  float currentMaxHungerTime = 0;  // seconds spent starving
  DogAge dogAge = DogAge::NONE;
  float dogAgeProgress = 0;     // seconds within this age
  float lifeExtension = 0;      // seconds gained
  float endOfLifeModifier = 0;  // seconds that this dog was born to live longer than others
  bool hatchedFromEgg = false;
  std::optional<SaveableDogPersonality> personality;
  SerializableDictionary<uint64_t, Opinion> dogOpinions;     // by the other dog's id
  SerializableDictionary<std::string, float> reinforcement;  // learned praise and scolding, by behaviour
  FIELDS(anger, hunger, energy, stress, boredom, isDead, requiresDeath, deathReason, hasShownNearDeathPopup,
         hasShownHungerPainsPopup, barfMeter, currentMaxHungerTime, dogAge, dogAgeProgress, lifeExtension,
         endOfLifeModifier, hatchedFromEgg, personality, dogOpinions, reinforcement)
};

struct SaveableGutFlora {
  std::string path;  // of its species
  SerializableVector3 localScale;
  SerializableVector3 localPosition;
  bool boosted = false;
  FIELDS(path, localScale, localPosition, boosted)
};

struct SaveableDogGut {
  std::vector<SaveableGutFlora> gutFlora;
  FIELDS(gutFlora)
};

struct SaveablePoopController {
  float poopMeter = 0;
  bool needsPoop = false;
  bool isInPoopRoutine = false;  // the countdown runs
  FIELDS(poopMeter, needsPoop, isInPoopRoutine)
};

struct SaveableThumbSet {
  std::optional<SerializableSprite> defaultPortrait;
  FIELDS(defaultPortrait)

  bool IsEmpty() const { return !defaultPortrait || defaultPortrait->IsEmpty(); }
};

/// A dog of the player, in the world, in a cocoon or in storage.
struct SaveableDog {
  SaveableDogGene dogGene;
  uint64_t dogID = 0;
  std::string dogName;
  float bodyPatternAlpha = 0, bodyPatternMetallic = 0, bodyPatternSmoothness = 0;
  SerializableColor bodyPatternEmissionColor;
  std::optional<std::vector<float>> geneValueList;  // never filled
  std::optional<SaveableDoggyBrain> brain;
  std::optional<SaveableThumbSet> thumbSet;
  std::optional<SaveableDogGut> gut;
  std::optional<uint64_t> roomUID;
  bool inWorld = false;
  bool inCocoon = false;
  float cocoonScale = 1;
  bool favorite = false;
  DogLabelType labelType = DogLabelType::NONE;
  std::optional<SaveablePoopController> poop;
  float currentEggTimer = 0;  // seconds
  bool canStillLayEggs = true;
  float currentCapsuleTimer = 0;  // seconds
  std::optional<SaveableDogProfile> dogProfile;
  std::optional<SerializableVector3> bodyFrontPosition;  // when that is inside the room
  bool isGhost = false;
  FIELDS(dogGene, dogID, dogName, bodyPatternAlpha, bodyPatternMetallic, bodyPatternSmoothness,
         bodyPatternEmissionColor, geneValueList, brain, thumbSet, gut, roomUID, inWorld, inCocoon, cocoonScale,
         favorite, labelType, poop, currentEggTimer, canStillLayEggs, currentCapsuleTimer, dogProfile,
         bodyFrontPosition, isGhost)
};

struct SaveableDogEgg {
  SaveableDogGene associatedGene;  // what hatches
  std::optional<SaveableDogProfile> dogProfile;
  std::vector<std::string> floraPool;  // species that the new dog's gut starts with
  bool fertilized = false;
  FIELDS(associatedGene, dogProfile, floraPool, fertilized)
};

/// What a dead dog leaves.
struct SaveableDogCore {
  std::string dogName;
  SaveableDogGene dogGene;
  DogAge dogAge = DogAge::NONE;
  std::optional<SaveableThumbSet> thumbSet;
  std::optional<SaveableDogProfile> dogProfile;
  std::optional<SaveableDogPersonality> dogPersonality;
  DeathReason dogDeathReason = DeathReason::OLD_AGE;
  DogLabelType labelType = DogLabelType::NONE;
  FIELDS(dogName, dogGene, dogAge, thumbSet, dogProfile, dogPersonality, dogDeathReason, labelType)
};

struct SaveableCrackedCore {
  CoreQuality quality = CoreQuality::LOW;
  FIELDS(quality)
};
