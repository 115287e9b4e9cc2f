#pragma once
#include <filesystem>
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
  /// Where the folder is; empty until the system is asked. Tests point it elsewhere.
  static inline std::filesystem::path folder;

  /// The names of all files that fit a pattern like "Save*.dat", sorted.
  static std::vector<std::string> List(const std::string& pattern);
  static bool Exists(const std::string& name);
  static std::string Read(const std::string& name);

  /// Whatever happens on the way, the file holds either all of the new bytes or what it held before.
  static void Write(const std::string& name, const std::string& bytes);

  // These replace a file that has the new name already.
  static void Copy(const std::string& name, const std::string& newName);
  static void Move(const std::string& name, const std::string& newName);

  static void Delete(const std::string& name);
};
