/*
 * Checks the flora in a dog's gut: its place in the world, its limit of 35, contacts, sickness,
 * saving, and what the player discovers through it. The fixture makes a gut and registers it with
 * the manager, which gives it a place. Add puts species in by name, and Live runs the world in
 * tenths of a second so that contacts, deaths and divisions can happen. The discovery tests spawn
 * flora with a food attached and then ask the flora manager and the goals what has become known.
 */
#include "gut_garden/flora/DogGut.h"

#include "SmallHome.h"
#include "gut_garden/flora/DogGutsManager.h"
#include "gut_garden/flora/FloraManager.h"
#include "gut_garden/flora/GutFloraBase.h"
#include "progression/goals/GoalsController.h"

namespace {

using testing::ElementsAre;

struct Gut : SmallHome {
  Ref<DogGutsManager> guts = Global<DogGutsManager>();
  Ref<FloraManager> discoveries = Global<FloraManager>();
  // Must follow guts, which NewGut uses while the members are set up.
  Ref<DogGut> gut = NewGut();

  Ref<DogGut> NewGut() {
    const Ref<Object> made = world.Make(Template("Dogs/Gut"));
    guts->AddNewGut(*made);
    return made->Get<DogGut>();
  }
  const GutFloraResource* Species(const std::string& name) { return guts->GetFloraForPath("GutFlora/" + name); }
  void Add(const std::string& name, int count = 1, bool isBoosted = false) {
    for (int i = 0; i < count; ++i) gut->SpawnNewGutFlora(Species(name), {.isBoosted = isBoosted});
  }
  int Count() { return int(gut->GetAllGutFlora().size()); }
  void Live(float seconds) {
    for (int i = 0; i < int(seconds * 10); ++i) world.Tick(0.1f);
  }
};

TEST_F(Gut, EveryGutHasAPlaceOfItsOwnAndTheLowestFreeOneIsTaken) {
  std::vector<Ref<DogGut>> more;
  for (int i = 0; i < 21; ++i) more.push_back(NewGut());
  // The fixture's gut has place 0, so the 21 made here take 1 to 21, each 15 units apart.
  EXPECT_EQ(more.back()->object->Position(), (Vector3{15 * 21, 0, -1000}));
  more[0]->object->Remove();
  EXPECT_EQ(NewGut()->object->Position(), (Vector3{15, 0, -1000}));
}

TEST_F(Gut, AFullGutLosesOneForEachNewcomerAndKeepsAllInside) {
  Add("Podge", 50);
  EXPECT_EQ(Count(), 35);
  EXPECT_EQ(gut->object->GetAllBelow<GutFloraBase>().size(), 50) << "the others are still dying";
  // Far outside the gut; it must be brought back within 5 units while the dying ones vanish.
  gut->GetAllGutFlora()[0]->object->SetLocalPosition({40, 0, 0});
  Live(3);
  EXPECT_EQ(gut->object->GetAllBelow<GutFloraBase>().size(), 35);
  for (const Ref<GutFloraBase>& flora : gut->GetAllGutFlora())
    EXPECT_LT(flora->object->LocalPose().position.Length(), 5);
}

TEST_F(Gut, SicknessFollowsItsChances) {
  int left = 0, sick = 0;
  for (int i = 0; i < 40; ++i) {
    gut->ClearGut();
    Add("Podge", 25);
    gut->Purge(1);
    left += Count();
  }
  // 40 rounds of 25 make 1000 flora, of which about 34 in 100 outlast a purge.
  EXPECT_NEAR(left, 340, 50);
  Add("Gritling", 9);
  for (int i = 0; i < 200; ++i) ASSERT_FALSE(gut->HasEatenTooMuchDirt());
  // The tenth Gritling brings the risk: with nine, 200 tries must all pass, and with ten about one
  // try in ten makes the dog ill. At most 25 Podges are left, so all 35 fit and no Gritling is
  // pushed out.
  Add("Gritling");
  for (int i = 0; i < 2000; ++i) sick += gut->HasEatenTooMuchDirt();
  EXPECT_NEAR(sick, 200, 45);
}

TEST_F(Gut, ContactsDoWhatTheirRulesSay) {
  using enum GutFloraEffect;
  struct Case {
    GutFloraEffect effect;
    int owners, targets;
    size_t boosted;
  };
  // Podge begins boosted and acts on a plain Kipper. TURN_INTO_TARGET here costs it the boost and
  // leaves both counts at 1, while KILL_SELF removes it together with its boost.
  for (const Case& each : {Case{TURN_INTO_TARGET, 1, 1, 0}, Case{DUPLICATE_SELF, 2, 1, 1}, Case{BOOST_TARGET, 1, 1, 2},
                           Case{KILL_TARGET, 1, 0, 1}, Case{KILL_SELF, 0, 1, 0}}) {
    SCOPED_TRACE(NameOf(each.effect));
    gut->ClearGut();
    Add("Podge", 1, true);
    Add("Kipper");
    gut->GetAllGutFlora()[0]->ProcessCollisionEffect(*gut->GetAllGutFlora()[1], each.effect);
    EXPECT_EQ(gut->CountOf(Species("Podge")), each.owners);
    EXPECT_EQ(gut->CountOf(Species("Kipper")), each.targets);
    EXPECT_EQ(gut->GetAllFloraTypes(true).size(), each.boosted);
  }
}

TEST_F(Gut, RiceCakeCuresAddledEggsAndSparesTheRest) {
  Add("Addler", 6);
  Add("Podge", 6);
  Add("Launderer", 12);
  Live(400);
  EXPECT_EQ(gut->GetScaphCount(), 0);
  EXPECT_EQ(gut->CountOf(Species("Podge")), 6);
  // Six of the twelve are gone, as many as there were Addlers. The 24 at the start are below the
  // limit, so no loss comes from crowding.
  EXPECT_EQ(gut->CountOf(Species("Launderer")), 6);
}

TEST_F(Gut, NoSpeciesFillsAGutWithinALifeStage) {
  for (const GutFloraResource* species : guts->AllFlora())
    EXPECT_TRUE(!species->mitosis || species->mitosisTimerLow > 600) << species->gutFloraName;
  Add("Lodger", 10);
  Add("Scuttler", 10);
  Live(600);
  EXPECT_LT(gut->CountOf(Species("Scuttler")), 20);
}

TEST_F(Gut, ItsRecordBringsBackAllButUnknownSpecies) {
  Add("Kipper", 1, true);
  Add("Podge", 2);
  Live(1);
  SaveableDogGut record = gut->Save();
  // Only the middle record becomes unknown, so the third comes back as the second.
  record.gutFlora[1].path = "GutFlora/../Items/Food/Apple";
  gut->Load(record);
  const SaveableDogGut again = gut->Save();
  ASSERT_EQ(again.gutFlora.size(), 2);
  EXPECT_THAT(gut->GetAllFloraTypes(true), ElementsAre(Species("Kipper")));
  EXPECT_EQ(again.gutFlora[1].localPosition, record.gutFlora[2].localPosition);
  EXPECT_EQ(again.gutFlora[1].localScale, record.gutFlora[2].localScale);
}

TEST_F(Gut, RaritiesPassAtTheirRates) {
  for (const auto& [rarity, passes] :
       {std::pair{Rarity::COMMON, 5000}, {Rarity::UNCOMMON, 1500}, {Rarity::RARE, 500}, {Rarity::ULTRA_RARE, 200}}) {
    int passed = 0;
    for (int i = 0; i < 10000; ++i) passed += GutFloraMutationEffectInfo{.rarity = rarity}.RarityCheck(world.random);
    // The leeway is about three standard deviations of such a count: for 1500 it is 3 * 38.7 =
    // 116.
    EXPECT_NEAR(passed, passes, 3 * std::sqrt(passes));
  }
}

// --- what the player learns

TEST_F(Gut, FoodsAndEffectsAreDiscoveredOneByOneAndAreNewsUntilSeen) {
  // Held over the loads below, so loading must change the entries in place and not rebuild them.
  const FloraUnlockInfo& podge = discoveries->GetUnlockInfo(*Species("Podge"));
  EXPECT_THAT(podge.foodList, ElementsAre("Items/Food/Cheese", "Items/Food/Donut"));
  gut->SpawnNewGutFlora(podge.species, {.food = inventory->GetItemForPath(apple)});
  // Podge has six things to find, its two foods among them; spawning it at all finds the first.
  EXPECT_FLOAT_EQ(podge.GetUnlockPercentage(), 1 / 6.f) << "apples do not carry it";
  EXPECT_TRUE(discoveries->DoesAnyFloraHaveUnrecognizedInfo());
  discoveries->Recognize(podge.key);
  EXPECT_FALSE(discoveries->DoesAnyFloraHaveUnrecognizedInfo());

  for (int twice = 0; twice < 2; ++twice) {
    gut->SpawnNewGutFlora(podge.species, {.food = inventory->GetItemForPath("Items/Food/Donut")});
    discoveries->ReportEffectUnlock(podge.key, GutFloraMutationEffect::THICK_BODY);
  }
  // Discovery, donut and effect are 3 of 6, hence 0.5 of one species in 23; repeating them adds
  // nothing.
  EXPECT_FLOAT_EQ(discoveries->GetFieldGuideCompletionPercentage(), 0.5f / 23);
  EXPECT_TRUE(podge.IsNew("Items/Food/Donut"));

  std::vector<SaveableFloraUnlock> saved = discoveries->GetSaveableFloraUnlocks();
  // An unknown species in the save must neither count nor stop the rest from loading.
  saved.insert(saved.begin(), {.key = "GutFlora/Extinct", .floraDiscovered = true});
  discoveries->LoadSavedFloraUnlocks(nullptr);
  EXPECT_EQ(discoveries->GetNumberOfDiscoveredFlora(), 0);
  discoveries->LoadSavedFloraUnlocks(&saved);
  EXPECT_FLOAT_EQ(discoveries->GetFieldGuideCompletionPercentage(), 0.5f / 23);
  EXPECT_TRUE(podge.floraDiscoveryRecognized && podge.IsNew(GutFloraMutationEffect::THICK_BODY));
}

TEST_F(Gut, EverySpeciesHasAFoodAndTheGuideCanBeCompleted) {
  Frame();  // the game is loaded, and past its tutorial
  for (const FloraUnlockInfo& info : discoveries->AllUnlockInfos()) {
    EXPECT_THAT(info.foodList, testing::Not(testing::IsEmpty())) << info.key;
    // Checked before each species is completed, so the goal must wait for the very last one.
    EXPECT_EQ(GoalsController::GetCounterForCondition(GoalCondition::FLORA_GUIDE_COMPLETE), 0);
    for (const std::string& food : info.foodList)
      gut->SpawnNewGutFlora(info.species, {.food = inventory->GetItemForPath(food)});
    for (const auto& [effect, rarity] : info.species->mutationEffects)
      discoveries->ReportEffectUnlock(info.key, effect);
  }
  EXPECT_EQ(GoalsController::GetCounterForCondition(GoalCondition::FLORA_DISCOVERED), 23);
  EXPECT_EQ(GoalsController::GetCounterForCondition(GoalCondition::ALL_FLORA_DISCOVERED), 1);
  EXPECT_EQ(GoalsController::GetCounterForCondition(GoalCondition::FLORA_GUIDE_COMPLETE), 1);
}

}  // namespace
