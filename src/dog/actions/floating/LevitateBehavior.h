#pragma once
#include "dog/actions/acts/Act.h"
#include "engine/scene/Template.h"
#include "engine/sound/PlayingSound.h"

class GravboostBase;

/// A ghost bends the gravity of a thing, of another dog or of itself, which then bobs about in the air.
class LevitateBehavior : public Act {
 public:
  /// Without a target the ghost itself rises. Complete after some seconds, or when the target is gone; the spell holds
  /// until it is stopped.
  void RequestLevitate(Ref<Object> target, Callback callback);
  void RequestStopLevitating();

  void EachFrame() override;
  void Removed() override;

 private:
  void AimAt(Object& target);
  float GetReferenceHeight() const;

  float levitationTimeLow = 5, levitationTimeHigh = 20;               // seconds
  float levitationGravModLow = 0.05f, levitationGravModHigh = 0.25f;  // shares of the usual gravity
  float hoverHeight = 0.5f;  // as a share of the room's; what rises from the floor swings up to twice that
  std::string levitateLoop = "dog_ghost_levitate_loop";
  float levitateFadeOutTime = 0.5f;
  Template levitationLineBlueprint;
  FIELDS(levitationTimeLow, levitationTimeHigh, levitationGravModLow, levitationGravModHigh, hoverHeight, levitateLoop,
         levitateFadeOutTime, levitationLineBlueprint)

  Ref<Object> levitationTarget, levitationLine;
  std::vector<Ref<GravboostBase>> levitationBoosters;
  float levitationGravMod = 0, secondsLeft = 0;
  PlayingSound currentLevitationLoop;
};
