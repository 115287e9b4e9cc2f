/*
 * Plays a game in a window that exists only in memory, with ticks of equal length and the script
 * acting before each one. At the end it prints a summary and turns the script's verdict into an
 * exit code. For a restart it runs the same program again with more options, waits for it and
 * passes on its exit code, so a chain of runs answers like a single one.
 */
#include "app/developer/QuickPlay.h"

#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <cstdio>

#include "app/developer/PlayScript.h"
#include "app/developer/State.h"
#include "engine/base/Log.h"
#include "engine/drawing/Drawing.h"
#include "engine/input/Input.h"
#include "engine/input/Window.h"
#include "engine/resources/PrivateFiles.h"
#include "persistence/saving/SaveLoadManager.h"

/// A new run of the program goes on with the script in a window of that size, on the same files or for a new player.
/// Answers its exit code.
static int StartAgain(const Options& options, Vector2 windowSize, bool isForNewPlayer) {
  // The number tells the next run how many restarts to skip. For a new player it also serves as
  // subfolder and seed: after the first run both are 1.
  const std::string number = std::to_string(options.restarts + 1);
  std::filesystem::path files = PrivateFiles::folder;  // empty when nobody has needed it yet
  if (isForNewPlayer && !files.empty()) files /= number;
  std::vector<std::string> words = options.words;
  const std::string size = std::to_string(int(windowSize.x)) + "x" + std::to_string(int(windowSize.y));
  words.insert(words.end(), {"--files", files, "--restarts", number, "--size", size});
  if (isForNewPlayer) words.insert(words.end(), {"--seed", number});
  std::vector<char*> arguments;
  // These point into the strings of words, which must not change from here on.
  for (std::string& word : words) arguments.push_back(word.data());
  arguments.push_back(nullptr);
  // What is still buffered has to be out before the new run prints, or the lines would come in the
  // wrong order.
  std::fflush(nullptr);
  pid_t run = 0;
  int status = 0;
  if (posix_spawn(&run, "/proc/self/exe", nullptr, nullptr, arguments.data(), environ) != 0) return 1;
  // A run that was ended by a signal has no exit code and counts as 1.
  return waitpid(run, &status, 0) == run && WIFEXITED(status) ? WEXITSTATUS(status) : 1;
}

int PlayQuickly(const Options& options) {
  PrivateFiles::folder = options.files;
  const auto begin = std::chrono::steady_clock::now();
  const Window window({.width = options.width, .height = options.height, .isInMemory = true});
  World world;
  world.random = Random(options.seed);
  const Input& input = world.Get<Input>();
  Drawing& drawing = world.Get<Drawing>();
  drawing.isOn = false;  // but for pictures, which are few and shall be good
  drawing.quality = Quality::High;
  if (!options.scene.empty()) world.LoadScene(options.scene);

  const std::optional<std::string> text = options.script.empty() ? "" : ReadScript(options.script);
  if (!text) Log::Error(options.script + ": there is no such script.");
  PlayScript script(world, text.value_or(""), options.script, options.restarts);
  while (!input.WantsToQuit()) {
    script.Advance();
    if (script.WantsRestart()) break;
    // Given seconds decide alone, even if the script is done sooner. Without them the script
    // decides, and an empty one ends before the first tick.
    if (options.seconds > 0 ? world.clock.now >= options.seconds - 1e-3 : script.IsDone()) break;
    world.Tick(1 / world.clock.frameRate);
  }
  if (input.WantsToQuit() || script.WantsRestart()) SaveLoadManager::FinishSaves(world);
  script.Advance();  // what it expects of a game that has quit
  script.End();
  if (!options.picture.empty()) {
    drawing.isOn = true;
    // Drawing was off, so the picture needs a frame of its own, which also enters the state and
    // the time printed below.
    world.Tick(1 / world.clock.frameRate);
    if (!drawing.ScreenPicture().WritePng(options.picture)) Log::Error("The picture could not be saved.");
  }
  const uint64_t state = StateHash(world);
  const Vector2 windowSize = input.windowSize;
  world.Quit();

  const std::chrono::duration<float> took = std::chrono::steady_clock::now() - begin;
  std::printf("Played %.2f s in %.2f s, state %016lx.\n", world.clock.now, took.count(), state);
  // Asked first, so a script that has failed is not carried on in a new run.
  if (script.HasFailed()) return 1;
  return script.WantsRestart() ? StartAgain(options, windowSize, script.WantsNewPlayer()) : 0;
}
