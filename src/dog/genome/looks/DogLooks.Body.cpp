/*
 * Turns genes into the trunk's measures and the pattern's properties, and later puts both on the
 * dog. ReadBodySize fills `build` and the pattern fields; ShapeBody then stretches the trunk, and
 * PaintPattern measures the result to size its texture. The random draws share one sequence, so
 * their order is part of what a genome means. PaintPattern is a routine that runs over several
 * frames.
 */
#include "dog/genome/looks/DogLooks.h"
#include "dog/body/hub/LegController.h"
#include "dog/genome/looks/TextureGeneration.h"
#include "persistence/settings/GameSettings.h"

using enum GeneticProperty;

// Bounds a value from above only, and only while the setting is on; negative values pass
// unchanged.
static float Capped(float value, float most) {
  return GameSettings::cappedGenetics ? std::min(value, most) : value;
}

void DogLooks::ReadBodySize() {
  // Two genes pull against each other: 0.5 for larger and 0.2 for smaller leave 0.3, so the dog
  // ends up 1.3 times the size for its age. Equal values cancel out.
  const float larger = genes->GetDynamicSeparatedFloatFromGene(BodyScaleGlobalPlus, 0, dogScaleGlobalMax, false);
  const float smaller = genes->GetDynamicSeparatedFloatFromGene(BodyScaleGlobalMinus, 0, dogScaleGlobalMin, true);
  // The cap comes after the choice, so it binds a developer's value as well.
  globalScaleMod = Capped(Chosen(larger - smaller, &CheatLooks::bodyScaleGlobal), cappedDogScaleGlobal);
  build.scale = AgeScaled(puppyScale, dogScale) * (1 + globalScaleMod);

  chosenPatternType = ChoosePatternType(*gene);
  // Draws its records before the number of images is drawn below. Swapping the two would give
  // existing genomes another look.
  patternInfo = FillPatternInfo();
  patternFinish.emission = ReadColor(PatternEmissionColorRPlus, bodyPatternMat.emission, bodyMat.emissionRange);
  // The pattern's colour starts from the coat's colour and range, while its glow, metal and gloss
  // start from the pattern's own material.
  geneColors.pattern = ReadColor(PatternColorRPlus, bodyMat.color, bodyMat.colorRange);
  patternAlpha = genes->GetFloatFromGene(PatternAlpha, textureAlphaMin, textureAlphaMax);
  patternFinish.metal = bodyPatternMat.metal + Gain(PatternMetallicPlus, bodyPatternMat.metal, bodyPatternMat.metalMax);
  patternFinish.gloss =
      bodyPatternMat.gloss + Gain(PatternSmoothnessPlus, bodyPatternMat.gloss, bodyPatternMat.glossMax);
  const int startingNumber = int(genes->GetFloatFromGene(PatternNum, float(patternNumMin), float(patternNumMax)));
  numImages = genes->GetSeededRandomValue(startingNumber, patternNumMin, patternNumMax);

  // The properties named after the body's y axis are its width and those after z its height.
  CheatLooks::TrunkScale trunk{.bodyScaleX = GrownGain(BodyScaleXPlus, bodyScaleXMin, bodyScaleXMax),
                               .bodyScaleY = GrownGain(BodyScaleYPlus, bodyScaleZMin, bodyScaleZMax),
                               .bodyScaleZ = GrownGain(BodyScaleZPlus, bodyScaleYMin, bodyScaleYMax),
                               .bodyScaleYZ = GrownGain(BodyScaleYZPlus, bodyScaleYZMin, bodyScaleYZMax)};
  trunk = Chosen(trunk, &CheatLooks::customBodyScale);
  bodyLengthMod = Capped(trunk.bodyScaleX, cappedBodyScaleX);
  bodyWidthMod = Capped(trunk.bodyScaleY, cappedBodyScaleY);
  bodyHeightMod = Capped(trunk.bodyScaleZ, cappedBodyScaleZ);
  float girth = Capped(trunk.bodyScaleYZ, cappedBodyScaleYZ);
  // Youth goes into `build` alone. `bodyLengthMod` stays without the puppy's offset, because
  // GetGeneticMeasures reports it. The second clamp keeps the sum within the range of the genes.
  build.length = std::clamp(bodyLengthMod + AgeScaled(puppyBodyModX, 0), -bodyScaleXMin, bodyScaleXMax);
  girth = std::clamp(girth + AgeScaled(puppyBodyModYZ, 0), -bodyScaleYZMin, bodyScaleYZMax);
  // Girth counts towards both: a height of 0.2, a width of -0.1 and a girth of 0.3 give 0.5 and
  // 0.2. These sums are not clamped again, so they can leave the range of either part.
  build.height = bodyHeightMod + girth;
  build.width = bodyWidthMod + girth;
  bodySizeMod = {build.length, build.width, build.height};
}

