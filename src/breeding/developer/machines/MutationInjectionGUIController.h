#pragma once
#include "engine/scene/Template.h"

class DogStage;
class Image;
class ItemBoxes;
struct SaveableDog;
class TextLabel;

/// Shows the dog of a cocoon and the injections that are held. An injection is used up, and changes nothing.
class MutationInjectionGUIController : public Component {
 public:
  void SetAssociatedDog(const SaveableDog& dog);

 private:
  void OnInjectButtonPressed();
  Routine ShowApplied();

  Ref<DogStage> stage;
  Ref<TextLabel> dogNameText;
  Ref<ItemBoxes> injections;
  Ref<Image> injectionAppliedImage;
  FIELDS(stage, dogNameText, injections, injectionAppliedImage)
  CALLS(OnInjectButtonPressed)

  Running applying;
};
