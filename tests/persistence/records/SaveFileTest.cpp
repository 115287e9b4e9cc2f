/*
 * Sends saved games through their binary form and back and checks what survives. Whole trees
 * filled from a seed are compared as JSON text, and a Python script reads the same tree on its
 * own. The other tests put impossible numbers into single records, damage the bytes of a picture,
 * and work out a played time.
 */
#include "persistence/records/SaveFile.h"

#include <gmock/gmock.h>
#include <unistd.h>

#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <map>

#include "AnyRecord.h"
#include "engine/drawing/gl/Picture.h"
#include "engine/resources/Data.h"
#include "persistence/records/BinaryRecords.h"

TEST(SaveFileTest, AFullTreeComesBackEqual) {
  for (uint64_t seed = 1; seed <= 5; ++seed) {
    const auto file = AnyRecord<SaveFile>(seed);
    const auto copy = FromBinary<SaveFile>(ToBinary(file));
    ASSERT_TRUE(copy);
    // EXPECT_TRUE prints just the seed on a mismatch, where EXPECT_EQ would print two whole trees.
    EXPECT_TRUE(ToJson(file) == ToJson(*copy)) << seed;
  }
  EXPECT_EQ(ToJson(FromBinary<SaveFile>(ToBinary(SaveFile())).value()), ToJson(SaveFile()));
}

TEST(SaveFileTest, AReaderThatSharesNothingWithOursReadsTheSameTree) {
  // The process number keeps test runs that go on at the same time out of each other's folder.
  const auto folder = std::filesystem::temp_directory_path() / ("saves" + std::to_string(getpid()));
  std::filesystem::create_directory(folder);
  const auto Write = [&](const char* name, const std::string& bytes) {
    // The stream is a temporary, so the file is flushed and closed at the end of this statement,
    // before Python opens it.
    std::ofstream(folder / name, std::ios::binary) << bytes;
    return " " + (folder / name).string();
  };
  const auto file = AnyRecord<SaveFile>(1);
  const std::string files = Write("slot.dat", ToBinary(file)) + Write("slot.json", ToJson(file));
  // The path is relative, so the test has to run from the root of the sources. The result is 0
  // only if the script ends with 0.
  EXPECT_EQ(std::system(("python3 tests/persistence/records/second_reader.py" + files).c_str()), 0);
  std::filesystem::remove_all(folder);
}

TEST(SaveFileTest, ImpossibleValuesAreLeftOutOneByOne) {
  SaveableDoggyBrain brain;
  brain.hunger = NAN;
  brain.energy = 0.5f;
  brain.lifeExtension = INFINITY;
  brain.dogAge = DogAge(77);
  brain.dogOpinions.keys = {1, 2, 3, 4};
  // Key 2 goes because 9 is no opinion, and key 4 goes because it has no value. The pairs 1 and 3
  // stay together.
  brain.dogOpinions.values = {Opinion::DISLIKE, Opinion(9), Opinion::NEUTRAL};
  brain.reinforcement =
      SerializableDictionary<std::string, float>(std::map<std::string, float>{{"Bark", NAN}, {"Sit", 2}});
  const auto read = FromBinary<SaveableDoggyBrain>(ToBinary(brain)).value();
  EXPECT_EQ(read.hunger, 0);
  EXPECT_EQ(read.energy, 0.5f);
  EXPECT_EQ(read.lifeExtension, 0);
  EXPECT_EQ(read.dogAge, DogAge::NONE);
  EXPECT_THAT(read.dogOpinions.keys, testing::ElementsAre(1, 3));
  EXPECT_THAT(read.dogOpinions.values, testing::ElementsAre(Opinion::DISLIKE, Opinion::NEUTRAL));
  EXPECT_THAT(read.reinforcement.keys, testing::ElementsAre("Sit"));

  SaveablePlacedObject object;
  object.floatList = {1, NAN, 3};
  // In a plain list the bad number becomes 0 and keeps its place, so the later numbers do not move
  // up.
  EXPECT_THAT(FromBinary<SaveablePlacedObject>(ToBinary(object)).value().floatList, testing::ElementsAre(1, 0, 3));
}

TEST(SaveFileTest, PicturesArePackedRowsFromTheBottomUp) {
  Picture picture(3, 2, {10, 20, 30, 40});
  picture.At(0, 0) = {1, 2, 3, 4};
  SerializableTexture2D texture(picture);
  EXPECT_TRUE(texture.compressed);
  EXPECT_EQ(texture.Load(), picture);

  texture.compressed = false;
  // Raw pixels take 3 * 2 * 4 = 24 bytes. Alpha comes first and then red, so the bytes 4, 1, 7, 7
  // are read as the pixel {1, 7, 7, 4}.
  texture.bytes.assign(24, 7);
  texture.bytes[0] = 4;
  texture.bytes[1] = 1;
  EXPECT_EQ(texture.Load()->At(0, 0), (Pixel{1, 7, 7, 4}));
  texture.bytes.pop_back();
  EXPECT_EQ(texture.Load(), Picture(3, 2)) << "Damaged pixels stay clear.";
  // This size would need 2^30 * 2 * 4 = 2^33 bytes, which is 0 in 32 bits. The answer is no
  // picture, not a huge clear one.
  texture.width = 1 << 30;
  EXPECT_EQ(texture.Load(), std::nullopt);
  EXPECT_EQ(SerializableTexture2D().Load(), std::nullopt);
}

TEST(SaveFileTest, TellsHowLongASlotWasPlayed) {
  const SaveableDateTime time{.minutes = 5, .hours = 4, .days = 3, .months = 2, .years = 1};
  // A month counts 30 days and a year 12 months: 360 + 60 + 3 = 423 days, and 423 * 24 + 4 = 10156
  // hours.
  EXPECT_EQ(time.GetFormattedTime(), "10156 h 5 min");
}
