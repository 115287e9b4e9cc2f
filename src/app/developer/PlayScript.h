#pragma once
#include <deque>
#include <functional>
#include <string>
#include <vector>

#include "engine/input/InputEvent.h"
#include "engine/scene/World.h"

/// Plays the game in the player's place and checks what comes of it, by a text with one command a line.
/// tests/play/README.md lists the commands.
class PlayScript {
 public:
  /// `name` stands in what is logged. What makes no sense is logged as an error.
  PlayScript(World& world, const std::string& text, std::string name = "script");

  /// Does what is due before the next frame.
  void Advance();
  bool IsDone() const { return isStopped || steps.empty(); }

  /// Whether the log holds an error that the script does not expect. A failed expectation is one.
  bool HasFailed() const;

 private:
  class Words;
  enum class Then { Again, NextFrame, AtOnce };  // when to go on: with the same step, or with the one after it
  struct Step {
    int line;
    std::function<Then()> act;
  };
  /// Answers what is in the way of it; nothing when it holds.
  using Condition = std::function<std::string()>;
  /// A place in the window, from 0, 0 to 1, 1, as it is when asked: an object may move.
  using Place = std::function<Vector2()>;

  void Read(Words words);
  bool ReadPointing(const std::string& command, Words& words);
  bool ReadWaiting(const std::string& command, Words& words);
  Place ReadPlace(Words& words);
  Condition ReadCondition(Words& words) const;

  void Add(std::function<Then()> act) { steps.push_back({line, std::move(act)}); }
  void Do(std::function<void()> act);
  void Do(InputEvent event);
  void Point(InputEvent::Kind kind, Place place, int64_t finger = 0);
  void Drag(Place from, Place to, float seconds);
  void WaitFor(Condition condition, float patience);
  void Complain(const std::string& what);

  World& world;
  const std::string name;
  int line = 0;            // that is being read or done
  bool isStopped = false;  // by something that went wrong
  std::deque<Step> steps;
  std::vector<std::string> expectedErrors;
  float patience = 20;  // game seconds that "until" waits
};
