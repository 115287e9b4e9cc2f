/*
 * Checks the reader of binary records against unusual, damaged and hostile-sized input. Streams
 * are either written by hand, record by record, or made with ToBinary and then altered. Results
 * are compared as JSON, or must fail with a logged reason. Tests that provoke many failures turn
 * off printing of the log and turn it on again at their end, since that switch is shared.
 */
#include "persistence/records/BinaryRecords.h"

#include <gmock/gmock.h>

#include <climits>
#include <cstring>

#include "AnyRecord.h"
#include "engine/base/Log.h"
#include "engine/resources/Data.h"
#include "persistence/records/BinaryFormat.h"
#include "persistence/records/SaveFile.h"

using enum BinaryRecord;

// The defaults differ from the values expected later, so a member that was not read shows. The
// stream omits isOpen, which must become false and not keep its default.
struct Kennel {
  int size = 1;
  std::string name = "new";
  std::optional<uint64_t> room;
  DogAge oldest = DogAge::NONE;
  std::vector<std::string> dogs;
  std::vector<SaveableDogProfile> guests;
  std::vector<float> heights;
  bool isOpen = true;
  FIELDS(size, name, room, oldest, dogs, guests, heights, isOpen)
};

/// Writes a stream by hand. Numbers take the bytes of their type, texts begin with their length.
struct Stream : std::string {
  explicit Stream(int root) { Add(Header, root, -1, 1, 0); }

  template <class... Values>
  Stream& Add(const Values&... values) {
    (AddOne(values), ...);
    return *this;
  }

 private:
  // One byte holds the length, which suits the format only for texts shorter than 128 bytes.
  void AddOne(const char* text) {
    push_back(char(std::strlen(text)));
    append(text);
  }
  template <class Value>
  void AddOne(const Value& value) {
    append(reinterpret_cast<const char*>(&value), sizeof value);
  }
};

TEST(BinaryRecordsTest, TakesWhateverTheFormatAllows) {
  using Member = BinaryMember;
  using Number = BinaryPrimitive;
  Stream stream(1);
  stream.Add(Library, 2, "GameLogic, Version=9.0.0.0");
  // Members in another order, of other widths, unknown and missing ones, and objects that only come later.
  stream.Add(ClassWithMembersAndTypes, 1, "Kennel", 8, "name", "colour", "size", "room", "oldest", "dogs", "guests",
             "heights");
  stream.Add(Member::String, Member::Object, Member::Primitive, Member::Object, Member::Class, Member::SystemClass,
             Member::Class, Member::PrimitiveArray);
  // Further details for the member types above, in the same order; String and Object have none.
  // The closing 2 is the library of the class.
  stream.Add(Number::Int64, "DogAge", 2, "List`1", "SaveableDogProfile[]", 2, Number::Double, 2);
  stream.Add(Reference, 3);
  // The value of the unknown colour must be read to its end, or all that follows would shift. Its
  // 1000 entries are one text, 998 nulls and one character.
  stream.Add(ArrayObject, 4, 1000, ObjectString, 5, "red", NullMultiple, 998, PrimitiveTyped, Number::Char, 'x');
  stream.Add(int64_t(12));
  stream.Add(PrimitiveTyped, Number::UInt64, uint64_t(77));
  stream.Add(ClassWithMembers, -6, "DogAge", 1, "value__", 2, 5);
  stream.Add(Reference, 7, Reference, 8, Reference, 9);
  stream.Add(ObjectString, 3, "Home");
  // A list with room for more, without types of its members.
  stream.Add(SystemClassWithMembers, 7, "System.Collections.Generic.List`1[[System.String]]", 3, "_items", "_size",
             "_version");
  // The 400 entries are three texts, then 255 and 142 nulls. The size of 2 that follows cuts the
  // list to "Home" and "Rex", so "unused" is dropped.
  stream.Add(ArrayString, 10, 400, Reference, 3, ObjectString, 11, "Rex", ObjectString, 12, "unused", NullMultiple256,
             uint8_t(255), NullMultiple, 142);
  stream.Add(2, 31);
  // An array in place of a list, with empty entries.
  const uint8_t withFirstIndex = 3;
  stream.Add(Array, 8, withFirstIndex, 1, 5, 1, Member::Class, "SaveableDogProfile", 2);
  // The five entries are a null, Ada, two nulls and Rex; the library record between them counts as
  // none. Rex takes the member layout of object 14 by its id, and the nulls leave no guests
  // behind.
  stream.Add(Null, Library, 13, "Other", ClassWithMembers, 14, "SaveableDogProfile", 1, "defaultName", 13, ObjectString,
             15, "Ada");
  stream.Add(NullMultiple256, uint8_t(2), ClassWithId, 16, 14, Reference, 11);
  stream.Add(ArrayPrimitive, 9, 2, Number::Double, 0.5, 0.25, End);

  Kennel expected{12, "Home", 77, DogAge::ADULT, {"Home", "Rex"}, {{"Ada"}, {"Rex"}}, {0.5f, 0.25f}, false};
  EXPECT_EQ(ToJson(FromBinary<Kennel>(stream).value_or(Kennel())), ToJson(expected));
}

