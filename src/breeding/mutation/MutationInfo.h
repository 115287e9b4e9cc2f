#pragma once
#include "engine/scene/Template.h"

class CanvasArea;
class Image;
class TextLabel;
struct DogFeatures;
struct Mutation;

/// A row of the mutation screen.
class MutationInfo : public Component {
 public:
  void Show(const Mutation& mutation, const DogFeatures& before, const DogFeatures& after);

 private:
  void SetUpdatedValues(const Mutation& mutation);

  Ref<Object> valuesUpdateHolder, materialUpdateHolder;
  Ref<TextLabel> percentageText;
  Ref<Object> positiveArrow, negativeArrow;
  Color positiveColor, negativeColor;
  Ref<CanvasArea> progressBar;                             // the marker on the track
  Ref<Image> originalMaterialImage, mutatedMaterialImage;  // the child of each shows the pattern
  FIELDS(valuesUpdateHolder, materialUpdateHolder, percentageText, positiveArrow, negativeArrow, positiveColor,
         negativeColor, progressBar, originalMaterialImage, mutatedMaterialImage)
};
