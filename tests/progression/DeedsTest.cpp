// Deeds that no script gets to in a short time raise their goal conditions. Goals.md tells where the others are tried.
#include "breeding/cocoon/Cocoon.h"
#include "breeding/cocoon/CocoonController.h"
#include "breeding/eggs/Incubator.h"
#include "dog/genome/MasterDogGene.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "dog/mind/decision/DogAI.h"
#include "dog/registry/labels/DogIndicatorController.h"
#include "dog/registry/labels/DogNameInput.h"
#include "home/rooms/RoomBase.h"
#include "player/inventory/RoomCustomizationObject.h"
#include "player/placement/ObjectPlacementManager.h"
#include "player/ring/IndicatorAction.h"
#include "presentation/gui/StockWidgets.h"
#include "progression/Progression.h"
#include "progression/goals/GoalsController.h"

// Each test begins in a freshly started home, builds the dog or room that a goal condition asks
// for and reads the counter of that condition. The helpers pass through the real incubator and
// cocoon, so the conditions are raised by the game's own code and not by the test.
struct Deeds : Progression {
  using enum GoalCondition;
  using Trait = GeneticDomRecProperty;
  void SetUp() override { Start(); }

  static int Count(GoalCondition condition) { return GoalsController::GetCounterForCondition(condition); }
  // Waits until the counter is above zero, for at most the 15 simulated seconds of Until. A
  // condition that was raised earlier gives true at once, so this proves something new only if the
  // counter stood at zero before.
  bool Raises(GoalCondition condition) {
    return Until([&] { return Count(condition) > 0; });
  }
  static RoomBase& Room() { return *Global<DogHome>()->GetTargetRoom()->Get<RoomBase>(); }
  static const RoomCustomizationObject* Entry(const std::string& path) {
    return Resources::Load<RoomCustomizationObject>("RoomCustomization/" + path);
  }

  /// The base dog, with these properties at their most and these traits showing.
  SaveableDogGene Genome(const std::vector<GeneticProperty>& highest, const std::vector<Trait>& recessive = {}) {
    MasterDogGene gene;
    gene.MapDogGene(nullptr, false, false, world.random);
    // The new string keeps the length of the old one, so the property still has as many letters as
    // the layout expects.
    for (const GeneticProperty property : highest)
      gene.UpdateGeneString(property, std::string(gene.GetGeneString(property).size(), '1'));
    // Traits are written into the record after it is made, since they are pairs of letters in one
    // string: the trait at index 3 owns letters 6 and 7. A trait finds its gene by either side,
    // and the gene then becomes aa. That is why naming NO_WINGS in the pups below gives a dog that
    // raises WINGS.
    SaveableDogGene record = gene.GetSaveableDogGene();
    const auto& traits = GenomeLayout::OfDogs().domRecGenes;
    for (size_t i = 0; i < traits.size(); ++i)
      for (const Trait trait : recessive)
        if (traits[i].aa == trait || traits[i].AA == trait) record.domRecGene.replace(2 * i, 2, "aa");
    return record;
  }

  Ref<Object> Hatch(const SaveableDogGene& gene) {
    // A second call in the same test uses the incubator that already stands in the room.
    if (!world.FindComponent<Incubator>())
      ObjectPlacementManager::PlaceObjectManually(Room(), *Entry("Misc/Incubator"), {10, 10}, 0, true);
    world.FindComponent<Incubator>()->PlaceEggInIncubator({.associatedGene = gene, .fertilized = true}, false);
    // Steps of 1/20 s make up 31 simulated seconds with a third of the frames that 1/60 s would
    // take. The egg has to be done before the click that follows.
    for (int frame = 0; frame < 31 * 20; ++frame) world.Tick(1 / 20.f);
    world.FindComponent<Incubator>()->OnClick();
    EXPECT_TRUE(Until([&] { return bool(world.FindComponent<DogNameInput>()); }));
    // The name input must be gone at once. Otherwise the next Hatch would find this one and return
    // before its own pup is there.
    world.FindComponent<DogNameInput>()->object->RemoveNow();
    // The newest dog is the last in the list.
    return Global<DogRegistration>()->GetAllDogs().back();
  }

