#pragma once
#include <filesystem>
#include <functional>
#include <stdexcept>
#include <string>
#include <vector>

/// The disk refused to do what was asked: it is full, the file is missing or locked, ...
struct FileError : std::runtime_error {
  using runtime_error::runtime_error;
};

/// The application's own folder on the player's device: saved games and settings. All calls name files by their name in
/// this folder and throw a FileError when the disk refuses.
class PrivateFiles {
 public:
  /// Where the folder is. Unless it is set, it is a new one that vanishes with the program, so that no test, script or
  /// tool ever touches a player's files.
  static inline std::filesystem::path folder;
  static void UsePlayersFolder();
  /// Takes the folder for this program until it ends, in whatever way. False when another one has it.
  static bool Claim();

  /// For tests: asked before each step on the disk, it answers the error with which that fails, or 0.
  enum class Step { Open, Read, Write, Sync, Rename, SyncFolder, Delete };
  static inline std::function<int(Step)> trouble;

  /// The names of all files that fit a pattern like "Save*.dat", sorted.
  static std::vector<std::string> List(const std::string& pattern);
  static bool Exists(const std::string& name);
  static std::string Read(const std::string& name);

  /// Whatever happens on the way, the file holds either all of the new bytes or what it held before.
  static void Write(const std::string& name, const std::string& bytes);
  static constexpr const char* unfinished = ".new";  // ends its name on the way

  // These replace a file that has the new name already. When they return, the new name is on the disk itself.
  static void Copy(const std::string& name, const std::string& newName);
  static void Move(const std::string& name, const std::string& newName);

  static void Delete(const std::string& name);
};
