/*
 * Reads arbitrary bytes as dog codes and traps when a round trip loses something. The mutator
 * replaces short inputs with a real unscrambled code and leaves longer ones to the library's own
 * mutations. An input is read as it stands and again after scrambling; a code that reads is then
 * written and read once more.
 */
#include <cstring>

#include "dog/genome/MasterDogGene.h"
#include "dog/registry/codes/DogCode.h"
#include "engine/base/Log.h"
#include "engine/resources/Data.h"

extern "C" size_t LLVMFuzzerMutate(uint8_t* data, size_t size, size_t largest);

static SaveableDog DogOf(const DogCode& code) {
  SaveableDog dog;
  dog.dogGene = code.gene;
  SaveableDoggyBrain& brain = dog.brain.emplace();
  brain.dogAge = code.age;
  brain.dogAgeProgress = code.ageProgress;
  brain.endOfLifeModifier = code.endOfLifeModifier;
  brain.lifeExtension = code.lifeExtension;
  brain.personality = code.personality;
  return dog;
}

/// Begins with the codes of real dogs, not scrambled, so that damage hits single fields.
extern "C" size_t LLVMFuzzerCustomMutator(uint8_t* data, size_t size, size_t largest, unsigned seed) {
  if (size > 100) return LLVMFuzzerMutate(data, size, largest);
  Random random(seed);
  MasterDogGene gene;
  gene.MapDogGene(nullptr, true, true, random);
  const std::string code = Unscramble(*DogCode::Write(DogOf({.gene = gene.GetSaveableDogGene(), .ageProgress = 1.5f})));
  const std::string kept = (seed % 2 ? code : "^^" + code.substr(5)).substr(0, largest);  // with and without a version
  std::memcpy(data, kept.data(), kept.size());
  return kept.size();
}

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  Log::isPrinted = false;
  Log::Clear();
  const std::string text(reinterpret_cast<const char*>(data), size);
  DogCode::Read(text);
  // Where char is signed, bytes from 128 on are negative, so only plain ASCII is held to the exact
  // round trip.
  const bool isWhole = std::ranges::all_of(text, [](char c) { return c >= 0; });  // others may fall apart when damaged
  if (isWhole && Unscramble(Scramble(text)) != text) __builtin_trap();
  std::optional<DogCode> code = DogCode::Read(Scramble(text));
  // Only the current gene version is held to the comparison below.
  if (!code || code->gene.geneVersion != currentGeneticVersion) return 0;
  const std::optional<DogCode> again = DogCode::Read(*DogCode::Write(DogOf(*code)));
  // Genes are compared as JSON, so a difference in any field that it writes shows.
  if (!again || ToJson(DogOf(*again).dogGene) != ToJson(code->gene) || again->age != code->age) __builtin_trap();
  return 0;
}