TEST(BinaryRecordsTest, ADerivedRecordCanStandForItsBase) {
  SaveFile file;
  auto& room = file.mainData->dogPenHome.emplace().rooms.emplace_back();
  room.placedObjects.emplace_back().taggedObjectA.emplace().savedName = "Bone";
  std::string bytes = ToBinary(file);
  const std::string base = "SaveableTaggedObjectNoDepth", derived = "SaveableTaggedObject";
  // The replacement starts one byte early, because the length before the name must change as well,
  // from 27 to 20.
  for (size_t at = 0; (at = bytes.find(base, at)) != bytes.npos;)
    bytes.replace(at - 1, base.size() + 1, char(derived.size()) + derived);
  EXPECT_EQ(ToJson(FromBinary<SaveFile>(bytes).value()), ToJson(file));
}

/// Reads damaged bytes. What is read in spite of the damage must be a tree that can be kept.
static void ReadDamaged(const std::string& bytes) {
  const auto file = FromBinary<SaveableDogCore>(bytes);
  EXPECT_TRUE(!file || FromBinary<SaveableDogCore>(ToBinary(*file)));
}

TEST(BinaryRecordsTest, AnyDamageEndsCleanly) {
  Log::isPrinted = false;
  auto core = AnyRecord<SaveableDogCore>(1);
  const std::string whole = ToBinary(core);
  // Every shorter piece must fail and log the name it was given. Clearing the log makes each
  // length produce its own message.
  for (size_t length = 0; length < whole.size(); ++length) {
    EXPECT_FALSE(FromBinary<SaveableDogCore>(whole.substr(0, length), "slot 3"));
    EXPECT_TRUE(Log::Has("slot 3 cannot be read"));
    Log::Clear();
  }
  for (size_t bit = 0; bit < whole.size() * 8; ++bit) {
    std::string flipped = whole;
    // Bit 13, for example, is in byte 1 under the mask 32.
    flipped[bit / 8] ^= char(1 << bit % 8);
    ReadDamaged(flipped);
  }
  Log::isPrinted = true;
}

TEST(BinaryRecordsTest, SmallFilesCannotUnfoldWithoutEnd) {
  Log::isPrinted = false;
  // Both entries refer to the same child, so each level doubles the tree while the bytes grow only
  // steadily. Adding 1000 keeps the ids of arrays apart from those of pieces.
  const auto Piece = [](Stream& stream, int id, int child) {
    stream.Add(ClassWithMembersAndTypes, id, "SerializableScenePiece", 1, "children", BinaryMember::Object, 2);
    stream.Add(ArrayObject, id + 1000, 2, Reference, child, Reference, child);
  };
  Stream cycle(1);
  Piece(cycle, 1, 1);
  EXPECT_FALSE(FromBinary<SerializableScenePiece>(cycle.Add(End)));
  EXPECT_TRUE(Log::Has("hold each other without end"));

  Stream doubling(1);  // 2 to the power of 100 pieces
  // Piece 1 leads to 2 and so on, and piece 100 leads back to 1.
  for (int i = 1; i <= 100; ++i) Piece(doubling, i, i % 100 + 1);
  EXPECT_FALSE(FromBinary<SerializableScenePiece>(doubling.Add(End)));

  Stream nested(1);
  // The only entry of each array is the next array, so none is finished before the depth limit has
  // to stop the reading.
  for (int i = 1; i <= 100000; ++i) nested.Add(ArrayObject, i, 1);
  EXPECT_FALSE(FromBinary<SerializableScenePiece>(nested));
  EXPECT_TRUE(Log::Has("too many objects stand inside each other"));

  Stream empty(1);  // a list of two thousand million entries, all null
  empty.Add(ClassWithMembersAndTypes, 1, "SaveableDogs", 1, "dogs", BinaryMember::Object, 2);
  // A huge count of nulls takes only a few bytes and is valid, so it must be read without failing.
  empty.Add(ArrayObject, 2, INT_MAX, NullMultiple, INT_MAX, End);
  EXPECT_TRUE(FromBinary<SaveableDogs>(empty));
  Log::isPrinted = true;
}
