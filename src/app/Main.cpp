#include <SDL.h>

#include <chrono>
#include <thread>

#include "engine/input/Input.h"
#include "engine/scene/World.h"
#ifdef DEVELOPER
#include "app/developer/QuickPlay.h"
#endif

static constexpr const char* firstScene = "playground";

/// Real time goes in, at most `frameRate` frames a second. After a hiccup the game goes on where it was.
static void Play(World& world) {
  static constexpr float longestFrame = 0.1f;  // seconds
  using Time = std::chrono::steady_clock;
  const Clock& clock = world.clock;
  Input& input = world.Get<Input>();
  for (Time::time_point last = Time::now(); !input.WantsToQuit();) {
    const Time::time_point now = Time::now();
    if (input.IsInFront() || clock.runsInBackground)
      world.Tick(std::min(std::chrono::duration<float>(now - last).count(), longestFrame));
    else input.BeforeFrame();
    last = now;
    std::this_thread::sleep_until(now + std::chrono::duration<double>(1 / clock.frameRate));
  }
  world.Quit();
}

int main(int count, char** words) {
  std::string scene = firstScene;
  uint64_t seed = uint64_t(std::chrono::system_clock::now().time_since_epoch().count());
#ifdef DEVELOPER
  Options options = Options::Read(count, words);
  if (options.scene.empty() && options.script.empty()) options.scene = firstScene;
  if (options.IsQuick()) return PlayQuickly(options);
  scene = options.scene;
  if (options.seed) seed = options.seed;
#endif
  SDL_Init(SDL_INIT_VIDEO | SDL_INIT_GAMECONTROLLER);
  World world;
  world.random = Random(seed);
  world.LoadScene(scene);
  Play(world);
  SDL_Quit();
  return 0;
}
