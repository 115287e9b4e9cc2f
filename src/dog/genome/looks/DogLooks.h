#pragma once
#include "dog/body/hub/BodyPlan.h"
#include "dog/genome/GeneReader.h"
#include "dog/genome/GeneticGoals.h"
#include "dog/genome/looks/CheatLooks.h"
#include "dog/genome/looks/ColorScheme.h"
#include "dog/genome/looks/LooksRanges.h"
#include "dog/genome/looks/ModelLoader.h"
#include "dog/genome/looks/PartTypes.h"
#include "dog/genome/looks/TextureLoader.h"
#include "engine/drawing/meshes/MeshRenderer.h"

class FaceController;

/// Turns a dog's genome into its body: colours, proportions, pattern, tail, wings, nose, ears, horns, legs and heads.
///
/// It works once, over several frames, while the dog is being made: near the origin, unturned and out of sight. All
/// random details come from one source with a fixed order of draws, so one genome gives one dog, always.
class DogLooks : public Component, public LooksRanges {
 public:
  // --- before the build

  bool isDummy = false;               // keeps the looks of the template
  bool needsInitialMutation = false;  // a given genome is mutated once
  bool randomGenome = false;          // a dog without a genome gets a random one
  SaveableDogGene dogGene;            // an empty one asks for a new dog; afterwards the genome in use
  void UseUnmutatedBaseGenome() { useBaseGenomeWithoutMutation = true; }

  /// Developers change here what the genes have chosen, before the body is built from it.
  std::function<void(DogLooks&)> overrideLooks;

  /// Builds the body. The routine ends when the dog is complete.
  Routine CreateDog(bool ghost);

  // --- the parts of the template, and afterwards of the dog

  Ref<Object> bodyFront, bodyBack, tail, leftWing, rightWing, faceHolder, legMeshHolder;
  Ref<MeshRenderer> bodyRenderer;
  Template oldHead;
  std::shared_ptr<Mesh> legMesh, coarseLegMesh;  // the latter for dogs with many legs
  std::shared_ptr<Material> defaultLegMaterial, defaultNoseEarMaterial;
  std::shared_ptr<Material> ghostBodyMat, ghostFaceMat, ghostNoseEarsMat;

  // --- what came of it

  bool isGhost = false, useOldHead = false;
  bool looksUpdated = false;  // the build is done
  float ageRatio = 1;         // as its mind tells; a dog without one is fully grown
  float globalScaleMod = 0, bodyLengthMod = 0, bodyWidthMod = 0, bodyHeightMod = 0;
  Vector3 bodySizeMod;  // length, width, height as they were used
  PatternType chosenPatternType{};
  TailType chosenTailType{};
  WingType chosenWingType{};
  NoseType chosenNoseType{};
  EarType chosenEarType{};
  HornType chosenHornType{};
  int chosenTailNumber = 1, chosenHeadCount = 1, frontLegPairs = 1, backLegPairs = 1;
  int numImages = 0;  // splotches, on a coat that has such
  float chosenHeadSize = 0, chosenHornSize = 0, noseModA = 0, earModA = 0, earCurlLeft = 0, earCurlRight = 0;
  float chosenTailSize = 0, chosenWingSize = 0, snoutTurn = 0, snoutLength = 0, snoutSize = 0;
  BodyBuild build;
  float frontLegGirth = 1, backLegGirth = 1, totalFrontLegLength = 0, totalBackLegLength = 0;

  float GetCombinedLegLength() const { return totalBackLegLength + totalFrontLegLength; }
  float GetMaxCombinedLegLength() const {
    return legScaleYMaxBackBot + legScaleYMaxBackTop + legScaleYMaxFrontBot + legScaleYMaxFrontTop;
  }
  /// For the goals that reward unusual dogs.
  GeneticMeasures GetGeneticMeasures() const;
  float GetDefaultDogScale() const { return dogScale; }
  float GetMaxDogScale() const { return dogScale * (1 + dogScaleGlobalMax); }
  float GetMinDogScale() const { return dogScale * (1 - dogScaleGlobalMin); }

  /// How far genes can move a colour from that of the template, channel by channel.
  struct ColorRange {
    Color min, max;
  };
  struct MaterialRange {
    Color color, emission;  // of the template
    float metal = 0, gloss = 0;
    ColorRange colorRange, emissionRange;
    float metalMax = 0, glossMax = 0;  // how far both may rise; they may fall to 0
  };
  MaterialRange bodyMat, bodyPatternMat, legMat, noseEarMat;

  /// The colours that the genome asks for. What is drawn is kinder to the eye.
  ColorScheme geneColors;

