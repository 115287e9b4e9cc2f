/*
 * Reads the program's arguments into Options, or prints the help and ends the program when they
 * make no sense. Read goes through them once, treating --help and --phone as words that stand
 * alone and the others as a name followed by a value.
 */
#include "app/developer/Options.h"

#include <cstdio>
#include <cstdlib>
#include <string_view>

static constexpr const char* help = R"(Starts the game. For developers:

  --scene NAME     begins with that scene of data/scenes or data/developer/scenes
  --size WxH       sets the size of the window in pixels
  --seed N         makes all chance the same each time
  --phone          behaves as the mobile build: in Chinese, without a log, with videos between screens

With one of these it plays without a display, as fast as it can, and ends with 1 if it logged an error:

  --for SECONDS    plays that much game time
  --picture FILE   saves the last frame as PNG
  --script FILE    plays by a script; tests/play/README.md tells how to write one
  --files FOLDER   keeps saved games and settings there, and not in a new folder that vanishes afterwards
)";

[[noreturn]] static void Explain(int exitCode) {
  // Help that was asked for goes to the standard output; after a mistake it goes to the error
  // stream, with a code other than 0.
  std::fputs(help, exitCode ? stderr : stdout);
  std::exit(exitCode);
}

Options Options::Read(int count, char** words) {
  // Keeps all words, the program's own name included, while the reading starts after that.
  Options options{.words = {words, words + count}};
  for (int i = 1; i < count; ++i) {
    const std::string_view name = words[i];
    if (name == "--help") Explain(0);
    if (name == "--phone") {
      options.isPhone = true;
      continue;
    }
    // Moves on to the value. A name at the very end has none, which counts as a mistake.
    if (++i == count) Explain(2);
    const char* value = words[i];
    // The last branch catches unknown names as well as a bad size: 800x600 fills both numbers,
    // while 800 fills only one and brings up the help. The other numbers are not checked, and a
    // seed that is no number becomes 0.
    if (name == "--scene") options.scene = value;
    else if (name == "--seed") options.seed = std::strtoull(value, nullptr, 10);
    else if (name == "--for") options.seconds = std::strtof(value, nullptr);
    else if (name == "--picture") options.picture = value;
    else if (name == "--script") options.script = value;
    else if (name == "--restarts") options.restarts = std::atoi(value);
    else if (name == "--files") options.files = value;
    else if (name != "--size" || std::sscanf(value, "%dx%d", &options.width, &options.height) != 2) Explain(2);
  }
  return options;
}
