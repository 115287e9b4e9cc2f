/*
 * Drives a World by hand with Tick and compares the words that components and services tell with
 * the expected order of calls. Told empties the story as it returns it, so a comparison covers
 * what was told since the last one. The tests go from one object's life to waking in mid-frame,
 * the order of classes and errors thrown inside a call.
 */
#include "Story.h"

struct Calls : StoryTest {};

TEST_F(Calls, ComeInOrder) {
  World world;
  world.Get<Chronicle>();
  const Ref<Object> object = world.Make("Thing");
  object->Add<Witness>();
  EXPECT_EQ(Told(), "created enabled");
  // 0.04 s holds two steps, while the 0.01 s further down holds none.
  world.Tick(0.04f);
  EXPECT_EQ(Told(), "input begin step physics step physics frame after draw");
  object->Deactivate();
  world.Tick(0.01f);
  EXPECT_EQ(Told(), "disabled input draw");
  object->Activate();
  object->Remove();
  world.Tick(0);
  EXPECT_EQ(Told(), "enabled input disabled removed draw");
  world.Make("Other")->Add<Witness>();
  Told();
  world.Quit();
  EXPECT_EQ(Told(), "quitting disabled removed");
}

struct Waker : Component {
  Ref<Object> sleeper;
  void Begin() override { sleeper->Activate(); }
};

TEST_F(Calls, AnInactiveObjectIsCreatedWhenItWakes) {
  World world;
  const Ref<Object> object = world.Make("Sleeper");
  object->Deactivate();
  object->Add<Witness>();
  world.Tick(0.02f);
  EXPECT_EQ(Told(), "");
  // The link can be set after Add because Begin waits for the tick.
  world.Make("Waker")->Add<Waker>()->sleeper = object;
  world.Tick(0);
  EXPECT_EQ(Told(), "created enabled begin frame after");
  object->Get<Witness>()->Disable();
  world.Tick(0.02f);
  EXPECT_EQ(Told(), "disabled");
}

struct Late : Component {
  static constexpr int order = 10;
  void EachFrame() override { Tell("late"); }
};
struct Early : Component {
  static constexpr int order = -10;
  void EachFrame() override { Tell("early"); }
};
struct Maker : Component {
  void EachFrame() override {
    if (!std::exchange(hasMade, true)) object->world.Make("Made")->Add<Witness>();
  }
  bool hasMade = false;
};

TEST_F(Calls, FollowTheOrderOfTheClassThenAge) {
  World world;
  const Ref<Object> object = world.Make("Thing");
  object->Add<Late>();
  object->Add<Early>();
  world.Tick(0);
  // The lower order comes first, -10 before 10, though Late was added first.
  EXPECT_EQ(Told(), "early late");
  world.Make("Maker")->Add<Maker>();
  world.Tick(0);
  EXPECT_EQ(Told(), "early created enabled late begin after") << "made in this frame, begun before it is drawn";
  world.Tick(0);
  EXPECT_EQ(Told(), "early frame late after");
}

struct Clumsy : Component {
  void EachFrame() override { Ref<Object>()->Remove(); }
};

struct ClumsyService : Service {
  explicit ClumsyService(World&) {}
  void BeforeFrame() override { Ref<Object>()->Remove(); }
};

TEST_F(Calls, OneMistakeDoesNotEndTheFrame) {
  World world;
  world.Get<ClumsyService>();
  world.Make("Clumsy")->Add<Clumsy>();
  world.Make("Thing")->Add<Witness>();
  Told();
  Log::isPrinted = false;
  world.Tick(0);
  Log::isPrinted = true;
  // The Witness is younger than Clumsy, so its words show that the tick went on past both errors.
  EXPECT_EQ(Told(), "begin frame after");
  EXPECT_TRUE(Log::Has("on \"Clumsy\": Something that is missing or gone was used."));
  EXPECT_TRUE(Log::Has("The service ClumsyService: Something that is missing or gone was used."));
}
