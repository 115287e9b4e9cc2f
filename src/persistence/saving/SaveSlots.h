#pragma once
#include <optional>
#include <string>
#include <vector>

struct PlayerData;
struct SaveFile;

/// The saved games in the private folder. A slot is known by the name of its file, with a "/" in front.
class SaveSlots {
 public:
  static constexpr const char* saveGameFilename = "/pipplekinsData_";  // followed by the slot's number
  static constexpr const char* fileTypeName = ".dat";

  /// By their numbers. Copies that a save has left behind are no slots.
  static std::vector<std::string> GetAllSaveFilePaths();
  /// The bare `saveGameFilename`, which names no file, when there is no slot.
  static std::string GetFirstFileName();
  /// One above the highest number.
  static std::string GetNewFileName();

  /// Nothing when the disk refuses.
  static std::optional<std::string> CreateNewFile(const std::string& newPlayerName);
  /// Its copies too. False when it is still there.
  static bool DeleteSaveFile(const std::string& fileName);

  /// A damaged slot is put right from the copy that a broken-off save has left, if that reads whole. Otherwise it reads
  /// as nothing. Throws a FileError when the disk refuses.
  static std::optional<SaveFile> Read(const std::string& fileName);

  /// What the screen of slots shows. All of it says "ERROR" for a slot that cannot be read.
  struct FileInfo {
    std::string fileName, numberOfDogs, playTime;
    bool isReadable;
  };
  static FileInfo GetFileInfoForSaveFile(const std::string& filePath);
  static std::optional<PlayerData> GetDataForFile(const std::string& fileName);
  static bool IsNewSave(const std::string& fileName);

  // --- the files around a slot

  static std::string WithoutExtension(const std::string& fileName);
  /// Holds the game as it was, while a save is under way.
  static std::string TemporaryCopyOf(const std::string& fileName);
  /// Keeps what a failed save had written.
  static std::string RestoreCopyOf(const std::string& fileName);
  /// For the log.
  static std::string FullPath(const std::string& fileName);
};
