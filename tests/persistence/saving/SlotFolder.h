#pragma once
#include <gmock/gmock.h>

#include "engine/base/Log.h"
#include "engine/resources/PrivateFiles.h"
#include "persistence/records/SaveFile.h"
#include "persistence/saving/SafeWrite.h"
#include "persistence/saving/SaveSlots.h"

/// An empty private folder, and games that tell by their counter which one they are.
struct SlotFolder : testing::Test {
  SlotFolder() {
    Log::isPrinted = false;
    Log::Clear();
    for (const std::string& name : PrivateFiles::List("*")) PrivateFiles::Delete(name);
  }
  ~SlotFolder() override { PrivateFiles::trouble = nullptr; }

  static inline const std::string slot = "/pipplekinsData_0.dat";

  static bool Save(uint64_t number) {
    SaveFile game;
    game.mainData->IDCounter = number;
    game.mainData->dogs.emplace().dogs.resize(20 + number % 7);
    SafeWrite write(slot, game, "test");
    SafeWrite::Outcome outcome = write.Try();
    while (outcome == SafeWrite::Outcome::TryAgain) outcome = write.Try();
    return outcome == SafeWrite::Outcome::Saved;
  }
  /// 0 when there is none that reads.
  static uint64_t SavedNumber() { return SaveSlots::GetDataForFile(slot).value_or(PlayerData()).IDCounter; }
};
