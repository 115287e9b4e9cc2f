#pragma once
#include "dog/mind/brain/DogAge.h"
#include "persistence/records/DogRecords.h"

/// A dog as players hand it to each other: one line of text, to copy and to paste.
struct DogCode {
  SaveableDogGene gene;  // of the version in which the code was made
  DogAge age = DogAge::ADULT;
  float ageProgress = 0;        // seconds
  float endOfLifeModifier = 0;  // seconds
  float lifeExtension = 0;      // seconds
  SaveableDogPersonality personality;

  /// Nothing, and an error, for a dog whose genome is out of date.
  static std::optional<std::string> Write(const SaveableDog& dog);

  /// Reads the codes of all releases. The text may be anything: nothing comes back for what is no dog. What older codes
  /// do not tell about the personality is taken from `fresh`.
  static std::optional<DogCode> Read(std::string_view text, const SaveableDogPersonality& fresh = {});
};

/// Makes a text look like nonsense, by swaps of its characters that depend on nothing but itself.
std::string Scramble(std::string_view text);
std::string Unscramble(std::string_view text);
