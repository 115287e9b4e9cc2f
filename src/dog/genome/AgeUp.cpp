#include "dog/genome/AgeUp.h"

#include <algorithm>

#include "engine/base/Log.h"

// How strongly the flora change a dog: the more carry an effect, the stronger it is.
static constexpr int gutFloraMutationMax = 15;
static constexpr float mutationRateMin = 0.15f, mutationRateMax = 1;

std::vector<FloraMutationInfo> AdvanceDogGenes(SaveableDog& dog, MasterDogGene& gene, FloraMutator& flora,
                                               Random& random) {
  if (!dog.gut || !dog.brain) {
    Log::Error("Attempting to advance dog genes but no saveableDog or gut were found.");
    return {};
  }
  struct Effect {
    FloraMutationInfo info;
    std::vector<std::string> carriers;
    bool isTriggered = false;
  };
  std::vector<Effect> effects;
  for (const SaveableGutFlora& carrier : dog.gut->gutFlora)
    for (const GutFloraMutationEffectInfo& carried : flora.GetMutationEffects(carrier.path)) {
      auto effect = std::ranges::find(effects, carried.effect, [](const Effect& known) { return known.info.effect; });
      if (effect == effects.end()) effect = effects.insert(effect, Effect{.info = {.effect = carried.effect}});
      std::vector<std::string>& species = effect->info.uniqueFlora;
      if (std::ranges::find(species, carrier.path) == species.end()) species.push_back(carrier.path);
      effect->info.totalFloraCount += carrier.boosted ? 2 : 1;
      effect->isTriggered |= carried.RarityCheck(random);
      effect->carriers.push_back(carrier.path);
    }

  std::vector<FloraMutationInfo> mutations;
  for (Effect& effect : effects) {
    if (effect.isTriggered) {
      for (const std::string& path : effect.carriers) flora.ReportEffectUnlock(path, effect.info.effect);
      const float share = float(std::min(effect.info.totalFloraCount, gutFloraMutationMax)) / gutFloraMutationMax;
      flora.MutateGeneFromEffect(gene, dog.brain->dogAge, Mix(mutationRateMin, mutationRateMax, share), effect.info);
    }
    mutations.push_back(std::move(effect.info));
  }
  const SaveableDogGene grown = gene.GetSaveableDogGene();
  gene.MapDogGene(&grown, true, false, random);
  dog.dogGene = gene.GetSaveableDogGene();
  return mutations;
}
