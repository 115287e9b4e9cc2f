// Many lives from pup to adult, with the shipped foods and species and all the chance of four cocoons.
#include "SmallHome.h"
#include "breeding/mutation/Metamorphosis.h"
#include "dog/actions/digestion/Eatable.h"
#include "dog/genome/GeneCodec.h"
#include "dog/genome/MasterDogGene.h"
#include "dog/genome/developer/Pedigree.h"
#include "gut_garden/flora/DogGut.h"
#include "gut_garden/flora/DogGutsManager.h"

namespace {

// Holds one display dog whose genome is mapped anew for each life, so that only food and chance
// decide how the balance of a plus and a minus gene ends up.
struct Diets : SmallHome {
  void SetUp() override {
    dogs->RequestNewDog({.dogGene = Pedigree::BaseDog(),
                         .callback = [this](Ref<Object> body) { gene = body->Get<MasterDogGene>(); },
                         .isDisplayDog = true});
    // The dog arrives through the callback, perhaps in a later frame, so this waits for at most
    // 600.
    for (int frame = 0; frame < 600 && !gene; ++frame) Frame();
  }

  /// The base dog on this food alone, with a modest appetite: one piece as a pup, two in each later stage.
  void Raise(const Eatable& food) {
    const Ref<DogGut> gut = world.Make(Template("Dogs/Gut"))->Get<DogGut>();
    for (int i = 0; i < 10; ++i) gut->SpawnNewGutFlora(Global<DogGutsManager>()->GetFloraForPath("GutFlora/Lodger"));
    SaveableDog record{.dogGene = Pedigree::BaseDog()};
    record.brain = SaveableDoggyBrain{.dogAge = DogAge::PUPPY};
    // Starts again from the base genome, or changes of the life before would add to this one.
    gene->MapDogGene(&record.dogGene, false, false, world.random);
    for (const int pieces : {1, 2, 2, 2}) {
      // Each bite adds one drawn flora: a food of 3 bites gives 3 as a pup and 6 in each later
      // stage.
      for (int bite = 0; bite < pieces * food.bitesTotal; ++bite) {
        const Eatable::Flora flora = food.DrawFlora();
        gut->SpawnNewGutFlora(flora.species, {.isBoosted = flora.isBoosted});
      }
      // The gut must be in the record before the change of stage, which gets the record and not
      // the gut itself.
      record.gut = gut->Save();
      Metamorphosis::Undergo(record, *gene->object);
    }
    gut->object->RemoveNow();
  }

  /// From -1 to 1.
  float Balance(GeneticProperty plus) {
    // Relies on the minus gene coming straight after its plus gene in the enum.
    const auto Share = [&](int half) {
      return GetFloatFromGeneSequence(gene->GetGeneString(GeneticProperty(int(plus) + half)), 0, 1);
    };
    return Share(0) - Share(1);
  }

  Ref<MasterDogGene> gene;
};

TEST_F(Diets, MostLivesShowWhatTheirFoodPromises) {
  using enum GeneticProperty;
  constexpr int lives = 200;
  const struct {
    const char* food;
    GeneticProperty property;
    float change;  // at least
  } promises[] = {{"Items/Food/Sausage", BodyScaleXPlus, 0.25f},
                  {"Items/Food/Sausage", LegColorBPlus, 0.1f},
                  {"Items/Food/Leek", BodyScaleZPlus, 0.2f},
                  {"Items/Food/Leek", BodyColorRPlus, -0.15f}};
  for (const auto& [food, property, change] : promises) {
    const Ref<Eatable> meal = Spawn(food, {})->Get<Eatable>();
    int kept = 0;
    for (int life = 0; life < lives; ++life) {
      Raise(*meal);
      // Dividing by the change serves both directions: for -0.15, a balance of -0.2 gives 1.33 and
      // counts, while 0.2 gives -1.33 and does not.
      kept += Balance(property) / change >= 1;
    }
    // In whole numbers, 200 * 5 / 6 is 166 lives.
    EXPECT_GE(kept, lives * 5 / 6) << food << " and " << NameOf(property);
  }
}

}  // namespace
