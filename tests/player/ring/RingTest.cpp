/*
 * Checks which actions a ring offers for a thing, what two of those actions do to the world, and
 * how a list of actions is laid out on pages. The offer depends on the thing and on the state of
 * the selected dog, so the first test changes that dog step by step and compares the offered
 * names, joined to one string, in their exact order. The paging tests need no home and work on
 * plain lists.
 */
#include "dog/genome/looks/DogLooks.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "player/PlayedHome.h"
#include "player/inventory/InventoryManager.h"
#include "player/ring/RingActions.h"
#include "player/ring/RingPage.h"

namespace {
std::string Names(const std::vector<IndicatorAction>& actions) {
  std::string names;
  for (const IndicatorAction action : actions) names += (names.empty() ? "" : " ") + NameOf(action);
  return names;
}

struct Ring : PlayedHome {
  // The actions are built anew at each call, so a change to the dog or the thing shows in the next
  // offer.
  std::string OfferedOn(const char* name) { return Names(RingActions(world.Find(name)).Offered()); }
};
}  // namespace

TEST_F(Ring, OffersWhatTheThingAndTheSelectedDogAllow) {
  dogs->SelectDog(pickle);
  // In its cocoon the dog adds no DOG_ action, neither for the apple nor for itself.
  dogs->GetSelectedDog()->inCocoon = true;
  EXPECT_EQ(OfferedOn("Apple"), "DESTROY");
  EXPECT_EQ(OfferedOn("Pickle"), "PRAISE SCOLD STORE");

  dogs->GetSelectedDog()->inCocoon = false;
  // Without wings DOG_SELF_FLY stays out of the list, which the exact comparisons below rely on.
  pickle->Get<DogLooks>()->chosenWingType = WingType::NO_WINGS;
  const std::string tricks = "DOG_SELF_SIT DOG_SELF_SPEAK DOG_SELF_ROLLOVER DOG_SELF_SLEEP";
  const std::pair<const char*, std::string> ordinary[] = {
      {"Pickle", "PRAISE SCOLD STORE " + tricks},
      {"Mop", "PRAISE SCOLD STORE DOG_GRAB DOG_THROW"},
      {"Apple", "DESTROY DOG_EAT DOG_GRAB DOG_THROW"},
      {"Poop", "CLEAN_UP DOG_EAT_POOP DOG_GRAB DOG_THROW"},
      {"DogCore", "DESTROY PUT_AWAY MEMORIALIZE CRACK_CORE DOG_GRAB DOG_THROW"},
      {"Television", "TV_TURN_ON"},
      {"PawBopper", "DOG_GRAB DOG_BITE"}};
  for (const auto& [name, offered] : ordinary) EXPECT_EQ(OfferedOn(name), offered) << name;
  RingActions(world.Find("Television")).Run(IndicatorAction::TV_TURN_ON);
  EXPECT_EQ(OfferedOn("Television"), "TV_TURN_OFF DOG_TV_WATCH");

  pickle->Get<DogLooks>()->chosenWingType = WingType::BAT;
  pickle->Get<DoggyBrain>()->DebugSetDogAgeAndProgress(DogAge::ANCIENT, 0);
  EXPECT_EQ(OfferedOn("Pickle"), "PRAISE SCOLD STORE DOG_SELF_FLY " + tricks + " DOG_SELF_PLAY_DEAD");

  // For a ghost, BANISH_GHOST takes the place of STORE, and levitating comes first among its
  // tricks.
  pickle->Get<DoggyBrain>()->SetIsGhost();
  EXPECT_THAT(OfferedOn("Pickle"), testing::StartsWith("PRAISE SCOLD BANISH_GHOST DOG_SELF_LEVITATE"));
  EXPECT_EQ(OfferedOn("Apple"), "DESTROY DOG_GHOST_EAT DOG_OBJECT_LEVITATE DOG_GRAB DOG_THROW");
}

TEST_F(Ring, StoringGivesBackAndDestroyingDoesNot) {
  const InventoryItem* duck = world.Find("Duck")->Get<ObjectID>()->item;
  PlayerInventory& inventory = Global<InventoryManager>()->playerInventory;
  const int before = inventory.GetNumberOfItemHeld(duck);
  // The ID has to be read now, as the reference to the dog is empty once it is stored.
  const uint64_t mopID = dogs->GetIDFromDog(mop);
  RingActions(world.Find("Duck")).Run(IndicatorAction::DESTROY);
  RingActions(mop).Run(IndicatorAction::STORE);
  Frame();
  // False only if both are gone.
  EXPECT_FALSE(world.Find("Duck") || mop);
  EXPECT_EQ(inventory.GetNumberOfItemHeld(duck), before);
  ASSERT_TRUE(dogs->GetSaveableDogFromID(mopID));
  EXPECT_FALSE(dogs->GetSaveableDogFromID(mopID)->inWorld);
}

TEST(RingPages, FiveToAPageUnlessAllSixFit) {
  using enum IndicatorAction;
  const std::vector seven{PRAISE, SCOLD, STORE, DOG_SELF_SIT, DOG_SELF_SPEAK, DOG_SELF_ROLLOVER, DOG_SELF_SLEEP};
  // Seven do not fit, so the first five share the page with PAGE_ADVANCE. The order is that of
  // places on the ring, not that of the list. The other two make up page 1.
  EXPECT_EQ(Names(RingPage::Buttons(seven, 14, 0)), "PAGE_ADVANCE SCOLD DOG_SELF_SPEAK STORE DOG_SELF_SIT PRAISE");
  EXPECT_EQ(Names(RingPage::Buttons(seven, 14, 1)), "DOG_SELF_ROLLOVER DOG_SELF_SLEEP");
  const std::vector six(seven.begin(), seven.end() - 1);
  EXPECT_THAT(RingPage::Buttons(six, 6, 0), testing::UnorderedElementsAreArray(six));
  EXPECT_EQ(RingPage::Place(0, 1, 0, 250, {240, 76}), Vector2{});
  EXPECT_EQ(RingPage::Place(0, 1, 1, 250, {240, 76}), (Vector2{0, 250}));
}
