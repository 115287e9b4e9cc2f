#pragma once
#include <array>
#include <bitset>

#include "dog/genome/GenomeLayout.h"
#include "engine/base/Random.h"
#include "engine/scene/Component.h"
#include "persistence/records/DogRecords.h"

/// A property as it was last read from the genome. A grown gene widens its range.
struct GeneValue {
  float val = 0, minVal = 0, maxVal = 0;
  float defaultMaxVal = 0;  // the upper end before it was widened
};

/// The genome of one dog, cut into its properties and traits. Everybody who wants to know something about a dog's genes
/// asks here.
class MasterDogGene : public Component {
 public:
  explicit MasterDogGene(const GenomeLayout& layout = GenomeLayout::OfDogs());

  /// Takes the genome of a stored dog, or makes a new one where the record has none. What cannot be read is logged and
  /// counts as missing.
  void MapDogGene(const SaveableDogGene* record, bool mutateGene, bool randomizeGene, Random& random);

  /// New texts: all zeros and each trait's default, or random ones.
  std::string GenerateNewGene(bool randomize, Random& random) const;
  std::string GenerateNewDomRecGene(bool randomize, Random& random) const;

  /// The genome and the traits as they are now.
  std::string GetFullGene() const;
  const std::string& GetDomRecGene() const { return domRecGene; }
  SaveableDogGene GetSaveableDogGene() const;

  /// The bits of a property. Of a looped one, each call gives the next chunk; `raw` gives all of them.
  std::string_view GetGeneString(GeneticProperty key, bool raw = false);

  /// Replaces the bits of a property. Only a growing one may change its length.
  void UpdateGeneString(GeneticProperty key, std::string_view newGene);

  const Gene* GetGene(GeneticProperty key) const { return properties[int(key)].gene; }
  bool IsGeneticPropertyLooped(GeneticProperty key) const;

  /// What GeneReader read last; null for a property that was never read.
  const GeneValue* GetGeneValues(GeneticProperty key) const;
  void SetGeneValues(GeneticProperty key, GeneValue value);

  bool GetDomRecPropertyStatus(GeneticDomRecProperty property) const { return traits[int(property)]; }

  /// The seed of all random details of this dog's looks, 0 to 1023.
  int GetRandomSeed() const;

  /// One dog in 30,000 has the head of an old breed.
  bool ShouldDogUseOldHead() const;

  /// Reports the goals that this built dog is the first to reach.
  void CheckGeneticGoals() const;

  std::string debugGene, debugDomRecGene;  // of new dogs, when a developer sets them
  FIELDS(debugGene, debugDomRecGene)

 private:
  struct Property {
    const Gene* gene = nullptr;
    std::string bits;
    size_t next = 0;  // where the next chunk of a looped gene begins
    std::optional<GeneValue> value;
  };

  void MapGene(std::string_view genome);
  void MapDomRecGene(std::string traits);

  const GenomeLayout& layout;
  std::string geneticRandomSeed, domRecGene;
  std::array<Property, geneticPropertyCount> properties;
  std::bitset<geneticDomRecPropertyCount> traits;
};
