#pragma once
#include "engine/scene/Template.h"
#include "persistence/records/DogRecords.h"

class DogGut;
struct GutFloraResource;

/// The dog's end of its gut. Only the player's dogs at home have one; all others answer as if theirs were empty, and
/// keep its record as they got it.
class DogGutController : public Component {
 public:
  /// Makes the gut, with flora drawn from a pool of species' paths. An empty pool asks for the usual species.
  void OnCreate(const std::vector<std::string>& customFloraPool);
  Ref<DogGut> GetDogGut() const { return gutRef; }

  /// What a bite of that food brings.
  void SpawnNewGutFlora(const GutFloraResource* species, Ref<Component> food, bool isBoosted);
  void Purge(float purgeModifier);
  int GetScaphCount() const;
  bool HasEatenTooMuchDirt() const;
  std::vector<const GutFloraResource*> GetAllFloraTypes(bool boosted) const;

  SaveableDogGut Save() const;
  void Load(const SaveableDogGut& record);

  void Removed() override;

 private:
  Template gutBlueprint;
  int startingGutFlora = 10;
  const GutFloraResource* startingGutFloraType = nullptr;
  FIELDS(gutBlueprint, startingGutFlora, startingGutFloraType)

  Ref<DogGut> gutRef;
  SaveableDogGut recordWithoutGut;
};
