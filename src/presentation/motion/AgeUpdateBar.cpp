/*
 * Works out where the fill and its marker stand for two ages, puts both at the old age and keeps
 * the way to the new one for the animation. SetAges has to run before AnimateBar, because it also
 * fetches the Inchworm that moves the parts.
 */
#include "presentation/motion/AgeUpdateBar.h"

#include "dog/mind/brain/DoggyBrain.h"

COMPONENT(AgeUpdateBar)

/// A quarter of the way for each age; ancient dogs are beyond its end.
static float GetXPosForAge(DogAge age, float startingXPos, float endingXPos) {
  // With the default ends of the fill, -800 and 0, an age value of 1 gives -800, 3 gives -400 and
  // 5 gives 0.
  return startingXPos + float(int(age) - 1) * 0.25f * (endingXPos - startingXPos);
}

void AgeUpdateBar::SetAges(DogAge oldAge, DogAge newAge) {
  inchwormRef = Global<Inchworm>();
  if (beforeAgeText) beforeAgeText->text = DoggyBrain::GetReadableNameForDogAge(oldAge);
  if (afterAgeText) afterAgeText->text = DoggyBrain::GetReadableNameForDogAge(newAge);
  const auto Prepare = [&](const Ref<Object>& part, float puppy, float adult) {
    const float from = GetXPosForAge(oldAge, puppy, adult), to = GetXPosForAge(newAge, puppy, adult);
    const Vector3 place = part->LocalPose().position;
    part->SetLocalPosition({from, place.y, place.z});
    return Vector3{to - from, 0, 0};
  };
  progressBarMov = Prepare(interiorBar, puppyBarXPos, adultBarXPos);
  progressIndicatorMov = Prepare(progressIndicator, puppyIndicatorXPos, adultIndicatorXPos);
}

Routine AgeUpdateBar::AnimateRoutine() {
  co_await Seconds(0.5f);
  const auto Move = [this](const Ref<Object>& part, Vector3 way, float delay) {
    inchwormRef->RequestEase(part, way, 1,
                             {.adjustStartingPos = false,
                              .easeStyle = Inchworm::EaseStyle::EaseOutBounce,
                              .keepSameParent = true,
                              .startDelay = delay,
                              .useLocalPosition = true});
  };
  // The holder moves against the way between the names, by default 100 along y, so that the new
  // name arrives where the old one was.
  Move(agesHolder, -agesHolderMov, 0.25f);
  Move(interiorBar, progressBarMov, 0);
  Move(progressIndicator, progressIndicatorMov, 0);
}