// Each measure carries its value and how far it may go down and up. The values must have been read
// from the genes before, and the legs are counted by the controller, not taken from `build`. A
// tail number counts for nothing if the type is NO_TAIL.
GeneticMeasures DogLooks::GetGeneticMeasures() const {
  return {.scale = {globalScaleMod, dogScaleGlobalMin, dogScaleGlobalMax},
          .height = {bodyHeightMod, bodyScaleYMin, bodyScaleYMax},
          .length = {bodyLengthMod, bodyScaleXMin, bodyScaleXMax},
          .width = {bodyWidthMod, bodyScaleZMin, bodyScaleZMax},
          .headSize = {chosenHeadSize, headSizeMin, headSizeMax},
          .legLength = {GetCombinedLegLength(), 0, GetMaxCombinedLegLength()},
          .legs = object->Get<LegController>()->GetLegCount(),
          .heads = chosenHeadCount,
          .tails = chosenTailType == TailType::NO_TAIL ? 0 : chosenTailNumber};
}

/// Wings and tails keep their places on the skin, however the trunk is stretched.
void DogLooks::ShapeBody() {
  // Both places must be noted before Build changes the poses they are measured against.
  const Pose plainChest = bodyFront->LocalPose();
  const float tailHeight = tail->LocalPose().position.y - bodyBack->LocalPose().position.y;
  object->Get<BodyPlan>()->Build(build);
  // Goes into the old chest's space and out of the new one's: a wing 0.4 from the middle of a
  // chest that grows by half ends up at 0.6.
  for (const Ref<Object>& holder : {leftWing, rightWing})
    holder->SetLocalPosition(bodyFront->LocalPose().Outward(plainChest.Inward(holder->LocalPose().position)));
  Vector3 root = tail->LocalPose().position;
  // The height above the hind part grows with the trunk: 0.2 becomes 0.3 when `build.height` is
  // 0.5.
  root.y = bodyBack->LocalPose().position.y + tailHeight * (1 + build.height);
  tail->SetLocalPosition(root);
}

/// The pattern lies over the coat like a label. A plain dog has none.
Routine DogLooks::PaintPattern() {
  // A reference, so the changes below reach the renderer's own list. It is held across frames, so
  // the renderer has to outlive the routine.
  std::vector<std::shared_ptr<Material>>& worn = bodyRenderer->materials;
  if (chosenPatternType == PatternType::NONE || !textureLoader) {
    // The second slot is gone after this, so SetMaterialRanges, which reads it, has to run
    // earlier.
    worn.erase(worn.begin() + 1);
    co_return;
  }
  // The texture is as long as both halves together and as high as one side plus the top, which is
  // half the way round the trunk.
  const Vector3 front = bodyFront->LocalPose().scale;
  const float width = front.x + bodyBack->LocalPose().scale.x, height = front.y + front.z;

  // Touching megabytes of new memory takes far longer than painting on them.
  constexpr size_t pixelsAFrame = 128'000;
  const size_t size = size_t(TextureGeneration::PixelsAlong(width) * TextureGeneration::PixelsAlong(height));
  std::vector<Pixel> cleared;
  // Without the reserve, each resize below could move all pixels to new memory.
  cleared.reserve(size);
  while (cleared.size() < size) {
    // 300,000 pixels take three frames, ending at 128,000, 256,000 and 300,000.
    cleared.resize(std::min(cleared.size() + pixelsAFrame, size));
    co_await NextFrame();
  }
  const float intensity = SmoothShare(patternAlpha, textureAlphaMin, textureAlphaMax);
  pattern = std::make_shared<Material>(*worn[1]);
  // Only the pattern's colour depends on the intensity, so PaintMaterials can harmonise the other
  // three without it and still match.
  pattern->texture = std::make_shared<Texture>(
      TextureGeneration::GenerateTexture(*textureLoader, width, height, chosenPatternType, numImages,
                                         geneColors.Harmonised(intensity).pattern, patternInfo, std::move(cleared)));
  // 0.2 becomes 0.36 and 0.5 becomes 0.75, while 0 and 1 stay.
  const float opacity = patternAlpha * (2 - patternAlpha);  // a faint pattern looks like dirt, so few stay faint
  // White, because the texture already holds the colour.
  Wear(pattern, {1, 1, 1, opacity}, patternFinish, pattern->emission);
  worn[1] = pattern;
}

