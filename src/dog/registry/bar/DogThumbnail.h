#pragma once
#include "dog/mind/brain/Need.h"
#include "engine/scene/Template.h"

class DogThumbnailController;
class KitPiece;

/// One dog in the bar: its portrait, the need that presses it, and the knob that sends it into its cocoon.
class DogThumbnail : public Component {
 public:
  void SetDog(uint64_t dogID, Ref<DogThumbnailController> controller);
  uint64_t GetAssociatedDogID() const { return associatedDogID; }

  void EachFrame() override;

 private:
  void ThumbnailClicked();
  void OnMutateButtonClicked();
  void UpdateNeedIcons(Need need);

  Ref<KitPiece> needIcon, enterCocoonButton;
  float doubleClickWindow = 0.3f;  // seconds
  FIELDS(needIcon, enterCocoonButton, doubleClickWindow)

  uint64_t associatedDogID = 0;
  Ref<DogThumbnailController> controllerRef;
  Need shownNeed = Need::None;
  std::optional<double> lastClickTime;
};
