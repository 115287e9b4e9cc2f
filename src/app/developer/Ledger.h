#pragma once
#include <map>
#include <string>

#include "engine/scene/World.h"

/// Keeps an eye on what must never be lost or doubled, while somebody plays at random.
class Ledger {
 public:
  explicit Ledger(World& world) : world(world) {}

  /// What is wrong by now, one sentence each. To be asked each frame.
  std::string Faults();

 private:
  std::string FaultsOfDogs();
  std::string FaultsOfCores();

  World& world;
  std::map<uint64_t, double> missedSince;  // dogs that should be in the world, by their ids
};
