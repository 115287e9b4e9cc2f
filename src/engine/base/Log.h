#pragma once
#include <deque>
#include <functional>
#include <string>
#include <string_view>

/// What the game reports: fixed English sentences at three levels. The last ones are kept, so that a test can ask for
/// them. Call it from the main thread only.
class Log {
 public:
  enum class Level { Info, Warning, Error };
  struct Line {
    Level level;
    std::string text;
  };

  static void Info(std::string_view text) { Add(Level::Info, text); }
  static void Warning(std::string_view text) { Add(Level::Warning, text); }
  static void Error(std::string_view text) { Add(Level::Error, text); }

  /// Whether any line that is still kept holds these words.
  static bool Has(std::string_view words);
  static void Clear() { lines.clear(); }

  /// The latest lines, oldest first.
  static inline std::deque<Line> lines;

  /// Lines go to the standard error stream as well. Tests that provoke errors switch it off.
  static inline bool isPrinted = true;
  /// Switched off, nothing is printed or kept.
  static inline bool isOn = true;

  /// Is told each line as it comes, also while the log is off.
  static inline std::function<void(const Line&)> listener;

 private:
  static void Add(Level level, std::string_view text);
};