  // The materials that the dog wears; none before the looks are done. A plain dog has no pattern.
  std::shared_ptr<Material> GetBodyMainMaterial() const { return looksUpdated ? coat : nullptr; }
  std::shared_ptr<Material> GetBodyPatternMaterial() const { return looksUpdated ? pattern : nullptr; }
  std::shared_ptr<Material> GetLegMaterial() const { return looksUpdated ? limb : nullptr; }
  std::shared_ptr<Material> GetNoseEarMaterial() const { return looksUpdated ? mark : nullptr; }
  std::shared_ptr<Texture> GetBodyPatternTexture() const { return pattern ? pattern->texture : nullptr; }
  float GetBodyPatternTextureAlpha() const { return pattern ? pattern->color.a : 1; }
  float GetBodyPatternTextureMetallic() const { return pattern ? pattern->metal : 1; }
  float GetBodyPatternTextureSmoothness() const { return pattern ? pattern->gloss : 1; }
  Color GetBodyPatternColor() const { return pattern ? pattern->color : bodyPatternMat.color; }
  Color GetBodyPatternEmissionColor() const { return pattern ? pattern->emission : bodyPatternMat.emission; }
  Color GetNoseEarsColor() const { return mark ? mark->color : noseEarMat.color; }

  /// A ghost lights up while it makes a noise: from 0, a mere outline, to 1.
  void RequestGhostlyColorShift(float glow);
  void EachFrame() override;

 private:
  void Initialize();
  void TakeDeveloperGenome();
  void SetMaterialRanges();
  Routine UpdateLooks();

  // --- reading what the dog shall be like

  void ReadMaterials();
  void ReadBodySize();
  void ChooseParts();
  void ReadLegNumber();
  void ReadLegSize();
  void ReadHead();
  void FitLeg(LegBuild& leg, float offset, float thinnest, float wanted) const;

  // --- building it

  void ShapeBody();
  void ChooseHead();
  void PaintMaterials();
  Routine PaintPattern();
  void PutSkinOnLegs();
  float Chub(const LegBuild& legs, float wantedGirth) const;
  void AddGroundSpots();
  void UpdateWingSize();
  void UpdateTailSize();
  void UpdateNose();
  void UpdateEars();
  void UpdateHorns();
  void UpdateFace();
  void AddAdditionalHeads();
  void PositionHead(Object& head, int index, int headMax);
  void ConnectHead(Object& head);
  Ref<Object> Put(const Template& model, Object& holder, const std::shared_ptr<Material>& material);

  // --- reading genes

  /// The looks that developers have chosen, if any.
  static const CheatLooks* Cheats();
  template <class T>
  static T Chosen(T byGenes, std::optional<T> CheatLooks::*choice) {
    const CheatLooks* cheats = Cheats();
    return cheats ? (cheats->*choice).value_or(byGenes) : byGenes;
  }

  /// What a pair of properties gives: its "Plus" half less its "Minus" half.
  float Gain(GeneticProperty plus, float less, float more);
  float GrownGain(GeneticProperty plus, float less, float more);
  float OldAge() const;  // 0 until the prime is over, 1 for an ancient dog
  float AgeScaled(float puppyValue, float adultValue) {
    return genes->GetAgeRatioModifiedValue(puppyValue, adultValue);
  }
  bool Has(GeneticDomRecProperty trait) const { return gene->GetDomRecPropertyStatus(trait); }

  // --- materials

  struct Finish {
    Color emission;
    float metal = 0, gloss = 0;
  };
  void Wear(const std::shared_ptr<Material>& material, Color color, const Finish& finish, Color glow);
  void WearChosen(const CheatLooks& cheats);
  MaterialRange RangeOf(const Material& material, float mostMetal, float mostGloss) const;
  Color ReadColor(GeneticProperty redPlus, Color base, const ColorRange& range);
  Finish ReadFinish(GeneticProperty metallicPlus, const MaterialRange& range);

  // --- pattern

  std::vector<PatternInfoField> FillPatternInfo();
  SplotchInfoField GenerateSplotchInfo();
  StripeInfoField GenerateStripeInfo();
  RepeatingPatternInfoField GenerateRepeatingInfo(bool isFirst);
  float DrawInfo(float most) {
    return genes->GetSeededRandomValue(genes->GetFloatFromGene(GeneticProperty::PatternInfo, 0, most), 0.f, most);
  }
  int DrawWhole(GeneticProperty key, int most) {
    return genes->GetSeededRandomValue(genes->GetIntFromGene(key, 0, float(most)), 0, most);
  }

  // --- ghosts

  void GhostlyAlphaColorShift(float glow);

  Ref<MasterDogGene> gene;
  Ref<FaceController> faceController;
  Ref<ModelLoader> modelLoader;
  Ref<TextureLoader> textureLoader;
  std::optional<GeneReader> genes;

  bool useBaseGenomeWithoutMutation = false;
  std::shared_ptr<Material> coat, pattern, limb, mark;
  Finish coatFinish, patternFinish, limbFinish, markFinish;
  std::vector<PatternInfoField> patternInfo;
  float wantedFrontGirth = 0, wantedBackGirth = 0;  // before the legs were fitted under the body
  float patternAlpha = 1;

  /// What a ghost wears, at its brightest.
  struct GhostMaterial {
    std::shared_ptr<Material> material;
    Color emission;
    float opacity;
  };
  std::vector<GhostMaterial> ghostMats;
  float currentGhostlyAlpha = 0;

  FIELDS_AND(LooksRanges, isDummy, needsInitialMutation, tail, leftWing, rightWing, faceHolder, legMeshHolder,
             bodyRenderer, oldHead, legMesh, coarseLegMesh, defaultLegMaterial, defaultNoseEarMaterial, ghostBodyMat,
             ghostFaceMat, ghostNoseEarsMat)
};
