#include "dog/mind/brain/DogPersonality.h"

#include "engine/base/Random.h"

namespace {
template <class Axis>
struct Extreme {
  Axis value;
  float chance;
};

/// One draw decides between both extremes and the standard.
template <class Axis>
Axis RollAxis(Random& random, Extreme<Axis> low, Extreme<Axis> high) {
  const float draw = random.Fraction();
  return draw <= low.chance ? low.value : draw >= 1 - high.chance ? high.value : Axis::STANDARD;
}
}  // namespace

DogPersonality DogPersonality::GenerateNewPersonality(Random& random) {
  static constexpr int maxTraitCount = 6;
  static constexpr float traitChance = 0.1f, meanChance = 0.05f, dislikesPettingChance = 0.05f;
  using Food = FoodPersonalityType;
  using Social = SocialPersonalityType;
  using Energy = EnergyPersonalityType;
  using Mischief = MischiefPersonalityType;
  using Niceness = NicenessPersonalityType;
  using Loudness = LoudnessPersonalityType;

  DogPersonality dog;
  dog.foodPersonality = RollAxis<Food>(random, {Food::FOOD_OBSESSED, traitChance}, {Food::FOOD_AVERSE, traitChance});
  dog.socialPersonality = RollAxis<Social>(random, {Social::SOCIAL, traitChance}, {Social::ALOOF, traitChance});
  dog.energyPersonality = RollAxis<Energy>(random, {Energy::GOOF, traitChance}, {Energy::LAYABOUT, traitChance});
  dog.mischiefPersonality =
      RollAxis<Mischief>(random, {Mischief::POLITE, traitChance}, {Mischief::MISCHEVIOUS, traitChance});
  dog.nicenessPersonality = RollAxis<Niceness>(random, {Niceness::NICE, traitChance}, {Niceness::MEAN, meanChance});
  if (random.Fraction() <= dislikesPettingChance) dog.pettablePersonality = PettablePersonalityType::DISLIKES_PETTING;
  if (dog.GetTraitCount() < maxTraitCount)
    dog.loudnessPersonality = RollAxis<Loudness>(random, {Loudness::LOUD, traitChance}, {Loudness::QUIET, traitChance});
  return dog;
}

int DogPersonality::GetTraitCount() const {
  return !Is(FoodPersonalityType::STANDARD) + !Is(SocialPersonalityType::STANDARD) +
         !Is(EnergyPersonalityType::STANDARD) + !Is(MischiefPersonalityType::STANDARD) +
         !Is(NicenessPersonalityType::STANDARD) + !Is(PettablePersonalityType::LIKES_PETTING) +
         !Is(LoudnessPersonalityType::STANDARD);
}

bool PersonalityScoreModifier::DoesPersonalityGetModifier(const DogPersonality& personality) const {
  switch (personalityType) {
    case PersonalityType::SOCIAL: return personality.Is(socialType);
    case PersonalityType::ENERGY: return personality.Is(energyType);
    case PersonalityType::FOOD: return personality.Is(foodType);
    case PersonalityType::MISCHIEF: return personality.Is(mischiefType);
    case PersonalityType::NICENESS: return personality.Is(nicenessType);
    case PersonalityType::PETTABLE: return personality.Is(pettableType);
    case PersonalityType::LOUDNESS: return personality.Is(loudnessType);
  }
  Log::Error("Unhandled personalityType: " + NameOf(personalityType));
  return false;
}
