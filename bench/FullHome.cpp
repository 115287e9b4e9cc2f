// The whole game in a full home, in processor time of its own thread and without the graphics driver's part:
// bench_FullHome [MINUTES]
//
// It plays the same game several times and takes the least time of each frame, for on a busy machine even processor
// time is noisy: others empty the caches.
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <iostream>
#include <sstream>

#include "Lookout.h"
#include "NoGraphics.h"
#include "ThreadTime.h"
#include "app/developer/PlayScript.h"
#include "app/developer/State.h"
#include "engine/drawing/Drawing.h"
#include "engine/input/Window.h"
#include "persistence/scenes/SceneTransition.h"

static constexpr int runs = 3;
static constexpr double slow = 8;  // a frame that takes more milliseconds has to explain itself
static std::string logFile;        // where the game says what went wrong

static constexpr const char* toTheNewGame = R"(
wait 0.5
click 0.5 0.1
until no Warning
wait 2
click Buttons/Start
click term:GUI/GUI_FILE_NEW
until FileInfo FileInfoLoader.paneLoaded == true
type Farm
click NewGame/Play)";
static constexpr const char* untilTheCurtainLifts = R"(
until $scene == 01_home
until SceneTransition SceneTransition.preloadCompleted == true
until SceneTransition SceneTransition.allDogsLoaded == true)";
static constexpr const char* fillTheHome = R"(
until SceneManager SceneManagerBase.sceneStarted == true
call TutorialGuide TutorialGuide.Skip
make playground/FullHome 0 0 0
patience 60
until dog#9
wait 20)";
static constexpr const char* saveAndComeBack = R"(
click PensHUD/Pause
click Main/Save
until log "Save complete"
until no SaveBox
click Main/ToTitle
click TitlePrompt/Confirm
until $scene == 00_title
until SceneManager SceneManagerBase.sceneStarted == true
wait 2
click Buttons/Start
click text:Farm
wait 1
click File/Play)";

struct Frame {
  double milliseconds = 0;
  bool isShown = true;    // else it passes behind the closed curtain, and the next one need not wait for the screen
  std::string deed = {};  // of a slow one
};
using Frames = std::vector<Frame>;

/// Plays once, and writes down how long each frame took.
static void PlayOnce(double minutes) {
  double beforeWindow = BusyMilliseconds(), memoryBefore = HeapMegabytes();
  const Window window({.isInMemory = true});
  const double driversTime = BusyMilliseconds() - beforeWindow, driversMemory = HeapMegabytes() - memoryBefore;
  World world;
  world.random = Random(2);
  world.Get<Drawing>().quality = Quality::High;
  Lookout lookout;

  /// What the script itself does between the frames does not count.
  const auto Play = [&](const std::string& text) {
    Frames frames;
    PlayScript script(world, text);
    for (script.Advance(); !script.IsDone(); script.Advance()) {
      const bool isShown = !SceneTransition::IsOnlyLoading(world);
      lookout.Forget();
      const double whole = Milliseconds([&] { world.Tick(1 / world.clock.frameRate); }), busy = whole - lookout.Spent();
      frames.push_back({busy, isShown, busy > slow ? lookout.Explain() : ""});
    }
    if (script.HasFailed()) std::_Exit(1);  // at once: the lookout still looks
    return frames;
  };
  const auto Tell = [](const Frames& frames) {
    std::cout << frames.size() << '\n';
    for (const Frame& frame : frames)
      std::cout << frame.milliseconds << ' ' << frame.isShown << ' ' << frame.deed << '\n';
  };
  const double start = BusyMilliseconds() - driversTime;
  Frames beginning = Play("scene 00_title\nuntil Warning");
  beginning.insert(beginning.begin(), {start, false, "before the first frame"});
  Tell(beginning);
  Play(toTheNewGame);
  Tell(Play(untilTheCurtainLifts));
  Play(fillTheHome);
  Tell(Play("wait " + std::to_string(minutes * 60)));
  std::cout << HeapMegabytes() - driversMemory << '\n';
  Play(saveAndComeBack);
  Tell(Play(untilTheCurtainLifts));
  world.Quit();
}

/// Keeps the least time of each frame.
static void Merge(Frames& best, std::istream& run) {
  size_t count = 0;
  run >> count;
  best.resize(std::max(best.size(), count), {INFINITY});
  if (count == 0 || best.size() != count) {
    std::cout << "The game failed, or went another way than the first time:\n" << std::ifstream(logFile).rdbuf();
    std::exit(1);
  }
  for (Frame& frame : best) {
    Frame again;
    run >> again.milliseconds >> again.isShown;
    std::getline(run, again.deed);
    if (again.milliseconds < frame.milliseconds) frame = again;
  }
}

static void TellWorst(Frames frames, size_t count) {
  std::ranges::sort(frames, std::greater(), &Frame::milliseconds);
  frames.resize(std::min(frames.size(), count));
  for (const Frame& frame : frames) std::printf("  %6.1f ms %s\n", frame.milliseconds, frame.deed.c_str());
}

/// On a screen that shows 60 pictures a second.
static void TellWait(const char* what, const Frames& frames) {
  double seconds = 0;
  for (const Frame& frame : frames) seconds += std::max(frame.milliseconds / 1000, frame.isShown ? 1. / 60 : 0);
  std::printf("%s: %.2f s\n", what, seconds);
  TellWorst(frames, 3);
}

int main(int count, char** words) {
  const std::string minutes = count > 1 ? words[1] : "3";
  if (count > 2) return PlayOnce(std::atof(minutes.c_str())), 0;

  setenv("SDL_NO_SIGNAL_HANDLERS", "1", 1);  // whoever ends this ends the run that is under way, too
  logFile = std::filesystem::path(words[0]).replace_filename("FullHome.log");
  Frames start, newGame, life, fullGame;
  double memory = 0;
  for (int i = 0; i < runs; ++i) {
    const std::string command = "'" + std::string(words[0]) + "' " + minutes + " once 2>'" + logFile + "'";
    std::FILE* run = popen(command.c_str(), "r");
    std::string text;
    for (int letter; (letter = std::fgetc(run)) != EOF;) text += char(letter);
    pclose(run);
    std::istringstream told(text);
    Merge(start, told);
    Merge(newGame, told);
    Merge(life, told);
    told >> memory;
    Merge(fullGame, told);
  }
  TellWait("From the start to the warning", start);
  TellWait("From Play to the lift of the curtain, in a new game", newGame);
  TellWait("The same in the full home", fullGame);

  std::vector<double> times;
  double sum = 0;
  for (const Frame& frame : life) sum += frame.milliseconds, times.push_back(frame.milliseconds);
  std::ranges::sort(times, std::greater());
  std::printf("%zu frames in the full home: %.2f ms on average, 999 of 1,000 within %.1f ms. The worst:\n",
              times.size(), sum / double(times.size()), times[times.size() / 1000]);
  TellWorst(life, 10);
  std::printf("Memory: %.0f MB\n", memory);
}
