/*
 * Damages a saved game one number at a time and checks that the home still opens with nearly
 * everything in it. CollectNumbers walks the record and keeps a pointer to each number, and
 * MakeWild overwrites one of them. Start then plays the result in a forked process, which compares
 * its contents with those of the whole game. The parent puts the number back and goes on, with as
 * many processes at once as there are hardware threads.
 */
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <climits>
#include <cstring>
#include <fstream>
#include <iterator>
#include <thread>

#include "core/registry/ObjectRegistration.h"
#include "dog/registry/roster/DogRegistration.h"
#include "engine/base/Random.h"
#include "engine/scene/Scene.h"
#include "home/DogHome.h"
#include "home/construction/ConstructionManager.h"
#include "persistence/records/BinaryRecords.h"
#include "persistence/saving/SlotFolder.h"
#include "persistence/scenes/SceneManagerBase.h"
#include "player/inventory/InventoryManager.h"

// A failing disk can change any number of a saved game. That costs no more than the one thing to which it belongs.

namespace {

// Points into a record that someone else owns. The record must stay alive, and its lists must not
// grow or shrink, for as long as these are used.
struct Number {
  std::string place;
  const Type& type;
  void* value;

  std::string Text() const { return ToData(type, value).text; }
};

/// All numbers in a record, and the first byte of each picture.
void CollectNumbers(const Type& type, void* value, const std::string& place, std::vector<Number>& numbers) {
  using enum Type::Kind;
  if (type.kind == Record) {
    // Each level adds a space and a name, so a place starts with a space. The message about
    // missing things counts on that.
    for (const Field& field : type.fields)
      CollectNumbers(field.type(), field.In(value), place + " " + std::string(field.name), numbers);
  } else if (type.element) {
    // A picture has thousands of bytes, and each number costs a whole run of the game, so one byte
    // stands for all. An empty list gives nothing.
    const size_t count = type.element().kind == Byte ? std::min<size_t>(type.count(value), 1) : type.count(value);
    for (size_t i = 0; i < count; ++i)
      CollectNumbers(type.element(), type.at(value, i), place + " " + std::to_string(i), numbers);
  } else if (type.kind != Text) {
    numbers.push_back({place, type, value});
  }
}

// Overwrites the number in place. The caller has to keep the old bytes if it wants them back.
void MakeWild(const Number& number, Random& random) {
  // Copies as many bytes as T has, so the values in each list must have exactly the type of the
  // number. That is why many of them are cast. The random index has to stay below the size of the
  // list.
  const auto PutOneOf = [&]<class T>(std::initializer_list<T> all) {
    std::memcpy(number.value, all.begin() + random.Whole(0, int(all.size())), sizeof(T));
  };
  switch (number.type.kind) {
    using enum Type::Kind;
    // There is just one other value, so a bool is flipped without any choice.
    case Bool: return PutOneOf({!*static_cast<bool*>(number.value)});
    case Byte: return PutOneOf({uint8_t(random.Next())});
    case Int32: return PutOneOf({INT_MIN, -1, 0, 1000, INT_MAX, int(random.Next())});
    case UInt64: return PutOneOf({uint64_t(0), uint64_t(1) << 63, UINT64_MAX, random.Next()});
    // Picks among the values that the type knows, so the result is a legal choice in the wrong
    // place.
    case Enumeration: return PutOneOf({(*number.type.values)[random.Whole(0, int(number.type.values->size()))].value});
    default: {
      // A random exponent makes tiny and huge numbers equally likely. 10^38 is still below the
      // largest float, about 3.4 * 10^38, so the result is finite.
      const float any = std::pow(10.f, random.Between(-10, 38));
      return PutOneOf({0.f, -1.f, 1e20f, any, -any, -*static_cast<float*>(number.value)});
    }
  }
}

/// How many there are of each thing that the player owns.
std::map<std::string, int> Contents() {
  // Things with the same name add up under one key, so two ferns count as 2.
  std::map<std::string, int> contents{{"rooms", Global<ConstructionManager>()->GetNumberOfCreatedRooms()}};
  for (const SaveableDog& dog : Global<DogRegistration>()->GetAllOwnedDogs()) ++contents[dog.dogName];
  for (const SavedRoom& room : Global<DogHome>()->GetSavedDogHome().rooms)
    for (const auto* placed : {&room.placedObjects, &room.placedPlants, &room.placedPuddles})
      for (const SaveablePlacedObject& each : *placed) ++contents[each.resourceString];
  for (const SaveableTaggedObject& thing : ObjectRegistration::registryRef->GetSavedTaggedObjects().objects)
    ++contents[thing.itemPath];
  for (const SaveableInventoryItem& held : Global<InventoryManager>()->playerInventory.GetSavedInventory().heldItems)
    contents[held.itemPath] += held.numHeld;
  return contents;
}

/// What is there when the home shows. Then life goes on for some seconds.
std::map<std::string, int> Play(const SaveFile& game) {
  // The game goes through its binary form and a real file, so the reader meets the damage as it
  // would on a disk.
  PrivateFiles::Write(SlotFolder::slot, ToBinary(game));
  World world;
  world.LoadScene("01_home");
  while (!(world.SceneName() == "01_home" && Global<SceneManagerBase>()->HasSceneStarted())) world.Tick(1 / 60.f);
  // Counted before life goes on, since the dogs may change things in those seconds. The rest of
  // the run is there to bring out crashes and hangs.
  const std::map<std::string, int> contents = Contents();
  while (world.clock.sceneNow < 5) world.Tick(1 / 60.f);
  return contents;
}

/// Plays a damaged game in a process of its own, which ends with 0 when all goes well.
pid_t Start(const SaveFile& game, const std::map<std::string, int>& whole, const std::string& damage) {
  // Text that still waits in the buffer would be copied by the fork and printed twice.
  std::fflush(stdout);
  const pid_t process = fork();
  if (process != 0) return process;
  // The first limit counts seconds of processor time, so waiting for a turn costs nothing. The
  // second is 8 GiB of address space.
  const rlimit seconds{60, 60}, bytes{8ul << 30, 8ul << 30};  // for one that hangs, or takes ever more memory
  setrlimit(RLIMIT_CPU, &seconds);
  setrlimit(RLIMIT_AS, &bytes);
  // Each child writes the same slot name, so each needs a folder of its own. The change stays in
  // the child.
  PrivateFiles::folder /= std::to_string(getpid());
  std::map<std::string, int> found = Play(game);
  std::filesystem::remove_all(PrivateFiles::folder);
  int missing = 0;
  // Only losses count, and surplus in one thing does not make up for them: 3 ferns before and 1
  // now are 2 missing, whatever else was gained.
  for (const auto& [name, count] : whole) missing += std::max(count - found[name], 0);
  if (missing > 1) std::printf("%d things are missing after%s\n", missing, damage.c_str());
  std::fflush(stdout);
  // One missing thing is the price that is allowed, so the child fails from two on. _exit does not
  // flush, hence the flush before it.
  _exit(missing > 1);
}

struct WildNumbers : SlotFolder, testing::WithParamInterface<const char*> {};

TEST_P(WildNumbers, CostNoHome) {
  std::ifstream file(std::string("tests/persistence/saving/long/") + GetParam(), std::ios::binary);
  std::optional<SaveFile> game = FromBinary<SaveFile>(std::string(std::istreambuf_iterator(file), {}));
  ASSERT_TRUE(game);
  // The undamaged game is played in this process first and gives the measure for all the others.
  const std::map<std::string, int> whole = Play(*game);
  std::vector<Number> numbers;
  CollectNumbers(TypeOf<SaveFile>(), &*game, "", numbers);
  // Guards against a walk that finds little and so lets the test pass without trying much.
  EXPECT_GT(numbers.size(), 800u);

  std::map<pid_t, std::string> running;
  const auto AwaitOne = [&] {
    int status = 0;
    // Whichever child ends first is taken out of the list. Its status is 0 only if it left by
    // itself with 0, so crashes and exceeded limits count as failures.
    const auto ended = running.extract(wait(&status));
    EXPECT_EQ(status, 0) << ended.mapped();
  };
  // A fixed seed, so that a failure comes back with the same damage.
  Random random(1);
  for (const Number& number : numbers) {
    const std::string before = number.Text();
    uint64_t kept = 0;
    // Eight bytes are room enough for any kind that MakeWild handles.
    std::memcpy(&kept, number.value, number.type.size);
    MakeWild(number, random);
    const std::string damage = number.place + " " + before + " became " + number.Text();
    running[Start(*game, whole, damage)] = damage;
    // The child got its own copy of the memory at the fork, so the number can be put back while
    // that child still plays.
    std::memcpy(number.value, &kept, number.type.size);
    if (running.size() == std::thread::hardware_concurrency()) AwaitOne();
  }
  while (!running.empty()) AwaitOne();
}

INSTANTIATE_TEST_SUITE_P(Each, WildNumbers, testing::Values("Dens.dat", "Garden.dat"));

}  // namespace
