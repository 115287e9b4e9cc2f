/*
 * Checks the two stages of a removal: references turn false at once, while the farewell calls and
 * the real end come with the next Tick or with RemoveNow. Between the two, the object can still be
 * reached through an old reference, and a part can still be taken out of it. The last test follows
 * the reason for an ending through plain removal, a change of scene and Quit.
 */
#include "Story.h"
#include "engine/resources/Resources.h"

struct Removal : StoryTest {};

TEST_F(Removal, IsSeenAtOnceAndHappensAtTheEndOfTheFrame) {
  World world;
  const Ref<Object> object = world.Make("Thing");
  const Ref<Witness> witness = object->Add<Witness>();
  const std::vector<Ref<Object>> list{object};
  object->Remove();
  EXPECT_FALSE(object || witness || list[0] || world.Find("Thing") || world.FindComponent<Witness>());
  EXPECT_EQ(witness->object->name, "Thing") << "the function that removed it may finish";
  world.Tick(0);
  EXPECT_THROW(witness->Remove(), std::exception);
  Told();
}

// Looks at its sibling during the farewell, when references to what is being removed must hold
// again.
struct Diary : Component {
  Ref<Witness> sibling;
  void Created() override { sibling = object->Get<Witness>(); }
  void Removed() override { Tell(sibling && object->Get<Witness>() ? "complete" : "torn"); }
};

TEST_F(Removal, FarewellSeesTheWholeObject) {
  World world;
  const Ref<Object> object = world.Make("Thing");
  object->Add<Witness>();
  const Ref<Diary> diary = object->Add<Diary>();
  Told();
  object->Remove();
  // Seen from outside the farewell, the link is already false, though the sibling still exists.
  EXPECT_FALSE(diary->sibling);
  world.Tick(0);
  // The Witness has had its own farewell before the Diary looks, and is still found.
  EXPECT_EQ(Told(), "disabled removed complete");
}

TEST_F(Removal, SignalsForgetWhoHasGoneEvenWhenTheyAreNeverGiven) {
  World world;
  Signal<> signal;
  const auto call = std::make_shared<int>();
  for (int i = 0; i < 100; ++i) {
    const Ref<Witness> listener = world.Make("Passer-by")->Add<Witness>();
    signal.Listen(listener, [call] {});
    listener->object->Remove();
    world.Tick(0);
  }
  // The count is one for the local pointer and one for each function the signal still holds. If
  // those of the dead listeners stayed, it would be 101.
  EXPECT_LT(call.use_count(), 5);
}

// Tries, from within its own farewell, to add a component, a child and a foreign object to what is
// ending.
struct Latecomer : Component {
  Ref<Object> stranger;
  void Removed() override {
    object->Add<Witness>();
    object->world.Make("Child", object)->Add<Witness>();
    stranger->AttachTo(object);
  }
};

TEST_F(Removal, NothingBeginsToLiveOnWhatIsBeingRemoved) {
  World world;
  const Ref<Object> object = world.Make("Thing"), stranger = world.Make("Stranger");
  object->Add<Latecomer>()->stranger = stranger;
  Log::isPrinted = false;
  object->Remove();
  world.Tick(0);
  Log::isPrinted = true;
  // Neither Witness was told of its creation, so none can miss its farewell.
  EXPECT_EQ(Told(), "");
  EXPECT_TRUE(stranger);
}

TEST_F(Removal, PartsGoWithTheirParentUnlessTakenOutInTime) {
  World world;
  const Ref<Object> parent = world.Make("Parent"), child = world.Make("Child", parent),
                    part = world.Make("Part", child);
  const Ref<Witness> old = parent->Add<Witness>();
  old->Remove();
  EXPECT_FALSE(old || parent->Get<Witness>());
  const Ref<Witness> fresh = parent->Add<Witness>();
  EXPECT_EQ(parent->Get<Witness>(), fresh) << "an old and a new one of a kind can sit on one object for a frame";
  child->Remove();
  EXPECT_FALSE(part || parent->Find("Child") || parent->ChildCount());
  // The part counted as removed through its parent alone, so hanging it elsewhere before the tick
  // makes its reference hold again.
  part->AttachTo(parent);
  world.Tick(0);
  EXPECT_FALSE(child);
  EXPECT_EQ(parent->Find("Part"), part);
  part->Remove();
  part->RemoveNow();
  EXPECT_FALSE(part || parent->ChildCount());
  fresh->Remove();
  world.Make("Child", parent)->Remove();
  parent->Remove();
  // Drops the farewell of the old Witness, which came with the tick above.
  Told();
  world.Tick(0);
  EXPECT_EQ(Told(), "disabled removed") << "exactly once, though component and parent were both removed";
}

struct Reason : Component {
  void Removed() override { Tell(NameOf(object->world.CurrentEnding())); }
};

TEST_F(Removal, KnowsWhyEverythingEnds) {
  Resources::roots = {"tests/data"};
  World world;
  std::string scenes;
  const Ref<Reason> listener = world.Make("Kept")->Add<Reason>();
  listener->object->KeepAcrossScenes();
  world.sceneLoaded.Listen(listener, [&](const std::string& name) { scenes += "+" + name; });
  world.sceneUnloaded.Listen(listener, [&](const std::string& name) { scenes += "-" + name; });
  // Loading takes a number of ticks, so this runs the world until it is done.
  const auto Load = [&](const std::string& name) {
    for (world.LoadScene(name); world.IsLoadingScene();) world.Tick(0.02f);
  };
  Load("first");
  EXPECT_TRUE(world.Find("Lamp"));
  EXPECT_EQ(world.Find("Lamp")->Position(), (Vector3{1, 2, 3}));
  world.Make("Left")->Add<Reason>();
  world.Make("Removed")->Add<Reason>()->object->Remove();
  world.Tick(0);
  // The word comes from the object removed by hand; "Left" stays until its scene ends and then
  // tells "Scene".
  EXPECT_EQ(Told(), "None");
  Load("second");
  EXPECT_EQ(Told(), "Scene");
  EXPECT_TRUE(!world.Find("Lamp") && world.Find("Table") && listener);
  EXPECT_EQ(scenes, "+first-first+second");
  world.Quit();
  EXPECT_EQ(Told(), "Application");
}