// --- The random records of the pattern. They are drawn for plain dogs too: the draws that follow depend on it.

std::vector<PatternInfoField> DogLooks::FillPatternInfo() {
  // A negative number would turn into a huge size.
  std::vector<PatternInfoField> records(std::max(patternNumMax, 0));
  for (size_t i = 0; i < records.size(); ++i) {
    records[i].splotchInfo = GenerateSplotchInfo();
    records[i].stripeInfo = GenerateStripeInfo();
    records[i].repeatingPatternInfo = GenerateRepeatingInfo(i == 0);
  }
  return records;
}

SplotchInfoField DogLooks::GenerateSplotchInfo() {
  SplotchInfoField info;
  info.a = DrawWhole(PatternFlipX, 1);
  info.b = DrawWhole(PatternFlipY, 1);
  const float size = genes->GetSeededRandomValue(genes->GetFloatFromGene(PatternInfo, splotchSizeMin, splotchSizeMax),
                                                 splotchSizeMin, splotchSizeMax);
  // The first limit that holds wins, so the limits have to rise; whatever lies above the last one
  // gets 256.
  info.c = size <= splotchChance10 ? 10.f : size <= splotchChance64 ? 64.f : size <= splotchChance128 ? 128.f : 256.f;
  info.d = DrawInfo(100);
  info.e = DrawInfo(100) / 100;
  info.f = DrawInfo(100) / 100;
  return info;
}

StripeInfoField DogLooks::GenerateStripeInfo() {
  StripeInfoField info;
  info.c = DrawInfo(stripeInfoSize);
  info.d = DrawInfo(stripeInfoSize);
  info.e = DrawInfo(stripeInfoSize);
  // Picks an index into the caps. Without a loader it still draws, so that later draws keep their
  // place.
  info.f = float(DrawWhole(PatternInfo, textureLoader ? int(textureLoader->stripeCaps_TopLeft.size()) - 1 : 1));
  return info;
}

RepeatingPatternInfoField DogLooks::GenerateRepeatingInfo(bool isFirst) {
  RepeatingPatternInfoField info;
  info.a = DrawWhole(PatternFlipX, 1);
  info.b = DrawWhole(PatternFlipY, 1);
  // Only the first record gets a real type and size. The others make two draws here as well, which
  // keeps the count of draws the same.
  if (isFirst && textureLoader) {
    const int type = DrawWhole(PatternInfo, textureLoader->GetNumRepeatingTypes() - 1);
    info.c = float(type);
    // Index 0 means 64 and any other 128.
    info.d = DrawWhole(PatternInfo, textureLoader->GetNumSizesForRepeatingType(type) - 1) ? 128.f : 64.f;
  } else {
    info.c = float(DrawWhole(PatternInfo, 100));
    info.d = float(DrawWhole(PatternInfo, 100));
  }
  info.e = float(DrawWhole(PatternInfo, 100));
  info.f = float(DrawWhole(PatternInfo, 100));
  return info;
}
