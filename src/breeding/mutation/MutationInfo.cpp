/*
 * Fills one row of the mutation screen from one Mutation. Show sets the name and, if a species is
 * found, its icon and tip, then turns on one of two panels: a number goes through SetUpdatedValues
 * to an arrow, a percentage and a marker, while a colour paints one swatch for each dog.
 */
#include "breeding/mutation/MutationInfo.h"

#include <charconv>

#include "breeding/mutation/MutationList.h"
#include "engine/canvas/CanvasArea.h"
#include "gut_garden/flora/DogGutsManager.h"
#include "presentation/kit/KitPiece.h"

COMPONENT(MutationInfo)

static void PaintSwatch(Image& swatch, Mutation::Kind area, const DogFeatures& dog) {
  const bool isBody = area == Mutation::Kind::BodyColor;
  swatch.color = (isBody ? dog.body : area == Mutation::Kind::LegColor ? dog.legs : dog.noseEars).Seen();
  Image& pattern = *swatch.object->Child(0)->Get<Image>();
  // Only the body carries a pattern, so the swatch's child is off for legs and for nose and ears.
  // A dog may have no pattern, hence the second test before its colour is read.
  pattern.object->Activate(isBody && dog.pattern && dog.patternTexture);
  pattern.texture = dog.patternTexture;
  if (dog.pattern) pattern.color = dog.pattern->Seen();
}

void MutationInfo::Show(const Mutation& mutation, const DogFeatures& before, const DogFeatures& after) {
  KitPiece& row = *object->Get<KitPiece>();
  row.term = mutation.term;
  if (const GutFloraResource* species = Global<DogGutsManager>()->GetFloraForPath(mutation.flora)) {
    row.SetIcon(species->gutFloraPreviewSprite);
    row.tip = species->floraNameLocalized;
  }

  const bool isValue = mutation.kind == Mutation::Kind::Value;
  valuesUpdateHolder->Activate(isValue);
  materialUpdateHolder->Activate(!isValue);
  if (isValue) return SetUpdatedValues(mutation);
  PaintSwatch(*originalMaterialImage, mutation.kind, before);
  PaintSwatch(*mutatedMaterialImage, mutation.kind, after);
}

void MutationInfo::SetUpdatedValues(const Mutation& mutation) {
  const bool hasRisen = mutation.oldValue < mutation.newValue;
  positiveArrow->Activate(hasRisen);
  negativeArrow->Activate(!hasRisen);
  char digits[32];
  const float percent = mutation.Percent() + 0.f;  // never "-0"
  percentageText->text = std::string(digits, std::to_chars(digits, std::end(digits), percent).ptr) + "%";
  percentageText->color = hasRisen ? positiveColor : negativeColor;
  // Both anchors get the same point: for a value of 2 in a range of -10 to 10 it lies at 0.6 of
  // the track.
  const Vector2 place{mutation.Share(), 0.5f};
  progressBar->SetAnchors({place, place});
}
