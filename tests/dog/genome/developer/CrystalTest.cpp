/*
 * Checks how crystals rewrite a gene's bits, with the outcome set by the crystal's type, the
 * gene's name and whether it is looped, and how a swatch picks the face that shows a material.
 */
#include "dog/genome/developer/dress/Crystal.h"

#include <gmock/gmock.h>

#include "dog/genome/developer/dress/Swatch.h"
#include "engine/scene/World.h"

TEST(CrystalTest, EachKindChangesBitsInItsOwnWay) {
  using enum CrystalType;
  const struct {
    CrystalType type;
    const char *gene, *name;
    bool isLooped;
    const char* mutated;
  } cases[] = {{BIG, "11110", "SizePlus", false, "11111"},   {BIG, "00001", "SizeMinus", false, "00000"},
               {SMALL, "00001", "SizePlus", false, "00000"}, {SMALL, "11110", "SizeMinus", false, "11111"},
               {BIG, "00001", "Shapes", true, "00001"},      {REVERSE, "1101", "Shapes", true, "1011"},
               {INVERT, "1101", "Shapes", true, "0010"},     {STANDARD, "1101", "Size", false, "1101"}};
  for (const auto& each : cases)
    EXPECT_EQ(Crystal{.crystalType = each.type}.MutateGene(each.gene, each.name, each.isLooped), each.mutated)
        << NameOf(each.type) << " " << each.name;

  // Unstable changes must come from the gene itself: the same bits give the same new bits, looped
  // or not.
  const Crystal unstable{.crystalType = UNSTABLE};
  const std::string gene = "11010011101001011";
  EXPECT_NE(unstable.MutateGene(gene, "", false), gene);
  EXPECT_EQ(unstable.MutateGene(gene, "", false), unstable.MutateGene(gene, "", true));
}

TEST(SwatchTest, ShowsAMaterialOnOneOfItsTwoFaces) {
  World world;
  Swatch& swatch = *world.Make("Swatch")->Add<Swatch>();
  // Both faces must be in place before a material is assigned, since one is hidden and the other
  // dressed.
  swatch.swatchRendererTiling = world.Make("Tiling")->Add<MeshRenderer>();
  swatch.swatchRendererNontiling = world.Make("Whole")->Add<MeshRenderer>();
  const auto wallpaper = std::make_shared<Material>();
  swatch.AssignMaterial(wallpaper, false, false);
  EXPECT_FALSE(swatch.swatchRendererTiling->IsActive());
  EXPECT_EQ(swatch.swatchRendererNontiling->materials.at(0), wallpaper);
  EXPECT_EQ(swatch.swatchRendererNontiling->offset, (Vector2{0, 0.5f}));
}
