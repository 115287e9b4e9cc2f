/*
 * Advances a dog's record through one cocoon and notes what is needed to show the change. Undergo
 * takes the looks and ages first, then lets AdvanceDogGenes work through LivingFlora, which passes
 * its calls on to the game's own flora code.
 */
#include "breeding/mutation/Metamorphosis.h"

#include "dog/genome/AgeUp.h"
#include "engine/scene/World.h"
#include "gut_garden/flora/DogGutsManager.h"
#include "gut_garden/flora/FloraManager.h"
#include "gut_garden/flora/GutFloraMutations.h"

namespace {

/// The species that ship, and the player's field guide.
class LivingFlora : public FloraMutator {
 public:
  std::vector<GutFloraMutationEffectInfo> GetMutationEffects(const std::string& flora) override {
    const GutFloraResource* species = Global<DogGutsManager>()->GetFloraForPath(flora);
    // An unknown species has no effects, rather than failing.
    return species ? species->mutationEffects : std::vector<GutFloraMutationEffectInfo>();
  }

  void ReportEffectUnlock(const std::string& flora, GutFloraMutationEffect effect) override {
    Global<FloraManager>()->ReportEffectUnlock(flora, effect);
  }

  void MutateGeneFromEffect(MasterDogGene& gene, DogAge newAge, float strength, FloraMutationInfo& info) override {
    GutFloraMutations::MutateGeneFromEffect(gene, info.effect, newAge, strength, info);
  }
};

}  // namespace

Metamorphosis Metamorphosis::Undergo(SaveableDog& record, Object& copy) {
  Metamorphosis change;
  change.before = DogFeatures::Of(copy);
  // A record without a brain keeps both ages at ADULT, so it counts as not aged.
  if (record.brain) {
    change.oldAge = record.brain->dogAge;
    // Relies on DogAge listing the stages in order up to ADULT, where ageing stops.
    change.newAge = change.oldAge < DogAge::ADULT ? DogAge(int(change.oldAge) + 1) : change.oldAge;
    record.brain->dogAge = change.newAge;
    record.brain->dogAgeProgress = 0;
  }
  LivingFlora flora;
  change.floraMapping = AdvanceDogGenes(record, *copy.Get<MasterDogGene>(), flora, copy.world.random);
  return change;
}
