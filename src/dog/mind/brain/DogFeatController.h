#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <vector>

class Random;

struct FeatStruct {
  std::string featText;
  std::optional<uint64_t> featOwnerUID;
};

/// Tallies of notable deeds, by dog. They last as long as the program runs and are not saved.
class DogFeatController {
 public:
  static void ReportEggsLaidFeatProgress(uint64_t dogID, int count) { Report(eggs, dogID, count); }
  static void ReportSleepFeatProgress(uint64_t dogID, int minutes) { Report(sleep, dogID, minutes); }
  static void ReportPoopFeatProgress(uint64_t dogID, int count) { Report(poop, dogID, count); }
  static void ReportAnxiousFeatProgress(uint64_t dogID, int count) { Report(anxious, dogID, count); }

  /// The best feat of each kind, in random order, and no dog twice.
  static std::vector<FeatStruct> GetRandomGoodFeats(Random& random);
  /// Forgets all.
  static void OnWorkStart();

 private:
  struct Tally {
    uint64_t dogID;
    int count;
  };
  using Tallies = std::vector<Tally>;  // in the order of the first reports, which decides ties
  static void Report(Tallies& tallies, uint64_t dogID, int amount);

  static inline Tallies eggs, sleep, poop, anxious;
};
