/*
 * Plays short scripts on a tiny world and checks their verdicts and complaints. The world has one
 * Cat that runs after the pointer while the button is held, counts its steps and logs the start of
 * a hunt. So scripts can look at a place, a field and the log. Play builds a new world for every
 * script, and the hash of its final state shows whether two runs went alike.
 */
#include "app/developer/PlayScript.h"

#include <gmock/gmock.h>

#include "app/developer/State.h"
#include "engine/input/Input.h"
#include "engine/scene/Scene.h"

/// Runs after the pointer while the button is held, and wavers a little by chance.
class Chaser : public Component {
 public:
  void EachFrame() override {
    const Input& input = object->world.Get<Input>();
    const Vector2 goal = input.PointerInView();
    if (input.WasPressed(Key::MouseLeft)) Log::Info("The hunt begins.");
    if (!input.IsDown(Key::MouseLeft)) return;
    const Vector3 way = Vector3{goal.x, goal.y, 0} - object->Position();
    // The share of the way is drawn from the world's own random numbers, so the seed decides the
    // path and with it the final state.
    object->SetPosition(object->Position() + way * object->world.random.Between(0, FrameSeconds()));
    // Counts the frames in which the button is down, which lets a script tell how long it was
    // held.
    ++steps;
  }
  int steps = 0;
  FIELDS(steps)
};
COMPONENT(Chaser)

struct PlayScriptTest : testing::Test {
  PlayScriptTest() { Log::isPrinted = false; }
  ~PlayScriptTest() override { Log::isPrinted = true; }

  // True when the script found nothing wrong. The log is cleared first, so lines of an earlier
  // script cannot satisfy this one.
  bool Play(const std::string& text) {
    Log::Clear();
    World world;
    world.Make("Cat", world.Make("Field"))->Add<Chaser>();
    PlayScript script(world, text, "test");
    // Stops after 60 seconds of game time. End then complains about a script that is not done, as
    // the case with "wait 100" shows.
    while (!script.IsDone() && world.clock.now < 60) {
      // The script goes before the tick, so its input is there for that same frame.
      script.Advance();
      world.Tick(0.02f);
    }
    script.End();
    state = StateHash(world);
    return !script.HasFailed();
  }
  uint64_t state = 0;
};

TEST_F(PlayScriptTest, PlaysAndChecks) {
  const std::string hunt = R"(
    # A hunt across the field
    expect no log "The hunt begins."
    drag 0 0  1 0.5  2
    until log "The hunt begins."
    expect Field/Cat position.x > 0.2
    expect Field/Cat Chaser.steps >= 99
    at 3
    expect no Field/Cat#1)";
  EXPECT_TRUE(Play("seed 7" + hunt));
  // Setting the state to 0 makes sure that the next comparison sees a hash from the next run. The
  // added "error x" line must not change how the game goes.
  const uint64_t first = std::exchange(state, 0);
  EXPECT_TRUE(Play("error x\nseed 7" + hunt));
  EXPECT_EQ(state, first);
  EXPECT_TRUE(Play("seed 8" + hunt));
  EXPECT_NE(state, first);
}

TEST_F(PlayScriptTest, RepeatsAndSets) {
  // Two rounds of three taps are 6 steps, and 100 + 6 = 106.
  EXPECT_TRUE(Play(R"(
    set Cat Chaser.steps 100
    fingers
    repeat 2
      repeat 3
        tap 0.5 0.5
      end
    end
    expect Cat Chaser.steps == 106)"));
}

TEST_F(PlayScriptTest, HabitsAreDoneWhenTheyCanBe) {
  // Click can run until there are 3 steps, and Drag only from then on. Between the two live lines
  // no habit acts, so the count stays at 3 until 10 seconds. Drag finds no Dog to end at and has
  // to let go: a button that stayed down would add about 50 steps in the last second.
  EXPECT_TRUE(Play(R"(
    habit Click 5
      expect Cat Chaser.steps < 3
      click somewhere
    end
    habit Drag
      expect Cat Chaser.steps >= 3
      drag 0.5 0.5 Dog 1
    end
    live 30 Cat Chaser.steps == 3
    at 10
    expect no Cat Chaser.steps > 3
    live 1
    expect Cat Chaser.steps > 3
    expect Cat Chaser.steps < 20)"));  // the button does not stay down
  // The only habit needs a Dog that is not there, so what live waits for does not come and the
  // script fails.
  EXPECT_FALSE(Play("habit Call\n click Dog\n end\n live 3 Dog"));
  EXPECT_TRUE(Play(R"(
    fingers
    habit Tap 10
      click 0.5 0.5
    end
    habit Miss 10
      click Dog
    end
    live 8
    expect Cat Chaser.steps == 1)"));  // no finger stays where nothing was found
}

TEST_F(PlayScriptTest, AnErrorIsNotForgotten) {
  Log::Clear();
  World world;
  const PlayScript script(world, "");
  Log::Error("Something went wrong.");
  // The verdict has to outlast any number of harmless lines after the error.
  for (int i = 0; i < 20'000; ++i) Log::Info("All is well.");
  EXPECT_TRUE(script.HasFailed());
}

TEST_F(PlayScriptTest, TellsWhatWentWrongAndWhere) {
  // Two cases show which log lines count for "until log": one that was already found does not
  // count again, and one from before the latest input does not count either. In both the hunt did
  // begin, yet the second wait for it fails.
  const std::pair<const char*, const char*> cases[] = {
      {"wait 1\nexpect Field/Cat Chaser.steps == 3", "test:2: Field/Cat Chaser.steps is 0."},
      {"patience 1\nuntil Dog", "test:2: there is no \"Dog\"."},
      {"expect Field/Cat Chaser.legs == 4", "test:1: \"Field/Cat\" has no field \"Chaser.legs\"."},
      {"expect no Field", "test:1: this should not be so."},
      {"click 0 0\nuntil log hunt\npatience 1\nuntil log hunt", "test:4: the log does not say \"hunt\"."},
      {"click 0 0\nwait 1\ntap P\nuntil log hunt", "test:4: the log does not say \"hunt\"."},
      {"wait 100", "test:1: the game ended before the script did."},
      {"fingers\ntap Escape 1", "test:2: this makes no sense to fingers: tap Escape 1"},
      {"repeat 2\nwait 1", "test:1: this makes no sense: repeat 2"},
      {"set Cat Chaser.legs 3", "test:1: \"Cat\" has no \"Chaser.legs\"."},
      {"make interface/Card 0 0 0\nmake interface/ChoicePopup 0 0 0\nclick Card/Close",
       "test:3: \"Card/Close\" is covered by ChoicePopup/Veil."},
      {"press Elephant", "test:1: this makes no sense: press Elephant"}};
  for (const auto& [script, complaint] : cases) {
    EXPECT_FALSE(Play(script)) << script;
    // The complaint has to be the last line of the log, and it starts with the name and the line
    // of the script.
    EXPECT_EQ(Log::lines.back().text, complaint);
  }
  // A script can announce an error by a part of its text. The failed "expect Dog" is then no
  // failure.
  EXPECT_TRUE(Play("error \"no \\\"Dog\\\"\"\nexpect Dog"));
}
