/*
 * Reads number, thickness, length and stance of the legs from the genes, and later dresses the
 * finished legs. ReadLegNumber comes before ReadLegSize, since FitLeg shares the room among the
 * pairs, and both the trunk's length and width must be in `build` by then. PutSkinOnLegs needs the
 * legs that the LegController lists, and AddGroundSpots finds them by the linkers which
 * PutSkinOnLegs adds.
 */
#include "dog/genome/looks/DogLooks.h"
#include "dog/body/hub/LegController.h"
#include "dog/genome/looks/LegMeshLinker.h"
#include "engine/drawing/effects/GroundSpot.h"
#include "persistence/settings/GameSettings.h"

using enum GeneticProperty;
using enum GeneticDomRecProperty;

void DogLooks::ReadLegNumber() {
  const auto Count = [&](GeneticProperty key) {
    const float count = genes->GetDynamicSeparatedFloatFromGene(key, legNumberMin, legNumberMax, false);
    // Only full steps count: a value of 5 at a rate of 2 gives two pairs.
    return int(std::floor(count / legNumberIncreaseRate));
  };
  backLegPairs = Chosen(Count(LegPairsBack), &CheatLooks::backLegPairNum);
  frontLegPairs = Chosen(Count(LegPairsFront), &CheatLooks::frontLegPairNum);
  const int limit = GameSettings::cappedGenetics ? cappedLegPairs : cappedLegPairsHard;
  // Front and back take turns in giving up a pair, but an end with one pair left passes the turn
  // to the other. With a limit of 3, four in front and one behind become two and one; with a limit
  // of 4, three and three become two and two.
  for (int pass = 1; frontLegPairs + backLegPairs > limit; ++pass) {
    const bool fromFront = pass % 2 ? frontLegPairs > 1 : backLegPairs <= 1;
    --(fromFront ? frontLegPairs : backLegPairs);
  }
  if (frontLegPairs < 1) frontLegPairs = 1;
  else if (backLegPairs < 1) backLegPairs = 1;

  build.front.pairs = frontLegPairs;
  build.front.hasLeft = !Has(MISSING_FRONT_LEFT_LEG);
  build.front.hasRight = !Has(MISSING_FRONT_RIGHT_LEG);
  build.back.pairs = backLegPairs;
  build.back.hasLeft = !Has(MISSING_BACK_LEFT_LEG);
  build.back.hasRight = !Has(MISSING_BACK_RIGHT_LEG);
}

void DogLooks::ReadLegSize() {
  // For thickness, age moves the upper limit too; for length it only adds an offset.
  const float thickestFront = AgeScaled(legScaleXZMaxFrontPuppy, legScaleXZMaxFront);
  const float thickestBack = AgeScaled(legScaleXZMaxBackPuppy, legScaleXZMaxBack);
  const float puppyLength = AgeScaled(puppyLegModY, 0), puppyGirth = AgeScaled(puppyLegModXZ, 0);
  using Choice = std::optional<float> CheatLooks::*;
  // A developer's choice replaces the gene's gain before youth is added and the sum is clamped, so
  // it cannot leave the range either.
  const auto Girth = [&](GeneticProperty plus, float less, float more, Choice choice) {
    return std::clamp(Chosen(GrownGain(plus, less, more), choice) + puppyGirth + defaultScaleAdd, -less, more);
  };
  const auto Length = [&](GeneticProperty plus, float less, float more, Choice choice) {
    return std::clamp(Chosen(GrownGain(plus, less, more), choice) + puppyLength, -less, more);
  };
  LegBuild &front = build.front, &back = build.back;
  front.girth = Girth(LegScaleXZFrontPlus, legScaleXZMinFront, thickestFront, &CheatLooks::legXZFrontScale);
  back.girth = Girth(LegScaleXZBackPlus, legScaleXZMinBack, thickestBack, &CheatLooks::legXZBackScale);
  front.top = Length(LegScaleYFrontTopPlus, legScaleYMinFrontTop, legScaleYMaxFrontTop, &CheatLooks::legYFrontTopScale);
  front.bottom =
      Length(LegScaleYFrontBotPlus, legScaleYMinFrontBot, legScaleYMaxFrontBot, &CheatLooks::legYFrontBotScale);
  back.top = Length(LegScaleYBackTopPlus, legScaleYMinBackTop, legScaleYMaxBackTop, &CheatLooks::legYBackTopScale);
  back.bottom = Length(LegScaleYBackBotPlus, legScaleYMinBackBot, legScaleYMaxBackBot, &CheatLooks::legYBackBotScale);
  totalFrontLegLength = front.top + front.bottom;
  totalBackLegLength = back.top + back.bottom;

  // FitLeg may thin the legs, so the wish is kept for Chub, which draws them partly as thick as
  // the genes asked.
  wantedFrontGirth = front.girth;
  wantedBackGirth = back.girth;
  FitLeg(front, legFrontOffset, legScaleXZMinFront,
         Chosen(Gain(StanceWidthFrontPlus, stanceWidthMin, stanceWidthMax), &CheatLooks::frontStanceWidth));
  FitLeg(back, legBackOffset, legScaleXZMinBack,
         Chosen(Gain(StanceWidthBackPlus, stanceWidthMin, stanceWidthMax), &CheatLooks::backStanceWidth));
  frontLegGirth = front.girth;
  backLegGirth = back.girth;
}

