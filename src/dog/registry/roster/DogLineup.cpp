/*
 * Keeps an ordered list of dog ids and at most one selected id, and tells listeners through
 * signals when the selection changes. Add, Remove and StepSelection go through Select, so the
 * former dog is announced before the new one. The selected id may be absent from the list while
 * its dog waits for a new body.
 */
#include "dog/registry/roster/DogLineup.h"

#include <algorithm>

bool DogLineup::Has(uint64_t dogID) const {
  return std::ranges::count(ids, dogID);
}

void DogLineup::Add(uint64_t dogID) {
  if (Has(dogID)) return;
  ids.push_back(dogID);
  // With nothing selected, `value_or` gives this very id, so the dog is selected. One that comes
  // back still selected is announced again.
  if (selectedID.value_or(dogID) == dogID) Select(dogID, false);
}

void DogLineup::Remove(uint64_t dogID, bool comesBack) {
  if (!std::erase(ids, dogID)) return;
  cocoonableIDs.erase(dogID);
  if (selectedID != dogID || comesBack) return;
  if (ids.empty()) Deselect();
  else Select(ids.front(), false);
}

void DogLineup::Select(uint64_t dogID, bool fromDoubleClick) {
  if (selectedID) deselected(*selectedID, fromDoubleClick);
  selectedID = dogID;
  selected(dogID, fromDoubleClick);
}

void DogLineup::Deselect() {
  if (const std::optional<uint64_t> former = std::exchange(selectedID, std::nullopt)) deselected(*former, false);
}

void DogLineup::StepSelection(int step) {
  if (!selectedID || ids.empty()) return;
  const int count = int(ids.size());
  const int index = int(std::ranges::find(ids, *selectedID) - ids.begin());
  // The selected dog is away for a new body, so stepping starts from an end of the list.
  if (index == count) return Select(step > 0 ? ids.front() : ids.back(), false);
  // Adding `count` keeps the sum from going negative: of three dogs, -1 from index 0 gives (0 - 1
  // + 3) % 3 = 2.
  Select(ids[(index + step + count) % count], false);
}

void DogLineup::SetCocoonable(uint64_t dogID, bool isReady) {
  if (isReady) cocoonableIDs.insert(dogID);
  else cocoonableIDs.erase(dogID);
}
