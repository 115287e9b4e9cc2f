#pragma once
#include "engine/scene/Component.h"
#include "persistence/records/DogRecords.h"

struct GutFloraResource;

// Stand-in: a dog's gut. So far it only keeps its record.
class DogGutController : public Component {
 public:
  /// For the player's dogs at home, before a record is loaded. An empty pool asks for the usual species.
  void OnCreate(const std::vector<std::string>& /*customFloraPool*/) {}

  void SpawnNewGutFlora(const GutFloraResource* /*species*/, Ref<Component> /*food*/, bool /*isBoosted*/) {}
  void Purge(float /*purgeModifier*/) {}
  int GetScaphCount() const { return 0; }
  bool HasEatenTooMuchDirt() const { return false; }
  std::vector<const GutFloraResource*> GetAllFloraTypes(bool /*boosted*/) const { return {}; }

  SaveableDogGut Save() const { return gut; }
  void Load(const SaveableDogGut& record) { gut = record; }

 private:
  SaveableDogGut gut;
};
