#include <benchmark/benchmark.h>

#include "engine/base/Random.h"
#include "engine/drawing/gl/Picture.h"
#include "persistence/records/BinaryRecords.h"
#include "persistence/records/SaveFile.h"

/// As hard to pack as a photographed dog: a shaded, spotted shape before nothing.
static Picture Portrait(Random& random) {
  Picture picture(128, 128);
  const int spots = random.Whole(3, 9);
  for (int y = 0; y < 128; ++y)
    for (int x = 0; x < 128; ++x) {
      const float across = (x - 64) / 55.f, up = (y - 64) / 40.f, depth = 1 - across * across - up * up;
      const auto light = uint8_t(std::max(depth, 0.f) * 180 + (x * spots / 32 + y * spots / 32) % 2 * 60);
      if (depth > 0) picture.At(x, y) = {light, uint8_t(light * 3 / 4), uint8_t(light / 2), 255};
    }
  return picture;
}

/// Forty dogs who know each other, in a furnished home.
static SaveFile Home() {
  SaveFile file;
  Random random(1);
  auto& dogs = file.mainData->dogs.emplace().dogs;
  for (uint64_t id = 1000; id < 1040; ++id) {
    SaveableDog& dog = dogs.emplace_back();
    dog.dogID = id;
    dog.dogName = "Dog " + std::to_string(id);
    for (int i = 0; i < 700; ++i) dog.dogGene.dogGeneEncoded += char(random.Whole('A', 'Z'));
    auto& brain = dog.brain.emplace();
    brain.personality.emplace();
    for (const SaveableDog& other : dogs) {
      brain.dogOpinions.keys.push_back(other.dogID);
      brain.dogOpinions.values.push_back(Opinion::LIKE);
      brain.reinforcement.keys.push_back("Behaviour " + std::to_string(other.dogID));
      brain.reinforcement.values.push_back(0.5f);
    }
    dog.gut.emplace().gutFlora.resize(20, {"GutFlora/Round"});
    dog.thumbSet.emplace().defaultPortrait.emplace().texture = SerializableTexture2D(Portrait(random));
    dog.poop.emplace();
    dog.dogProfile = {dog.dogName};
    dog.bodyFrontPosition.emplace();
  }
  auto& rooms = file.mainData->dogPenHome.emplace().rooms;
  rooms.resize(10);
  for (SavedRoom& room : rooms) room.placedObjects.resize(30);
  SerializableScenePiece piece;
  piece.rigidbody.emplace();
  piece.children.resize(5);
  file.mainData->worldTaggedObjectsHome.emplace().objects.resize(100);
  for (auto& object : file.mainData->worldTaggedObjectsHome->objects) object.scenePiece = piece;
  return file;
}

static void Write(benchmark::State& state) {
  const SaveFile file = Home();
  size_t size = 0;
  for (auto _ : state) size = ToBinary(file).size();
  state.counters["bytes"] = double(size);
}
BENCHMARK(Write)->Unit(benchmark::kMillisecond);

static void Read(benchmark::State& state) {
  const std::string bytes = ToBinary(Home());
  for (auto _ : state) benchmark::DoNotOptimize(FromBinary<SaveFile>(bytes));
}
BENCHMARK(Read)->Unit(benchmark::kMillisecond);

/// Every portrait of a home is unpacked once when the dogs appear.
static void Unpack(benchmark::State& state) {
  Random random(1);
  const SerializableTexture2D texture(Portrait(random));
  for (auto _ : state) benchmark::DoNotOptimize(texture.Load());
  state.counters["bytes"] = double(texture.bytes.size());
}
BENCHMARK(Unpack)->Unit(benchmark::kMicrosecond);

BENCHMARK_MAIN();
