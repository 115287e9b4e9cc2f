/*
 * Checks both directions between a number and its bits. The bits are read as a whole number and
 * divided by the largest one of that length, which gives a share of the range; writing reverses
 * this and clamps to the range.
 */
#include "dog/genome/GeneCodec.h"

#include <gtest/gtest.h>

#include <cmath>

#include "engine/base/Log.h"

TEST(GeneCodec, ReadsBitsAsAShareOfTheRange) {
  const struct {
    const char* bits;
    float min, max, value;
  } cases[] = {{"1111", 0, 1, 1}, {"0000", 0, 1, 0}, {"0101", 0, 3, 1}, {"0|1|1", 0, 7, 3}, {"0000", 1, 4, 1}};
  // "0101" is 5 of 15, a third of 3. Separators are skipped, so "0|1|1" is 3 of 7.
  for (const auto& test : cases)
    EXPECT_FLOAT_EQ(GetFloatFromGeneSequence(test.bits, test.min, test.max), test.value) << test.bits;

  EXPECT_EQ(GetFloatFromGeneSequence(std::string(20, '1') + "00000", 0, 1), 1) << "bits beyond 20 carry no value";

  Log::isPrinted = false;
  EXPECT_EQ(GetFloatFromGeneSequence("|", 3, 4), 3);
  EXPECT_TRUE(Log::Has("empty gene sequence"));
  // The switch is shared by all tests, so it must be turned on again.
  Log::isPrinted = true;
}

TEST(GeneCodec, WritesTheNearestValue) {
  const struct {
    float value, min, max;
    int length;
    const char* bits;
  } cases[] = {
      {0.2f, 0, 1, 4, "0011"}, {0.6f, 0, 1, 4, "1001"}, {2, 1, 4, 4, "0101"}, {4, 1, 4, 4, "1111"},
      {1, 1, 4, 4, "0000"},    {9, 1, 4, 4, "1111"},    {5, 0, 0, 3, "000"},  {NAN, 0, 1, 2, "00"},
      {0.5f, 0, 1, 4, "0111"},  // the quotient is 7.4999995 in single precision
  };
  for (const auto& test : cases)
    EXPECT_EQ(GetGeneSequenceFromValues(test.value, test.min, test.max, test.length), test.bits) << test.value;
}

TEST(GeneCodec, LongGenesRepeatTheirCode) {
  const std::string code = GetGeneSequenceFromValues(0.25f, 0, 1, 20), rest = GetGeneSequenceFromValues(0.25f, 0, 1, 5);
  EXPECT_EQ(GetGeneSequenceFromValues(0.25f, 0, 1, 40), code + code);
  // The five bits left after two whole codes get a code of their own length.
  EXPECT_EQ(GetGeneSequenceFromValues(0.25f, 0, 1, 45), code + code + rest);
  EXPECT_NEAR(GetFloatFromGeneSequence(code + code, 0, 1), 0.25f, 1e-6f);
}
