#pragma once
#include <optional>
#include <string>
#include <string_view>

#include "persistence/records/DogRecords.h"

// Genomes in a quarter of their length, for save files and dog codes. Runs of zeros become one small letter, other bits
// hexadecimal digits, and a "|" with the two characters after it one of the letters from G to S.

std::string GeneticEncode(std::string_view bits);

/// Nothing for a text that no genome packs to.
std::optional<std::string> GeneticDecode(std::string_view text);

/// Trait strings are packed as bits: "a" is 0, "A" is 1.
std::string EncodeTraits(std::string_view letters);
std::optional<std::string> DecodeTraits(std::string_view text);

/// Packs the genome of a stored dog, and unpacks it, in place. Damaged genes are logged and left out.
void PackGenes(SaveableDogGene& gene);
void UnpackGenes(SaveableDogGene& gene);
