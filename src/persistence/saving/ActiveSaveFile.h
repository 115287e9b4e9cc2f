#pragma once
#include "core/registry/Global.h"

struct SaveFile;

/// Names the save slot that is being played. It lives on while scenes come and go.
class ActiveSaveFile : public Component {
 public:
  static constexpr GlobalObject slot = GlobalObject::SAVE_FILE_HOLDER;

  std::string activeSaveFile;  // none when empty
  FIELDS(activeSaveFile)

  /// The slot with the lowest number when none was chosen.
  std::string GetActiveSaveFile() const;
  void SetActiveSaveFile(const std::string& fileName) { activeSaveFile = fileName; }

  /// A game that the disk would not take on the way home. The next scene loads it in place of the slot.
  std::shared_ptr<SaveFile> unsavedGame;
  /// The term of what the player is told when the next curtain is up.
  std::string notice;
};
