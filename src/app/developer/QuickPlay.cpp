#include "app/developer/QuickPlay.h"

#include <unistd.h>

#include <chrono>
#include <cstdio>
#include <fstream>
#include <iterator>

#include "app/developer/PlayScript.h"
#include "app/developer/State.h"
#include "engine/base/Log.h"
#include "engine/drawing/Drawing.h"
#include "engine/input/Input.h"
#include "engine/input/Window.h"
#include "engine/resources/PrivateFiles.h"

static std::string ReadScript(const std::string& path) {
  if (path.empty()) return "";
  std::ifstream file(path);
  if (!file) Log::Error(path + ": there is no such script.");
  return {std::istreambuf_iterator<char>(file), {}};
}

namespace {

/// Saved games and settings that are not the developer's own.
struct PrivateFolder {
  explicit PrivateFolder(const std::string& kept) : isKept(!kept.empty()) {
    const std::filesystem::path fresh = std::filesystem::temp_directory_path() / ("dogs-" + std::to_string(getpid()));
    PrivateFiles::folder = isKept ? std::filesystem::path(kept) : fresh;
  }
  ~PrivateFolder() {
    std::error_code ignored;
    if (!isKept) std::filesystem::remove_all(PrivateFiles::folder, ignored);
  }
  const bool isKept;
};

}  // namespace

int PlayQuickly(const Options& options) {
  const PrivateFolder folder(options.files);
  const auto begin = std::chrono::steady_clock::now();
  const Window window({.width = options.width, .height = options.height, .isInMemory = true});
  World world;
  world.random = Random(options.seed);
  const Input& input = world.Get<Input>();
  Drawing& drawing = world.Get<Drawing>();
  drawing.isOn = false;  // but for pictures, which are few and shall be good
  drawing.quality = Quality::High;
  if (!options.scene.empty()) world.LoadScene(options.scene);

  PlayScript script(world, ReadScript(options.script), options.script);
  while (!input.WantsToQuit()) {
    script.Advance();
    if (options.seconds > 0 ? world.clock.now >= options.seconds - 1e-3 : script.IsDone()) break;
    world.Tick(1 / world.clock.frameRate);
  }
  if (!options.picture.empty()) {
    drawing.isOn = true;
    world.Tick(1 / world.clock.frameRate);
    if (!drawing.ScreenPicture().WritePng(options.picture)) Log::Error("The picture could not be saved.");
  }
  const uint64_t state = StateHash(world);
  world.Quit();

  const std::chrono::duration<float> took = std::chrono::steady_clock::now() - begin;
  std::printf("Played %.2f s in %.2f s, state %016lx.\n", world.clock.now, took.count(), state);
  return script.HasFailed() ? 1 : 0;
}
