#pragma once
#include "breeding/eggs/HatchSign.h"

/// The sign of a cocoon. While that is being petted, a heart fills in its place.
class CocoonTimer : public HatchSign {
 public:
  /// How full it is, from 0 to 1.
  void DisplayHeart(float fill);
  void HideHeart() { heartGraphicRequested = false; }
  /// The heart has just become full. It stays in sight for a moment, whatever the hand does.
  void RequestHeartBurst();
  /// The small one that tells that it has been petted enough.
  void ShowFinalHeart() { isLoved = true; }

  void EachFrame() override;

 private:
  Ref<Image> heartGraphic;
  Ref<Object> heartHolder, finalHeart, mutationText;
  float bounceTime = 1;  // seconds
  FIELDS_AND(HatchSign, heartGraphic, heartHolder, finalHeart, mutationText, bounceTime)

  bool heartGraphicRequested = false, isLoved = false;
  float bounceTimeLeft = 0;
};
