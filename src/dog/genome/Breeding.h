#pragma once
#include "dog/genome/GenomeLayout.h"
#include "engine/base/Random.h"

// How genomes change from one generation to the next. All of this works on plain texts. The order of the random draws
// is fixed: the same source of chance gives the same pups.

inline constexpr float crossoverRate = 0.7f;
inline constexpr float mutationRate = 0.0075f;           // of each bit
inline constexpr float superMutationRate = 0.05f;        // of each genome
inline constexpr float maxDomRecMutationRate = 0.0075f;  // of each letter, when a line has lost all stability

/// A pup's genome: stretches of both parents' or, now and then, a copy of one.
std::string Breed(std::string_view a, std::string_view b, Random& random);

/// Takes turns between both parents, cutting at random places. Growing parts of different lengths are cut at the same
/// bit where they can be; no part is ever left empty.
std::string CrossoverGenes(std::string_view a, std::string_view b, Random& random);

/// For one stretch of a crossing: moves up to `limit` characters from `donor` to `child` and takes `follower` to the
/// same place of the genome.
void CrossoverGenesInternal(int limit, std::string_view& donor, std::string_view& follower, std::string& child);

/// A pup's traits: of every pair, one letter from each parent. The less stable the line, from 1 down to 0, the more
/// letters change by themselves.
std::string BreedDomRecGenes(std::string_view a, std::string_view b, float stability, Random& random);

/// Flips a bit here and there. Forced, at least something changes.
std::string MutateGenome(std::string_view genome, bool allowSuperMutations, bool forceMutation, Random& random,
                         const GenomeLayout& layout = GenomeLayout::OfDogs());

/// Once in a while, lets one growing part gain or lose a bit.
std::string SuperMutation(std::string genome, Random& random, const GenomeLayout& layout = GenomeLayout::OfDogs());
