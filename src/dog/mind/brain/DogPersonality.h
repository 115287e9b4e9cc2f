#pragma once
#include "persistence/records/DogRecords.h"

class Random;

/// Names one of the seven axes.
enum class PersonalityType { SOCIAL, ENERGY, FOOD, MISCHIEF, NICENESS, PETTABLE, LOUDNESS };

/// A dog's character on seven axes. It is rolled once and never changes by itself; parents do not pass it on.
struct DogPersonality : SaveableDogPersonality {
  /// Without any trait.
  DogPersonality() = default;
  DogPersonality(const SaveableDogPersonality& record) : SaveableDogPersonality(record) {}
  static DogPersonality GenerateNewPersonality(Random& random);

  /// How many axes are not at their standard value.
  int GetTraitCount() const;

  bool Is(FoodPersonalityType value) const { return foodPersonality == value; }
  bool Is(SocialPersonalityType value) const { return socialPersonality == value; }
  bool Is(EnergyPersonalityType value) const { return energyPersonality == value; }
  bool Is(MischiefPersonalityType value) const { return mischiefPersonality == value; }
  bool Is(NicenessPersonalityType value) const { return nicenessPersonality == value; }
  bool Is(PettablePersonalityType value) const { return pettablePersonality == value; }
  bool Is(LoudnessPersonalityType value) const { return loudnessPersonality == value; }
};

/// Makes a behaviour more or less attractive to dogs with a trait. Only the value of the named axis counts.
struct PersonalityScoreModifier {
  FoodPersonalityType foodType = FoodPersonalityType::STANDARD;
  EnergyPersonalityType energyType = EnergyPersonalityType::STANDARD;
  SocialPersonalityType socialType = SocialPersonalityType::STANDARD;
  MischiefPersonalityType mischiefType = MischiefPersonalityType::STANDARD;
  NicenessPersonalityType nicenessType = NicenessPersonalityType::STANDARD;
  PettablePersonalityType pettableType = PettablePersonalityType::LIKES_PETTING;
  LoudnessPersonalityType loudnessType = LoudnessPersonalityType::STANDARD;
  float scoreMultiplier = 1;
  PersonalityType personalityType = PersonalityType::SOCIAL;
  FIELDS(foodType, energyType, socialType, mischiefType, nicenessType, pettableType, loudnessType, scoreMultiplier,
         personalityType)

  bool DoesPersonalityGetModifier(const DogPersonality& personality) const;
};
