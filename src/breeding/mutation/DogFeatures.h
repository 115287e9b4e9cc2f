#pragma once
#include <array>
#include <memory>

#include "dog/genome/MasterDogGene.h"
#include "dog/genome/looks/PartTypes.h"

class Texture;

/// All of a built dog that the mutation screen compares. It stays as it is when the dog's genome changes.
struct DogFeatures {
  static DogFeatures Of(const Object& dog);

  struct Paint {
    Color color, emission{0, 0, 0, 1};
    /// Enough for a player to see.
    bool DiffersFrom(const Paint& other) const;
    /// With its glow, which adds to it as light does: a faint one hardly shows, and a strong one makes white brighter.
    Color Seen() const;
  };

  GeneValue& operator[](GeneticProperty key) { return values[size_t(key)]; }
  const GeneValue& operator[](GeneticProperty key) const { return values[size_t(key)]; }

  std::array<GeneValue, geneticPropertyCount> values;
  int randomSeed = 0;
  Paint body, legs, noseEars;
  std::optional<Paint> pattern;  // none on a plain dog
  std::shared_ptr<Texture> patternTexture;
  Paint patternInk{};  // the pattern's colour is in its texture, not in its material
  int heads = 1, tails = 1, frontLegPairs = 1, backLegPairs = 1;
  int splotches = 0;            // other patterns have none
  bool canPatternFlip = false;  // stripes and plain coats look the same
  bool hasTail = true, hasHorns = false, hasWings = false;
};
