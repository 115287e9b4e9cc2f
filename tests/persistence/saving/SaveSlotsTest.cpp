/*
 * Breaks saving at each of its steps and looks at what the slot holds afterwards.
 * PrivateFiles::trouble is asked before the steps of file work and can answer with an error number
 * or kill the process. Each game carries a counter, so reading the slot tells whether the old or
 * the new one is there. The last two tests deal with the names and order of slots and with
 * recovery from a copy.
 */
#include "persistence/saving/SlotFolder.h"

#include <sys/wait.h>
#include <unistd.h>

#include <csignal>

using testing::ElementsAre;
using Step = PrivateFiles::Step;

TEST_F(SlotFolder, ASaveThatDiesAtAnyStepLeavesTheOldGameOrTheNewOne) {
  ASSERT_TRUE(Save(1));
  int deaths = 0, newOnes = 0;
  // Each round lets the child die one step later than the round before. The loop ends with the
  // first child that gets through all its steps.
  for (bool isDead = true; isDead; deaths += isDead) {
    // Read anew in each round, because a save that died late may already have put the new game in
    // place.
    const uint64_t before = SavedNumber();
    const pid_t child = fork();
    ASSERT_GE(child, 0);
    if (child == 0) {
      // The counter lives in the lambda and starts at 0 in each child. SIGKILL ends the child at
      // once, so no destructor can tidy up.
      PrivateFiles::trouble = [=, step = 0](Step) mutable { return step++ == deaths ? raise(SIGKILL) : 0; };
      Save(before + 1);
      // Leaves without running the rest of the tests a second time in the child.
      _exit(0);
    }
    int status = 0;
    waitpid(child, &status, 0);
    isDead = WIFSIGNALED(status);
    ASSERT_THAT(SaveSlots::GetAllSaveFilePaths(), ElementsAre(slot));
    ASSERT_THAT(SavedNumber(), testing::AnyOf(before, before + 1)) << "at step " << deaths;
    newOnes += SavedNumber() != before;
  }
  // The child that survives adds at most one, so more than one means that some save that died had
  // already put its game in place.
  EXPECT_GT(newOnes, 1) << "of " << deaths << " saves that died";
  EXPECT_GT(deaths, newOnes);
}

TEST_F(SlotFolder, WhicheverStepFailsTheSlotHoldsWhatTheAnswerSays) {
  ASSERT_TRUE(Save(1));
  int steps = 0;
  // An undisturbed save is counted first, which gives the number of steps to fail one by one.
  PrivateFiles::trouble = [&](Step) {
    ++steps;
    return 0;
  };
  ASSERT_TRUE(Save(2));
  PrivateFiles::trouble = nullptr;
  for (int failing = 0; failing < steps; ++failing) {
    const uint64_t before = SavedNumber();
    // Just one call fails, so a save that tries again may still succeed. Either outcome is fine as
    // long as the answer matches the slot.
    PrivateFiles::trouble = [failing, step = 0](Step) mutable { return step++ == failing ? EIO : 0; };
    const bool isSaved = Save(before + 1);
    PrivateFiles::trouble = nullptr;
    // A true answer adds 1: with 5 before, the slot must hold 6 after a success and 5 after a
    // failure.
    EXPECT_EQ(SavedNumber(), before + isSaved) << "step " << failing;
  }
}

TEST_F(SlotFolder, ADiskThatKeepsRefusingLeavesTheSlotAsItWas) {
  ASSERT_TRUE(Save(1));
  for (const Step refused : {Step::Write, Step::Sync, Step::Rename, Step::SyncFolder, Step::Read})
    for (const int spared : {0, 1}) {  // from the start, or only once the copy is made
      PrivateFiles::trouble = [=, seen = 0](Step step) mutable {
        // The count goes up only at the refused kind of step. With 1 spared, the first such step
        // goes through and all later ones fail.
        return step == refused && seen++ >= spared ? ENOSPC : 0;
      };
      EXPECT_FALSE(Save(2));
      PrivateFiles::trouble = nullptr;
      EXPECT_EQ(SavedNumber(), 1) << int(refused) << " " << spared;
    }
  EXPECT_TRUE(Log::Has("Exception while reading serialized file during test"));
  EXPECT_TRUE(PrivateFiles::Exists("pipplekinsData_0_tempCopy_backup.bak"));

  PrivateFiles::trouble = [](Step step) { return step == Step::SyncFolder ? EIO : 0; };
  EXPECT_FALSE(SaveSlots::CreateNewFile("Second"));
  // The slot that could not be made must not show up in the list either.
  EXPECT_THAT(SaveSlots::GetAllSaveFilePaths(), ElementsAre(slot));
}

TEST_F(SlotFolder, SlotsGoByTheirNumbersAndCopiesAreNone) {
  EXPECT_EQ(SaveSlots::GetFirstFileName(), "/pipplekinsData_");
  EXPECT_EQ(SaveSlots::CreateNewFile("First"), slot);
  for (const char* name : {"10.dat", "5.dat", "11_tempCopy.dat", "10_tempCopy.dat", "10_tempCopy_backup.bak"})
    PrivateFiles::Write(std::string("pipplekinsData_") + name, "from nowhere");
  // Sorted by number, as text order would put 10 before 5. The copies are passed over.
  EXPECT_THAT(SaveSlots::GetAllSaveFilePaths(), ElementsAre(slot, "/pipplekinsData_5.dat", "/pipplekinsData_10.dat"));
  EXPECT_EQ(SaveSlots::GetFileInfoForSaveFile("/pipplekinsData_5.dat").fileName, "ERROR");
  // One more than the highest slot, not the first gap. The stray 11_tempCopy.dat does not count as
  // a slot.
  EXPECT_EQ(SaveSlots::CreateNewFile("Next"), "/pipplekinsData_11.dat");
  EXPECT_TRUE(SaveSlots::DeleteSaveFile("/pipplekinsData_10.dat"));
  // Deleting slot 10 takes its copy and its backup along, and the stray copy of 11 is gone too.
  EXPECT_THAT(PrivateFiles::List("pipplekinsData_1*"), ElementsAre("pipplekinsData_11.dat"));
}

TEST_F(SlotFolder, ASlotThatIsCutShortComesBackFromItsCopy) {
  ASSERT_TRUE(Save(4));
  const std::string whole = PrivateFiles::Read(slot);
  PrivateFiles::Write(slot, whole.substr(0, whole.size() / 2));
  EXPECT_EQ(SavedNumber(), 0);
  PrivateFiles::Write(SaveSlots::TemporaryCopyOf(slot), whole);
  EXPECT_EQ(SavedNumber(), 4);
  // Reading does more than answer from the copy: it also puts the slot itself right again.
  EXPECT_EQ(PrivateFiles::Read(slot), whole);
}
