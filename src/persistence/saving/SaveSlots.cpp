/*
 * Names, lists, makes, deletes and reads the slot files in the private folder. The listing sorts
 * slots by the number in their names, and both the first and the next free name are taken from it.
 * Reading goes through `Read`, which falls back on the temporary copy of a slot, and through
 * `Peek`, which turns exceptions into a logged empty result for the callers that feed menus. A
 * slot and the files around it share one stem, so deletion finds the copies by that stem.
 */
#include "persistence/saving/SaveSlots.h"

#include <charconv>

#include "engine/resources/PrivateFiles.h"
#include "persistence/records/BinaryRecords.h"
#include "persistence/records/SaveFile.h"
#include "persistence/saving/SafeWrite.h"

static const std::string slotPrefix = SaveSlots::saveGameFilename;
static const std::string copyExtension = "_tempCopy", backupExtension = "_backup", backupTypeName = ".bak";

// --- names

std::string SaveSlots::WithoutExtension(const std::string& fileName) {
  return fileName.ends_with(fileTypeName) ? fileName.substr(0, fileName.rfind(fileTypeName)) : fileName;
}
// "/pipplekinsData_3.dat" gives "/pipplekinsData_3_tempCopy.dat". It still ends like a slot, which
// is why the listing has to sort it out by name.
std::string SaveSlots::TemporaryCopyOf(const std::string& fileName) {
  return WithoutExtension(fileName) + copyExtension + fileTypeName;
}
// "/pipplekinsData_3.dat" gives "/pipplekinsData_3_tempCopy_backup.bak". The other ending keeps it
// out of the list of slots.
std::string SaveSlots::RestoreCopyOf(const std::string& fileName) {
  return WithoutExtension(fileName) + copyExtension + backupExtension + backupTypeName;
}
std::string SaveSlots::FullPath(const std::string& fileName) {
  return PrivateFiles::folder.string() + fileName;
}

/// 0 for a name without one.
static int SlotNumber(const std::string& fileName) {
  // The digits must reach right up to the dot, so "_12.dat" is 12 and "_12b.dat" is 0. Digits too
  // many for an int leave `number` at 0 as well.
  const char* end = fileName.data() + fileName.find('.');
  int number = 0;
  return std::from_chars(fileName.data() + slotPrefix.size(), end, number).ptr == end ? number : 0;
}

static std::vector<std::string> SlotsAndCopies() {
  // The folder is searched without the leading "/", which is then put back, as slots are known by
  // it everywhere else.
  std::vector<std::string> names = PrivateFiles::List(slotPrefix.substr(1) + "*");
  for (std::string& name : names) name.insert(0, "/");
  return names;
}

std::vector<std::string> SaveSlots::GetAllSaveFilePaths() {
  std::vector<std::string> names = SlotsAndCopies();
  std::erase_if(names, [](const std::string& name) {
    return !name.ends_with(fileTypeName) || name.ends_with(copyExtension + fileTypeName);
  });
  // Sorted as numbers, so that 10 comes after 9 and not after 1. `GetNewFileName` relies on the
  // highest being last.
  std::ranges::stable_sort(names, {}, SlotNumber);
  return names;
}

std::string SaveSlots::GetFirstFileName() {
  const std::vector<std::string> names = GetAllSaveFilePaths();
  return names.empty() ? slotPrefix : names.front();
}

std::string SaveSlots::GetNewFileName() {
  const std::vector<std::string> names = GetAllSaveFilePaths();
  // With slots 0, 1 and 4 the next is 5, as gaps are not filled; with none it is 0. The 64 bits
  // leave room for one more after the highest int.
  const int64_t highest = names.empty() ? -1 : std::max(SlotNumber(names.back()), -1);
  for (int64_t number = highest + 1;; ++number) {  // a number too high to be read must not lose its game
    const std::string name = slotPrefix + std::to_string(number) + fileTypeName;
    if (!PrivateFiles::Exists(name)) return name;
  }
}

