#include <SDL.h>

#include <chrono>
#include <csignal>
#include <cstdio>
#include <thread>

#include "engine/drawing/Drawing.h"
#include "engine/input/Input.h"
#include "engine/input/Window.h"
#include "engine/resources/PrivateFiles.h"
#include "engine/scene/World.h"
#include "engine/sound/Sound.h"
#include "persistence/saving/SaveLoadManager.h"
#include "persistence/scenes/SceneTransition.h"
#include "persistence/settings/GameSettings.h"
#include "presentation/terms/Terms.h"
#ifdef DEVELOPER
#include "app/developer/CommandPanel.h"
#include "app/developer/QuickPlay.h"
#include "port/MobileHost.h"
#include "presentation/audio/developer/AudioMixingTool.h"
#endif

static constexpr const char* firstScene = "00_title";

/// Real time goes in, at most `frameRate` frames a second. After a hiccup the game goes on where it was. While it only
/// loads, it does not wait for the next picture but gets on with the work. Nor does it show pictures while the window
/// is minimised: some systems take only one a second then, and would hold up everything else.
static void Play(World& world, const Window& window) {
  static constexpr float longestFrame = 0.1f;  // seconds
  static constexpr double haste = 0.98;        // so that a screen of the same rate, which waits too, sets the pace
  using Time = std::chrono::steady_clock;
  const Clock& clock = world.clock;
  const Input& input = world.Get<Input>();
  Drawing& drawing = world.Get<Drawing>();
  Time::time_point last = Time::now(), next = last;
  while (!input.WantsToQuit()) {
    const Time::time_point now = Time::now();
    const bool isAwake = input.IsInFront() || clock.runsInBackground;
    const bool isInHaste = isAwake && SceneTransition::IsOnlyLoading(world);
    const bool isPictureDue = !isInHaste || now >= next;
    drawing.isOn = isPictureDue && !window.IsMinimized();
    if (isAwake) world.Tick(std::min(std::chrono::duration<float>(now - last).count(), longestFrame));
    else world.Get<Input>().BeforeFrame();
    last = now;
    if (!isPictureDue) continue;
    next += std::chrono::duration_cast<Time::duration>(std::chrono::duration<double>(haste / clock.frameRate));
    next = std::max(next, now);
    if (!isInHaste) std::this_thread::sleep_until(next);
    // Where drawing is slow, it still leaves most of the time to the loading.
    else if (const Time::time_point drawn = Time::now(); drawn + 3 * (drawn - now) > next)
      next = drawn + 3 * (drawn - now);
  }
  SaveLoadManager::FinishSaves(world);
  world.Quit();
}

/// Tells why the game cannot begin, also on the terminal: a box needs a display.
static int GiveUp(const char* reason) {
  GameSettings::ApplyGameLanguage(GameSettings::GetStoredGameLanguage(), false);
  const std::string text = TextOfTerm(reason);
  std::fprintf(stderr, "%s\n", text.c_str());
  SDL_ShowSimpleMessageBox(SDL_MESSAGEBOX_ERROR, "Dogs", text.c_str(), nullptr);
  return 1;
}

int main([[maybe_unused]] int count, [[maybe_unused]] char** words) {
  std::string scene = firstScene;
  uint64_t seed = uint64_t(std::chrono::system_clock::now().time_since_epoch().count());
  Window::Options look{.title = "Dogs"};
#ifdef DEVELOPER
  Options options = Options::Read(count, words);
  if (options.scene.empty() && options.script.empty()) options.scene = firstScene;
  MobileHost::isPhone = options.isPhone;
  if (options.IsQuick()) return PlayQuickly(options);
  scene = options.scene;
  PrivateFiles::folder = options.files;
  if (options.seed) seed = options.seed;
  look.width = options.width, look.height = options.height;
#endif
  if (PrivateFiles::folder.empty()) PrivateFiles::UsePlayersFolder();
  if (!PrivateFiles::Claim()) return GiveUp("GUI/GUI_START_ISOPEN");  // or the last to save would win
  // Who closes the terminal in which the game was started still wants to save it. What is said there then is lost.
  for (const int loss : {SIGHUP, SIGPIPE}) std::signal(loss, SIG_IGN);
  SDL_Init(SDL_INIT_GAMECONTROLLER);
  Window window(look);
  if (!window.IsOpen()) return GiveUp(window.HasDisplay() ? "GUI/GUI_START_NOGRAPHICS" : "GUI/GUI_START_NODISPLAY");
  World world;
  world.random = Random(seed);
  world.Get<Drawing>();
  world.Get<Sound>().OpenSpeakers();
  world.LoadScene(scene);
#ifdef DEVELOPER
  const Ref<Object> tools = world.Make("Developer Tools");
  tools->KeepAcrossScenes();
  tools->Add<AudioMixingTool>();
  tools->Add<CommandPanel>();
#endif
  Play(world, window);
  return 0;
}