/// Keeps legs as thin as the room under the body asks for, and finds their stance in what room is left: `wanted` is 1
/// for as wide as possible and -1 for as narrow as possible.
void DogLooks::FitLeg(LegBuild& leg, float offset, float thinnest, float wanted) const {
  // The trunk is not stretched yet when this runs, hence the factors. After ShapeBody they would
  // count twice.
  const float length = bodyFront->LocalPose().scale.x * (1 + build.length);
  const float width = bodyFront->LocalPose().scale.z * (1 + build.width);
  float side = width / 2 + legOverhang - minLegSeparation - (leg.pairs > 1 ? legPairSpace : 0);
  // If nothing is left, the space for pairs is given back, and 0.1 is the least, so the room stays
  // above zero.
  if (side <= 0) side = std::max(side + legPairSpace, 0.1f);
  // Lengthwise the pairs share what the offsets leave: a length of 2 less 0.4 gives four pairs 0.4
  // each. The tighter direction decides.
  const float room = std::min((length - offset - legEndOffset) / float(leg.pairs), side);
  // Solves thickness * (1 + girth) = room: a thickness of 0.4 in a room of 0.3 gives -0.25. The
  // lower limit wins over the room.
  if (legThickness * (1 + leg.girth) > room) leg.girth = std::max((room - legThickness) / legThickness, -thinnest);

  // Left and right never meet, and a narrow dog keeps its legs under it.
  const float half = legThickness * (1 + leg.girth) / 2 + minLegSeparation / 2;
  // Stance counts from the hip, and negative is inwards. With `half` at 0.2 and the hip at 0.3,
  // the narrowest is -0.1, which puts the leg's centre 0.2 from the middle.
  const float place = object->Get<BodyPlan>()->hip.z, narrowest = half - place;
  // The hip's own place, or further in if the trunk is too narrow for that, but never past the
  // narrowest.
  const float usual = std::max(std::min(width / 2 + legOverhang - half - place, 0.f), narrowest);
  // A wish of -0.5 already goes 82% of the way.
  const float inwards =
      1 - std::pow(1 - std::clamp(-wanted, 0.f, 1.f), 2.5f);  // it is a short way, so it begins at once
  // At 0 both branches give the usual stance, so a small mutation across it makes no jump.
  leg.stance = wanted > 0 ? usual + wanted * widestStance : Mix(usual, narrowest, inwards);
}

/// How much thicker than they are thin legs are drawn: halfway to what the genes want, as far as their neighbours
/// leave room. Short dogs would walk on matches otherwise.
float DogLooks::Chub(const LegBuild& legs, float wantedGirth) const {
  // Takes the trunk's length as it stands, without the factor FitLeg uses, so it belongs after
  // ShapeBody.
  const float length = bodyFront->LocalPose().scale.x, own = 1 + legs.girth;
  const float apart = legs.pairs > 1 ? (length - legEndOffset) / float(legs.pairs) : length + legEndOffset;
  const float room = apart / (1.4f * legThickness);  // a leg's skin widens towards the paw
  // The result multiplies the leg's own thickness and is at least 1. A leg at 0.6 whose genes want
  // 1.2 is drawn at 0.93 if there is room, which is a factor of 1.55.
  return std::max(std::min(Mix(own, 1 + wantedGirth, 0.55f), room) / own, 1.f);
}

// Counts pairs, missing legs included: two and two are many, two and one are not.
static bool HasManyLegs(const BodyBuild& build) {
  return build.front.pairs + build.back.pairs > 3;
}

void DogLooks::PutSkinOnLegs() {
  const std::vector<LegPair>& pairs = object->Get<LegController>()->legPairs;
  for (int i = 0; i < int(pairs.size()); ++i)
    for (const Ref<Object>& leg : {pairs[i].leftLeg, pairs[i].rightLeg}) {
      // A pair can lack a leg on either side.
      if (!leg) continue;
      const Ref<Object> holder = leg->Parent();
      const Ref<MeshRenderer> skin = object->world.Make(holder->name + "Mesh", legMeshHolder)->Add<MeshRenderer>();
      skin->mesh = HasManyLegs(build) ? coarseLegMesh : legMesh;
      // All legs share this one material, which PaintMaterials has to have made before.
      skin->materials = {limb};
      skin->skeleton = holder;
      skin->Enable(!isGhost);  // ghosts show no legs

      // Relies on the controller listing the front pairs first.
      const bool isFront = i < build.front.pairs;
      const Ref<LegMeshLinker> linker = holder->Add<LegMeshLinker>();
      linker->legBaseObject = skin->object;
      linker->BeefUpLeg(isFront ? Chub(build.front, wantedFrontGirth) : Chub(build.back, wantedBackGirth));
      linker->LeanIn(isFront ? *bodyFront : *bodyBack);
    }
}

/// A wide one under either half and a small one under each paw: without them a dog seems to float.
void DogLooks::AddGroundSpots() {
  const auto Add = [](Object& part, float radius, float reach) {
    const Ref<GroundSpot> spot = part.Add<GroundSpot>();
    spot->radius = radius;
    spot->reach = reach;
  };
  const Vector3 half = bodyFront->Scale();
  for (const Ref<Object>& segment : {bodyFront, bodyBack})
    Add(*segment, 0.55f * (half.x + half.z), half.y + 2 * build.scale);
  // Dogs with many legs get the two wide spots only.
  if (HasManyLegs(build)) return;
  for (const Ref<LegMeshLinker>& leg : object->GetAllBelow<LegMeshLinker>()) {
    // Each leg with a linker must have a FootBone below it.
    Object& ankle = *leg->object->FindBelow("FootBone");
    Add(ankle, 0.4f * ankle.Scale().z, 0.8f * build.scale);
  }
}
