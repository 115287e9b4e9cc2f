#pragma once
#include "dog/mind/brain/DogAge.h"
#include "engine/text/TextLabel.h"
#include "presentation/motion/Inchworm.h"

/// Shows a dog growing from one age to the next.
class AgeUpdateBar : public Component {
 public:
  Ref<Object> interiorBar, progressIndicator;  // the fill, and the marker that rides on it
  Ref<Object> agesHolder;                      // the two names, of which one is in view
  Ref<TextLabel> beforeAgeText, afterAgeText;
  float puppyIndicatorXPos = -400, adultIndicatorXPos = 400;
  float puppyBarXPos = -800, adultBarXPos = 0;
  Vector3 agesHolderMov{0, -100, 0};  // from the old name to the new one
  FIELDS(interiorBar, progressIndicator, agesHolder, beforeAgeText, afterAgeText, puppyIndicatorXPos,
         adultIndicatorXPos, puppyBarXPos, adultBarXPos, agesHolderMov)

  /// First the ages, then the movement from one to the other.
  void SetAges(DogAge oldAge, DogAge newAge);
  void AnimateBar() { Run(AnimateRoutine()); }

 private:
  Routine AnimateRoutine();

  Vector3 progressIndicatorMov, progressBarMov;
  Ref<Inchworm> inchwormRef;
};
