/*
 * Gives the slot folder's kill check a count of ten thousand.
 */
#include "persistence/saving/SlotFolder.h"

TEST_F(SlotFolder, TenThousandKillsLoseNoGame) {
  KillWhileSaving(10'000);
}
