#pragma once
#include <deque>
#include <functional>
#include <map>
#include <optional>
#include <string>
#include <vector>

#include "app/developer/ScriptText.h"
#include "engine/base/Log.h"
#include "engine/input/InputEvent.h"
#include "engine/scene/World.h"

/// Plays the game in the player's place and checks what comes of it, by a text with one command a line.
/// tests/play/README.md lists the commands.
class PlayScript {
 public:
  /// `name` stands in what is logged, and included scripts lie beside it. What makes no sense is logged as an error.
  /// After the program has been started again, the script goes on behind the last of that many restarts.
  PlayScript(World& world, const std::string& text, const std::string& name = "script", int restartsDone = 0);
  ~PlayScript() { Log::listener = nullptr; }

  /// Does what is due before the next frame.
  void Advance();
  bool IsDone() const { return isStopped || steps.empty(); }
  /// It is done for now, and goes on in a new run of the program.
  bool WantsRestart() const { return wantsRestart; }
  /// The new run shall know nothing of this one: no saved games, no settings, other chance.
  bool WantsNewPlayer() const { return wantsNewPlayer; }
  /// The game has ended; it is an error if the script has not.
  void End();

  /// Whether there was an error that the script does not expect. A failed expectation is one.
  bool HasFailed() const;

 private:
  enum class Then { Again, NextFrame, AtOnce };  // when to go on: with the same step, or with the one after it
  struct Step {
    std::string origin;
    std::function<Then()> act;
  };
  /// Answers what is in the way of it; nothing when it holds.
  using Condition = std::function<std::string()>;
  /// A place in the window, from 0, 0 to 1, 1, as it is when asked: an object may move.
  struct Sighting {
    Vector2 place;
    std::string problem = {};  // it is not in sight
    std::string cover = {};    // what a press there would meet instead
    bool isMoving = false;     // on a canvas, where that does not last
    bool isHasty = false;      // the second press of a double click, which waits for nothing
  };
  using Place = std::function<Sighting()>;

  void Read(Words words);
  bool ReadWaiting(const std::string& command, Words& words);
  bool ReadChanging(const std::string& command, Words& words);
  bool ReadLooking(const std::string& command, Words& words);
  Condition ReadCondition(Words& words, bool isAwaited);

  void Add(std::function<Then()> act) { (habitRead ? habitRead->steps : steps).push_back({origin, std::move(act)}); }
  void Do(std::function<void()> act);
  void WaitFor(Condition condition, float patience);
  void Wait(float seconds);
  void TakePicture(std::function<void(const struct Picture&)> use);
  void Complain(const std::string& what);

  // --- mouse, fingers and keys
  using Finger = std::optional<int64_t>;  // none is the mouse
  bool ReadKeys(const std::string& command, Words& words);
  bool ReadPointing(const std::string& command, Words& words);
  bool ReadTouching(const std::string& command, Words& words);
  void LetMonkeyPlay(float seconds);
  Place ReadPlace(Words& words);
  Place ReadAny(Words& words);
  Sighting Look(const Ref<Object>& object, const std::string& path) const;
  void Do(InputEvent event);
  void Press(Finger finger, Place place);
  void Move(Finger finger, Place place, float seconds);
  void Release(Finger finger);

  // --- Habits: what "live" does in turn, as often as each can be done. The first one is also the way out when another
  // had to be given up.

  struct Habit {
    std::string name;
    float interval;  // seconds from the beginning of one deed to that of the next, at least
    std::deque<Step> steps = {};
    double nextTime = 0;
    int timesDone = 0, timesGivenUp = 0;
    std::string lastTrouble = {};
  };
  /// One of them is being done.
  struct Deed {
    Habit& habit;
    std::deque<Step> steps;
    double begin;
    std::string trouble = {};
  };
  bool ReadHabits(const std::string& command, Words& words);
  void Live();
  bool BeginDeed(Habit& habit);
  bool GoOnWithDeed();
  void EndDeed();
  void TellHabits() const;

  World& world;
  Random lots;             // its own, so that looking round for something changes nothing in the world
  std::string origin;      // of the line that is being read or done
  bool isStopped = false;  // by something that went wrong, or for a restart
  bool wantsRestart = false, wantsNewPlayer = false;
  int restartsLeft;
  std::deque<Step> steps;
  std::deque<Habit> habits;
  Habit* habitRead = nullptr;  // the one whose lines are being read
  std::optional<Deed> deed;
  size_t nextHabit = 0;
  bool isInTrouble = false;
  double nextLook = 0;                 // when there may be something to do again
  std::map<std::string, float> noted;  // by the name of the static
  float patience = 20;                 // game seconds that "until" waits
  bool hasFingersOnly = false;
  std::map<Finger, Vector2> pointers;  // where they were put last

  std::vector<Log::Line> heard;  // all of the log, which itself forgets
  size_t firstNews = 0;          // the first line that "until log" looks at
  std::vector<std::string> expectedErrors;
};
