/*
 * Carries one save to the disk in steps that can be resumed. The constructor turns the game into
 * bytes once, so that every try writes the same game. Try then moves through copying, writing and
 * reading back, and a repeated call picks up at the phase that was reached. The ending either
 * drops the temporary copy or uses it to bring the old game back.
 */
#include "persistence/saving/SafeWrite.h"

#include "engine/resources/PrivateFiles.h"
#include "persistence/records/BinaryRecords.h"
#include "persistence/records/SaveFile.h"
#include "persistence/saving/SaveSlots.h"

/// For a step whose failure changes nothing about the outcome.
static void Attempt(const Callback& step) {
  try {
    step();
  } catch (const FileError& problem) {
    Log::Warning(problem.what());
  }
}

static void DeleteIfThere(const std::string& name) {
  if (PrivateFiles::Exists(name)) PrivateFiles::Delete(name);
}

// Whether the slot is new must be settled here, because after the write the file exists either
// way.
SafeWrite::SafeWrite(std::string slot, const SaveFile& game, std::string caller)
    : fileName(std::move(slot)),
      bytes(ToBinary(game)),
      caller(std::move(caller)),
      isNewSlot(!PrivateFiles::Exists(fileName)) {}

SafeWrite::Outcome SafeWrite::Try() {
  if (phase == Phase::Copy) {
    // Nothing has touched the slot yet, so this failure needs no restoring.
    if (!CreateBackupFile()) return Outcome::Failed;
    phase = Phase::Write;
  }
  try {
    if (phase == Phase::Write) {
      PrivateFiles::Write(fileName, bytes);
      phase = Phase::ReadBack;
      // The read-back gets its own full count of tries, and from here on a retry no longer writes.
      failedTries = 0;
    }
    ReadBack();
  } catch (const FileError& problem) {
    Log::Warning("IO Exception " + During() + ". Retrying.");
    // With a limit of 20, failures 1 to 19 ask for another try and the 20th gives up. Other
    // exceptions, such as a mismatch in ReadBack, end the save at once.
    return ++failedTries < numFileReadTries ? Outcome::TryAgain : HandleSaveFlowException(problem);
  } catch (const std::exception& problem) {
    return HandleSaveFlowException(problem);
  }
  return OnSaveFlowSuccess();
}

bool SafeWrite::CreateBackupFile() {
  const std::string copy = SaveSlots::TemporaryCopyOf(fileName);
  try {
    if (isNewSlot) DeleteIfThere(copy);  // of a game that is gone
    else PrivateFiles::Copy(fileName, copy);
    return true;
  } catch (const std::exception& problem) {
    Log::Error("Error creating backup file. Aborting.");
    Log::Error(problem.what());
    Log::Error("Something went wrong during saving.");
    return false;
  }
}

void SafeWrite::ReadBack() const {
  const std::string written = PrivateFiles::Read(fileName);
  if (written != bytes || !FromBinary<SaveFile>(written, fileName))
    throw std::runtime_error(fileName + " does not hold the game that was written.");
}

std::string SafeWrite::During() const {
  return (phase == Phase::ReadBack ? "while reading serialized file during " : "during ") + caller;
}

SafeWrite::Outcome SafeWrite::HandleSaveFlowException(const std::exception& problem) {
  Log::Error("Exception " + During());
  Log::Error(problem.what());
  Log::Error("Something went wrong during saving.");
  // A new slot has no old game to return to, so whatever was written is removed.
  if (isNewSlot) Attempt([&] { DeleteIfThere(fileName); });
  else Restore(fileName);
  return Outcome::Failed;
}

void SafeWrite::Restore(const std::string& fileName) {
  // Copied, not moved aside: there must be no moment without the slot.
  Attempt([&] { PrivateFiles::Copy(fileName, SaveSlots::RestoreCopyOf(fileName)); });
  // The move uses up the temporary copy.
  Attempt([&] { PrivateFiles::Move(SaveSlots::TemporaryCopyOf(fileName), fileName); });
}

SafeWrite::Outcome SafeWrite::OnSaveFlowSuccess() {
  Attempt([&] { DeleteIfThere(SaveSlots::TemporaryCopyOf(fileName)); });
  Log::Info("Save complete");
  Log::Info(SaveSlots::FullPath(SaveSlots::WithoutExtension(fileName)));
  return Outcome::Saved;
}
