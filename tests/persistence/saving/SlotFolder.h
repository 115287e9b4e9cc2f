#pragma once
#include <gmock/gmock.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>

#include "engine/base/Log.h"
#include "engine/base/Random.h"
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

  /// Each kill comes at a random moment of the time that a save takes, up to half as much again.
  static void KillWhileSaving(int kills) {
    Random random(7);
    ASSERT_TRUE(Save(1));
    const auto begin = std::chrono::steady_clock::now();
    ASSERT_TRUE(Save(2));
    const std::chrono::duration<float, std::micro> oneSave = std::chrono::steady_clock::now() - begin;
    int newOnes = 0, brokenOff = 0;
    for (int i = 0; i < kills; ++i) {
      const uint64_t before = SavedNumber();
      int started[2];
      ASSERT_EQ(pipe(started), 0);
      const pid_t child = fork();
      ASSERT_GE(child, 0);
      if (child == 0) {
        close(started[1]);
        Save(before + 1);
        _exit(0);
      }
      close(started[1]);
      char nothing;
      ASSERT_EQ(read(started[0], &nothing, 1), 0);
      close(started[0]);
      usleep(useconds_t(random.Between(0, 1.5f) * oneSave.count()));
      kill(child, SIGKILL);
      int status = 0;
      waitpid(child, &status, 0);
      brokenOff += WIFSIGNALED(status);
      ASSERT_THAT(SaveSlots::GetAllSaveFilePaths(), testing::ElementsAre(slot));
      ASSERT_THAT(SavedNumber(), testing::AnyOf(before, before + 1)) << "after kill " << i;
      newOnes += SavedNumber() != before;
    }
    std::printf("%d kills, %d inside the save; %d left the new game.\n", kills, brokenOff, newOnes);
  }
};
