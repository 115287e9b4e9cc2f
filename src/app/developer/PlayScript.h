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
  bool IsDone() const { return steps.empty(); }

  /// Whether the log holds an error that the script does not expect. A failed expectation is one.
  bool HasFailed() const;

 private:
  using Words = std::vector<std::string>;
  enum class Then { Again, NextFrame, AtOnce };  // when to go on: with the same step, or with the one after it
  /// Answers what is in the way of it; nothing when it holds.
  using Condition = std::function<std::string()>;

  bool Read(const Words& words, int line);
  Condition ReadCondition(Words words) const;
  void Add(std::function<void()> act) {
    steps.push_back([=] { return act(), Then::AtOnce; });
  }
  void Add(InputEvent event);
  void AddWait(Condition condition, float patience, int line);
  void AddWay(Vector2 from, Vector2 to, float seconds);
  void Complain(int line, const std::string& what);

  World& world;
  const std::string name;
  std::deque<std::function<Then()>> steps;
  std::vector<std::string> expectedErrors;
  float patience = 20;  // game seconds that "until" waits
};