  /// Through its last cocoon.
  void GrowUp(Ref<Object> dog) {
    dog->Get<DoggyBrain>()->LoadDogAgeFromSavedDog(DogAge::YOUNG_ADULT, 600);
    // ASSERT_TRUE leaves the function with a plain return on failure, so this helper can return
    // nothing. The age set above has to come first, because the dog must be old enough to enter.
    ASSERT_TRUE(dog->Get<CocoonController>()->EnterCocoon());
    for (int frame = 0; frame < 35 * 20; ++frame) world.Tick(1 / 20.f);
    // Hatching is only started here. Callers wait with Raises for the condition that follows from
    // it.
    world.FindComponent<Cocoon>()->StartHatchRoutine();
  }

  Ref<Object> Adult() {
    Global<DogHome>()->TrySpawnDog();
    // The dog comes some time after it is asked for, and the last entry of the list is the new one
    // only when no request is open.
    EXPECT_TRUE(Until([] { return !Global<DogRegistration>()->HasOutstandingDogRequests(); }));
    return Global<DogRegistration>()->GetAllDogs().back();
  }
};

/// The dogs that goals give may die before they have pups.
TEST_F(Deeds, SomePlainEggsHideTheLettersForMissingLegs) {
  const auto& traits = GenomeLayout::OfDogs().domRecGenes;
  // The position of the gene among the traits also gives the position of its two letters in the
  // genome string, at twice the index.
  const size_t leg =
      std::ranges::find(traits, Trait::MISSING_FRONT_LEFT_LEG, &DominantRecessiveGene::aa) - traits.begin();
  std::map<std::string, int> eggs;
  for (int i = 0; i < 20; ++i) {
    const auto placed =
        ObjectPlacementManager::PlaceObjectManually(Room(), *Entry("Misc/Incubator"), {10, 10}, 0, true);
    // The new incubator gets a frame to begin before it is clicked. The frame after its removal
    // lets it go, so that the next round finds its own and not this one.
    world.Tick(1 / 60.f);
    const Ref<Incubator> incubator = world.FindComponent<Incubator>();
    incubator->OnClick();
    world.Find("IncubatorWindow")->FindBelow("Incubate")->Get<CoreButtonStockGUI>()->PointerClicked({});
    // The egg is read from what the incubator would save, which holds the genome of the egg
    // inside.
    SaveablePlacedObject record;
    incubator->Save(record);
    ++eggs[record.eggA->associatedGene.domRecGene.substr(2 * leg, 2)];
    ObjectPlacementManager::RemoveObjectManually(placed, Room());
    world.Tick(1 / 60.f);
  }
  EXPECT_GT(eggs["Aa"], 0);
  EXPECT_GT(eggs["AA"], 10);
  // The two kinds make up all 20 eggs, so none has aa, which would show the missing leg. A kind
  // that never came up counts as 0.
  EXPECT_EQ(eggs["Aa"] + eggs["AA"], 20);
}

TEST_F(Deeds, OddPupsHatch) {
  using enum GeneticProperty;
  using enum Trait;
  // Each row gives the properties at their most, the traits to write and the conditions that
  // hatching must raise. Rows must not share a condition, because each is expected to stand at 0
  // before its pup hatches and at 1 after.
  const struct {
    std::vector<GeneticProperty> highest;
    std::vector<Trait> recessive;
    std::vector<GoalCondition> raised;
  } pups[] = {
      {{}, {MISSING_FRONT_LEFT_LEG, THIN_TAIL}, {HATCH_DOG_MISSING_FRONT_LEFT_LEG, TAIL}},
      {{}, {NO_WINGS, WING_ISSUES, MISSING_LEFT_WING}, {ONE_WING}},
      {{HeadNumber, TailNum}, {NO_WINGS}, {WINGS, MULTIPLE_HEADS, MULTIPLE_TAILS}},
      {{BodyScaleGlobalPlus, BodyScaleXPlus, LegPairsBack}, {}, {LARGE_DOG, LONG_BODY, MORE_THAN_4_LEGS}},
      {{BodyScaleGlobalMinus, BodyScaleXMinus, HeadSizePlus}, {}, {SMALL_DOG, SHORT_BODY, BIG_HEAD}},
      {{BodyScaleZMinus, BodyScaleYPlus, HeadSizeMinus}, {}, {FLAT_DOG, WIDE_DOG, SMALL_HEAD}},
      {{BodyScaleZPlus}, {}, {TALL_DOG}},
  };
  for (const auto& pup : pups) {
    for (const GoalCondition condition : pup.raised) EXPECT_EQ(Count(condition), 0) << NameOf(condition);
    const Ref<Object> dog = Hatch(Genome(pup.highest, pup.recessive));
    for (const GoalCondition condition : pup.raised) EXPECT_EQ(Count(condition), 1) << NameOf(condition);
    Global<DogRegistration>()->StoreDog(Global<DogRegistration>()->GetIDFromDog(dog));
  }
}