// --- making and deleting

std::optional<std::string> SaveSlots::CreateNewFile(const std::string& newPlayerName) {
  const std::string name = GetNewFileName();
  SafeWrite write(name, {.fileName = newPlayerName}, "CreateNewFile()");
  SafeWrite::Outcome outcome = write.Try();
  while (outcome == SafeWrite::Outcome::TryAgain) outcome = write.Try();
  return outcome == SafeWrite::Outcome::Saved ? std::optional(name) : std::nullopt;
}

bool SaveSlots::DeleteSaveFile(const std::string& fileName) {
  // A slot that is already gone counts as deleted.
  if (!PrivateFiles::Exists(fileName)) {
    Log::Error("No file found for: " + fileName);
    return true;
  }
  try {
    // The copies go first, or they might turn up in the next slot of that number.
    for (const std::string& name : SlotsAndCopies())
      if (name.starts_with(WithoutExtension(fileName) + copyExtension) || name == fileName + PrivateFiles::unfinished)
        PrivateFiles::Delete(name);
    PrivateFiles::Delete(fileName);
  } catch (const FileError& problem) {
    Log::Error(problem.what());
  }
  // The disk decides the result, not the course of the deletion. When a copy cannot be deleted,
  // the slot itself is not reached and this is false.
  return !PrivateFiles::Exists(fileName);
}

// --- reading

static std::optional<SaveFile> ReadWhole(const std::string& fileName) {
  std::optional<SaveFile> file = FromBinary<SaveFile>(PrivateFiles::Read(fileName), fileName);
  // A file that decodes but holds no player data counts as unreadable, so callers may use
  // `mainData` without a look.
  if (file && !file->mainData) file.reset();
  return file;
}

std::optional<SaveFile> SaveSlots::Read(const std::string& fileName) {
  std::optional<SaveFile> file = ReadWhole(fileName);
  const std::string copy = TemporaryCopyOf(fileName);
  // The copy is tried when the slot itself does not read, and `file` then holds what the copy
  // gave. `Restore` runs after the copy has proved readable, so a bad copy never replaces
  // anything.
  if (file || !PrivateFiles::Exists(copy) || !(file = ReadWhole(copy))) return file;
  Log::Warning("Restoring " + fileName + " from its temporary copy.");
  SafeWrite::Restore(fileName);
  return file;
}

static std::optional<SaveFile> Peek(const std::string& fileName, const std::string& what) {
  try {
    if (std::optional<SaveFile> file = SaveSlots::Read(fileName)) return file;
  } catch (const std::exception& problem) {
    Log::Error(problem.what());
  }
  Log::Error("Something went wrong while trying to grab " + what + ": " + SaveSlots::FullPath(fileName));
  return std::nullopt;
}

SaveSlots::FileInfo SaveSlots::GetFileInfoForSaveFile(const std::string& filePath) {
  const std::optional<SaveFile> file = Peek(filePath, "save file info for");
  if (!file) return {"ERROR", "ERROR", "ERROR", false};
  const PlayerData& data = *file->mainData;
  return {file->fileName, std::to_string(data.dogs ? data.dogs->dogs.size() : 0),
          data.dateTime.value_or(SaveableDateTime()).GetFormattedTime(), true};
}

std::optional<PlayerData> SaveSlots::GetDataForFile(const std::string& fileName) {
  // A missing slot gives nothing without an error in the log; `Peek` would report one.
  std::optional<SaveFile> file = PrivateFiles::Exists(fileName) ? Peek(fileName, "data for file") : std::nullopt;
  return file ? std::move(file->mainData) : std::nullopt;
}

bool SaveSlots::IsNewSave(const std::string& fileName) {
  const std::optional<PlayerData> data = GetDataForFile(fileName);
  // A slot that is missing or unreadable counts as new, too.
  return !data || data->newSave;
}
