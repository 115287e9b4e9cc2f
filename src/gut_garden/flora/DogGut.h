#pragma once
#include "engine/scene/Signal.h"
#include "engine/scene/Template.h"

class DoggyBrain;
class GutFloraBase;
struct GutFloraResource;
struct InventoryItem;
struct SaveableDogGut;

/// How a flora comes into a gut. What is not given is as for any newcomer.
struct FloraArrival {
  std::optional<Vector3> customPos = {};  // from the middle of the gut
  std::optional<Vector3> customScale = {};
  const InventoryItem* food = nullptr;  // whose bite brought it
  bool isBitten = false;                // also for food that the catalogue does not know
  bool isBoosted = false;
};

/// A small flat world, far from the home, in which the flora of one dog drift about. They are its children.
class DogGut : public Component {
 public:
  Signal<> floraUpdated;  // in any way
  Signal<> floraSpawned, floraDestroyed;

  void AssignDog(Object& owner);

  /// A full gut loses any one of its flora for it, perhaps the new one.
  void SpawnNewGutFlora(const GutFloraResource* floraType, const FloraArrival& arrival = {});
  /// From now on it no longer counts; it goes a moment later.
  void DestroyExistingGutFlora(GutFloraBase& flora);
  void ClearGut();
  /// The dog is sick: at a modifier of 1, two flora in three leave at once.
  void Purge(float purgeModifier);

  /// In the order in which they came.
  const std::vector<Ref<GutFloraBase>>& GetAllGutFlora() const { return existingGutFlora; }
  /// The species of the boosted flora, or of the plain ones; each once.
  std::vector<const GutFloraResource*> GetAllFloraTypes(bool boosted) const;
  int CountOf(const GutFloraResource* species) const;
  /// How many there are of those that spoil eggs.
  int GetScaphCount() const { return CountOf(scaphFloraRef); }
  /// With much dirt inside, each time it is asked there is a chance that it says so.
  bool HasEatenTooMuchDirt() const;
  float GetRadius() const { return gutRadius; }

  SaveableDogGut Save() const;
  /// Species that no longer exist are left out.
  void Load(const SaveableDogGut& record);

  void EachFrame() override;

 private:
  void ReportArrival(const GutFloraResource& species, const FloraArrival& arrival) const;
  void CheckEscapedFlora();
  void CheckFloraProduction();

  Template floraBlueprint;
  Ref<Object> gutFloraSpawnerTransform;
  const GutFloraResource *dirtFloraRef = nullptr, *scaphFloraRef = nullptr;
  const GutFloraResource* bacillusVitusFloraRef = nullptr;  // what an ancient dog grows by itself
  float purgeChance = 0.66f, floraSizeJiggle = 0.1f;
  int maximumGutFloraCount = 35, maxDirtBeforeBarfing = 10;
  float barfChance = 0.1f, bacillusVitusProductionTime = 120, gutRadius = 5;
  FIELDS(floraBlueprint, gutFloraSpawnerTransform, dirtFloraRef, scaphFloraRef, bacillusVitusFloraRef, purgeChance,
         floraSizeJiggle, maximumGutFloraCount, maxDirtBeforeBarfing, barfChance, bacillusVitusProductionTime,
         gutRadius)

  std::vector<Ref<GutFloraBase>> existingGutFlora;
  Ref<Object> dog;
  Ref<DoggyBrain> brainRef;
  float currentBacillusVitusProductionTimer = 0;
};
