#pragma once
#include <string>

struct SaveFile;

/// One save on its way to the disk: the slot is copied, replaced and read back, and only then is the copy given up.
/// Each step replaces a file as a whole, so that the slot holds the old game or the new one whenever the program dies.
/// A save that fails leaves the slot as it was.
class SafeWrite {
 public:
  static constexpr int numFileReadTries = 20;  // of the write, and of the read-back
  static constexpr float secondsBetweenTries = 0.05f;

  /// `caller` is for the log.
  SafeWrite(std::string fileName, const SaveFile& game, std::string caller);

  enum class Outcome { Saved, TryAgain, Failed };
  /// Goes on as far as the disk allows.
  Outcome Try();

  /// Puts the temporary copy in the slot's place, and keeps what was there as the restore copy.
  static void Restore(const std::string& fileName);

 private:
  enum class Phase { Copy, Write, ReadBack };
  bool CreateBackupFile();
  void ReadBack() const;
  Outcome HandleSaveFlowException(const std::exception& problem);
  Outcome OnSaveFlowSuccess();
  std::string During() const;

  const std::string fileName, bytes, caller;
  const bool isNewSlot;
  Phase phase = Phase::Copy;
  int failedTries = 0;
};
