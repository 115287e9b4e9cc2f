/*
 * Checks coroutines that a component runs, and plain calls that it plans for later. Run carries a
 * routine to its first wait at once, and later ticks resume it at the moment it asked for. The
 * Running handle tells whether it still goes on, and the word "clean" shows that its local objects
 * were destroyed, whether it finished, failed or was stopped.
 */
#include "Story.h"

struct Walker : Component {
  Routine Wait(float seconds) {
    Finally cleanUp([] { Tell("clean"); });
    Tell("start");
    co_await Seconds(seconds);
    Tell("end");
  }
  Routine Nest() {
    co_await Wait(0.5f);
    Tell("outer");
  }
  Routine EachMoment() {
    co_await NextFrame();
    Tell("next-frame");
    co_await NextStep();
    Tell("next-step");
    co_await EndOfFrame();
    Tell("end-of-frame");
    co_await RealSeconds(1);
    Tell("real-second");
  }
  // The handle is taken by value, so the routine owns its copy across the wait.
  Routine Follow(Running other) {
    co_await other.End();
    Tell("followed");
  }
  Routine Fail() {
    Finally cleanUp([] { Tell("clean"); });
    // An error inside the inner routine comes out of this wait, so the rest is skipped and the
    // clean-up still runs.
    co_await FailInside();
    Tell("never");
  }
  Routine FailInside() {
    co_await NextFrame();
    Ref<Object>()->Remove();
  }
  Running self;
  Routine StopSelf() {
    Finally cleanUp([] { Tell("clean"); });
    // Run assigns self only after this first stretch has returned, so the routine must wait once
    // before it uses the handle.
    co_await NextFrame();
    self.Stop();
    // A routine that stops itself runs on to its next wait and is destroyed there.
    Tell("last-words");
    co_await NextFrame();
    Tell("never");
  }
};

// The members are built in this order, and each needs the one before it.
struct Routines : StoryTest {
  World world;
  Ref<Object> object = world.Make("Walker");
  Ref<Walker> walker = object->Add<Walker>();
};

TEST_F(Routines, WaitForTheirMoment) {
  world.Get<Chronicle>();
  const Running running = walker->Run(walker->EachMoment());
  world.Tick(0.02f);
  EXPECT_EQ(Told(), "input physics next-frame draw");
  world.Tick(0.02f);
  // The step wait resumes after the services' physics, and the end of the frame comes after
  // drawing.
  EXPECT_EQ(Told(), "input physics next-step draw end-of-frame");
  world.clock.scale = 0;
  world.Tick(0.5f);
  EXPECT_TRUE(running);
  Told();
  world.Tick(0.5f);
  EXPECT_FALSE(running) << "real seconds pass while game time stands still";
  EXPECT_EQ(Told(), "input real-second draw");
}

TEST_F(Routines, RunNestFollowAndStop) {
  Running running = walker->Run(walker->Wait(0.3f));
  EXPECT_EQ(Told(), "start") << "the first stretch runs at once";
  for (int i = 0; i < 2; ++i) world.Tick(0.1f);
  EXPECT_TRUE(running && Told().empty());
  world.Tick(0.1f);
  EXPECT_FALSE(running);
  EXPECT_EQ(Told(), "end clean");

  running = walker->Run(walker->Nest());
  walker->Run(walker->Follow(running));
  world.Tick(0.5f);
  // The inner routine is cleaned up before the outer one goes on, and the follower resumes within
  // the same tick.
  EXPECT_EQ(Told(), "start end clean outer followed");

  running = walker->Run(walker->Nest());
  running.Stop();
  EXPECT_FALSE(running);
  EXPECT_EQ(Told(), "start clean");

  walker->self = walker->Run(walker->StopSelf());
  world.Tick(0);
  EXPECT_FALSE(walker->self);
  EXPECT_EQ(Told(), "last-words clean");
}

TEST_F(Routines, PlannedCallsComeInTheirOrderAndEvenToInactiveObjects) {
  walker->CallIn(1, [] { Tell("late"); });
  walker->CallIn(0.5f, [this] {
    Tell("early");
    walker->CallIn(0, [] { Tell("next"); });
  });
  object->Deactivate();
  world.Tick(0.4f);
  EXPECT_EQ(Told(), "");
  world.Tick(0.6f);
  // Both calls fall due in this tick and come by their time, not in the order they were planned.
  // The one planned from within, even with no delay, waits for the next tick.
  EXPECT_EQ(Told(), "early late");
  world.Tick(0.1f);
  EXPECT_EQ(Told(), "next");
  walker->CallIn(0, [] { Tell("never"); });
  object->Remove();
  world.Tick(0.1f);
  EXPECT_EQ(Told(), "");
}

TEST_F(Routines, PauseWithTheirObjectAndEndWithIt) {
  Running running = walker->Run(walker->Wait(0.1f));
  object->Deactivate();
  world.Tick(0.5f);
  EXPECT_TRUE(running);
  Log::isPrinted = false;
  EXPECT_FALSE(walker->Run(walker->Wait(1)));
  EXPECT_TRUE(Log::Has("\"Walker\" is not active; its routine was not started."));
  object->Activate();
  world.Tick(0);
  // The wait's 0.1 s ran out while the object was inactive. A single "start" shows that the
  // refused routine did not even run its first stretch.
  EXPECT_EQ(Told(), "start end clean") << "an overdue wait ends at once";

  running = walker->Run(walker->Fail());
  world.Tick(0);
  EXPECT_FALSE(running);
  EXPECT_EQ(Told(), "clean");
  EXPECT_TRUE(Log::Has("A routine of \"Walker\" ended early: Something that is missing"));
  Log::isPrinted = true;

  running = walker->Run(walker->Wait(0.1f));
  object->Remove();
  world.Tick(0.5f);
  EXPECT_FALSE(running);
  EXPECT_EQ(Told(), "start clean");
}
