#pragma once
#include "engine/scene/Template.h"

class CanvasArea;
class DogStage;
class Image;
class ItemBoxes;
struct SaveableDog;
class TextLabel;

/// Shows the dog of a cocoon and the injections that are held. An injection is used up, and changes nothing.
class MutationInjectionGUIController : public Component {
 public:
  void SetAssociatedDog(const SaveableDog& dog);

  void EachFrame() override;

 private:
  void OnInjectButtonPressed();
  Routine ShowApplied();

  Ref<DogStage> stage;
  Ref<TextLabel> dogNameText;
  Ref<ItemBoxes> injections;
  Ref<Image> injectionAppliedImage;
  Ref<CanvasArea> activeDogDisplayObject;
  float besideInjection = 0, alone = 0;  // where that is when an injection is shown, and when none is left
  FIELDS(stage, dogNameText, injections, injectionAppliedImage, activeDogDisplayObject, besideInjection, alone)
  CALLS(OnInjectButtonPressed)

  Running applying;
};
