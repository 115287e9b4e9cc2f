#include "dog/registry/codes/GenomeText.h"

#include <gtest/gtest.h>

#include "dog/genome/MasterDogGene.h"
#include "dog/registry/developer/NumberBases.h"
#include "engine/base/Log.h"
#include "engine/resources/Data.h"

TEST(GenomeText, PacksRunsAndSeparators) {
  const std::pair<std::string, const char*> cases[] = {
      {"", ""},
      {"1", "1"},
      {std::string(20, '1'), "FFFFF"},
      {std::string(20, '0'), "t"},
      {std::string(26, '0'), "tf"},
      {"0001", "c1"},
      {"1" + std::string(20, '0') + "1", "80000a1"},
      {"01|", "a1G"},
      {"1|0101|11|1||0|||", "1La1OPMJ"},
  };
  for (const auto& [bits, text] : cases) {
    EXPECT_EQ(GeneticEncode(bits), text) << bits;
    EXPECT_EQ(GeneticDecode(text), bits) << text;
  }
  for (const char* text : {"^", "a1T", "1F-", "\xc3\xa4"}) EXPECT_EQ(GeneticDecode(text), std::nullopt) << text;
  EXPECT_EQ(GeneticDecode("z"), std::string(26, '0'));
  EXPECT_EQ(EncodeTraits("AaaAAA"), "27");
  EXPECT_EQ(DecodeTraits("27"), "AaaAAA");
}

TEST(GenomeText, RecordsUnpackToWhatTheyWere) {
  Random random;
  MasterDogGene gene;
  gene.MapDogGene(nullptr, true, true, random);
  const SaveableDogGene plain = gene.GetSaveableDogGene();
  SaveableDogGene packed = plain;
  PackGenes(packed);
  EXPECT_EQ(packed.dogGene + packed.domRecGene, "");
  EXPECT_LT(packed.dogGeneEncoded.size(), plain.dogGene.size() / 2);
  PackGenes(packed);  // a packed record is left alone
  UnpackGenes(packed);
  EXPECT_EQ(ToJson(packed), ToJson(plain));
  UnpackGenes(packed);
  EXPECT_EQ(ToJson(packed), ToJson(plain)) << "a plain record is left alone";

  Log::isPrinted = false;
  packed.dogGeneEncoded = "???";
  UnpackGenes(packed);
  EXPECT_TRUE(Log::Has("cannot be unpacked"));
  Log::isPrinted = true;
}

TEST(NumberBases, ReadBackWhatTheyWrite) {
  for (const int base : {2, 10, 16, 36, 37, 62})
    for (const int number : {0, 1, 35, 61, 62, 123456789, 2147483647})
      EXPECT_EQ(ConvertToBase10(ConvertFromBase10(number, base), base), number) << base;
  EXPECT_EQ(ConvertFromBase10(255, 16), "FF");
  Log::isPrinted = false;
  for (const char* text : {"G", "-1", "FFFFFFFFFF"}) EXPECT_EQ(ConvertToBase10(text, 16), 0) << text;
  Log::isPrinted = true;
}
