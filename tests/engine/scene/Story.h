#pragma once
#include <gmock/gmock.h>

#include "engine/scene/Scene.h"

/// What happened in a test, word by word.
inline std::string story;
inline void Tell(std::string_view word) {
  story += (story.empty() ? "" : " ") + std::string(word);
}
inline std::string Told() {
  return std::exchange(story, "");
}

/// Begins with an empty story.
struct StoryTest : testing::Test {
  StoryTest() { story.clear(); }
};

/// Tells every call that it gets.
struct Witness : Component {
  void Created() override { Tell("created"); }
  void Enabled() override { Tell("enabled"); }
  void Begin() override { Tell("begin"); }
  void EachStep() override { Tell("step"); }
  void EachFrame() override { Tell("frame"); }
  void AfterFrame() override { Tell("after"); }
  void Disabled() override { Tell("disabled"); }
  void Removed() override { Tell("removed"); }
  void Quitting() override { Tell("quitting"); }
};

/// Tells the moments at which a world turns to its services.
struct Chronicle : Service {
  explicit Chronicle(World&) {}
  void BeforeFrame() override { Tell("input"); }
  void Step(float) override { Tell("physics"); }
  void Draw() override { Tell("draw"); }
};
