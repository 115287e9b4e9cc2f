#pragma once
#include "dog/mind/brain/Need.h"
#include "engine/canvas/Image.h"

class DoggyBrain;
struct SaveableDog;

/// Shows one of a dog's needs as a bar.
class StatBar : public Component {
 public:
  Need needType = Need::Hunger;
  // Above two thirds, above one third and below.
  Color fullColorBar, midColorBar, emptyColorBar;
  Color fullColorBarUnderlay, midColorBarUnderlay, emptyColorBarUnderlay;
  Ref<Image> overlay, underlay;  // the bar and what lies under it
  Ref<Object> overlayScaler;     // as wide as the value
  float updateRate = 2;          // how fast the bar follows, in widths a second
  FIELDS(needType, fullColorBar, midColorBar, emptyColorBar, fullColorBarUnderlay, midColorBarUnderlay,
         emptyColorBarUnderlay, overlay, underlay, overlayScaler, updateRate)

  /// A living dog, whose need it follows; without one it is full.
  void SetBrainRef(Ref<DoggyBrain> brain);
  /// A stored dog, as it is now.
  void SetSaveableDogRef(const SaveableDog* dog);

  void EachFrame() override;

 private:
  void UpdateVisuals();

  float currentStatValue = 1;
  Ref<DoggyBrain> activeBrainRef;
};
