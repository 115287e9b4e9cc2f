#pragma once
#include <algorithm>
#include <vector>

#include "core/util/LockReason.h"

/// The reasons for which something is locked. Each holder gives back the one that it took.
class LockSet {
 public:
  bool IsLocked() const { return !reasons.empty(); }
  bool Has(LockReason reason) const { return std::ranges::count(reasons, reason) > 0; }

  /// False when the reason is held already.
  bool Add(LockReason reason) {
    if (Has(reason)) return false;
    reasons.push_back(reason);
    return true;
  }
  /// False when it was not held.
  bool Remove(LockReason reason) { return std::erase(reasons, reason) > 0; }

 private:
  std::vector<LockReason> reasons;
};
