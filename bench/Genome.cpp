/*
 * Times crossing, mutating, packing and mapping of genomes. Each benchmark hands its work to
 * OnGenomes, which makes a pool of random genomes before the clock starts, so that making them is
 * not timed. The result of each call is kept from being optimised away.
 */
#include <benchmark/benchmark.h>

#include "dog/genome/Breeding.h"
#include "dog/genome/MasterDogGene.h"
#include "dog/registry/codes/GenomeText.h"

// What genomes cost. "items_per_second" counts dogs.

static std::vector<std::string> RandomGenomes(int count) {
  Random random;
  MasterDogGene dog;
  std::vector<std::string> genomes;
  for (int i = 0; i < count; ++i) genomes.push_back(dog.GenerateNewGene(true, random));
  return genomes;
}

/// Runs `work` on pairs of genomes in turn.
static void OnGenomes(benchmark::State& state, auto work) {
  const std::vector<std::string> genomes = RandomGenomes(64);
  Random random;
  size_t i = 0;
  for (auto _ : state) {
    // The pool is a ring: at i = 63 the pair is genomes 63 and 0.
    benchmark::DoNotOptimize(work(genomes[i % 64], genomes[(i + 1) % 64], random));
    ++i;
  }
  state.SetItemsProcessed(state.iterations());
}

static void Crossing(benchmark::State& state) {
  OnGenomes(state, [](auto& a, auto& b, Random& random) { return CrossoverGenes(a, b, random); });
}
BENCHMARK(Crossing);

static void Mutating(benchmark::State& state) {
  OnGenomes(state, [](auto& a, auto&, Random& random) { return MutateGenome(a, true, true, random); });
}
BENCHMARK(Mutating);

static void Packing(benchmark::State& state) {
  // One item is a whole round trip, encoding and decoding together.
  OnGenomes(state, [](auto& a, auto&, Random&) { return GeneticDecode(GeneticEncode(a)); });
}
BENCHMARK(Packing);

static void Mapping(benchmark::State& state) {
  MasterDogGene dog;
  OnGenomes(state, [&](auto& a, auto&, Random& random) {
    // A new record for each call, so copying the genome into it is part of the time.
    SaveableDogGene record;
    record.dogGene = a;
    dog.MapDogGene(&record, false, false, random);
    return dog.GetRandomSeed();
  });
}
BENCHMARK(Mapping);

BENCHMARK_MAIN();