TEST_F(Deeds, APupWithoutLegsGrowsUp) {
  using enum Trait;
  const Ref<Object> dog = Hatch(
      Genome({}, {MISSING_FRONT_LEFT_LEG, MISSING_FRONT_RIGHT_LEG, MISSING_BACK_LEFT_LEG, MISSING_BACK_RIGHT_LEG}));
  EXPECT_EQ(Count(HATCH_DOG_NO_LEGS), 1);
  GrowUp(dog);
  EXPECT_TRUE(Raises(DOG_RAISED_FROM_PUP_TO_ADULT_NO_LEGS));
}

TEST_F(Deeds, LegsAreLongOnlyOnAGrownDog) {
  using enum GeneticProperty;
  // The legs are at their longest in the genes from the start, but the condition is awaited only
  // after the cocoon.
  GrowUp(Hatch(Genome({LegScaleYFrontTopPlus, LegScaleYFrontBotPlus, LegScaleYBackTopPlus, LegScaleYBackBotPlus})));
  EXPECT_TRUE(Raises(LONG_LEGS));
}

TEST_F(Deeds, ADogEatsWhatItShouldNotIsScoldedAndStarves) {
  const Ref<Object> dog = Adult();
  const Ref<DoggyBrain> brain = dog->Get<DoggyBrain>();
  // A default personality keeps the dog's own one from deciding whether it eats.
  brain->personality = {};
  for (const auto& [path, condition] :
       {std::pair("Items/Special/DirtClump", EAT_DIRT), std::pair("Items/Special/Poop", EAT_POOP)}) {
    // Set anew for each meal, since the meal before may have changed it.
    brain->SetNeed(Need::Hunger, 0.3f);
    const Ref<Object> meal = Global<DogHome>()->TrySpawnItem(Item(path), {2, -9, 5}, {}, true);
    // An order may come to nothing, so it is given up to four times, each with up to 15 s to take
    // effect. The loop reads the counter itself and stops at the first success, which must have
    // counted exactly once.
    for (int order = 0; order < 4 && Count(condition) == 0; ++order) {
      dog->Get<DogAI>()->TryRunIndicatorBehavior(IndicatorAction::DOG_EAT, meal, {});
      Raises(condition);
    }
    EXPECT_EQ(Count(condition), 1) << path;
  }

  dog->Get<DogIndicatorController>()->OnPropertyReinforced("Eating", 0.1f, 0);
  EXPECT_TRUE(Raises(MAX_NEGATIVE_REINFORCEMENT));
  // This comes last because it ends the dog. One death raises two conditions, and the wait for the
  // first also gives the second its time.
  brain->Die(DeathReason::HUNGER);
  EXPECT_TRUE(Raises(STARVATION_DEATH));
  EXPECT_EQ(Count(WITNESS_DEATH), 1);
}

TEST_F(Deeds, ARoomGoesToSpace) {
  Room().ApplyCarpet(Entry("Carpet/MoonDust"));
  // The carpet alone is not enough: the condition needs the wallpaper too, and it counts at once
  // without a frame in between.
  EXPECT_EQ(Count(SPACE_ROOM), 0);
  Room().ApplyWallpaper(Entry("Wallpaper/SkyStars"));
  EXPECT_EQ(Count(SPACE_ROOM), 1);
}
