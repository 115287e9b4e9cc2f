#pragma once
#include "dog/actions/acts/Act.h"

class InteractableTV;

/// The dog stares at a television, perhaps sitting, for a while and for as long as it is bored. A lazy one may doze off
/// afterwards.
class WatchTVBehavior : public Act {
 public:
  /// Complete, and over, when it has seen enough; a request that is refused is complete at once. The dog loses its
  /// behaviour when the picture goes off or out of its sight.
  void RequestWatch(Ref<InteractableTV> newTV, Callback callback = {});
  void RequestStop();
  bool CanSeeTV() const;
  void TransitionToSleep() const { Mind().OfferSleep(); }

  void EachFrame() override;

 private:
  void LookAway();
  bool IsLayabout() const;

  float watchTimeMin = 15, TVNotVisibleTimeBeforeInterruption = 1;  // seconds
  float sitChanceDefault = 0.25f, sitChanceLayabout = 0.75f, sleepChanceLayabout = 0.25f;
  FIELDS(watchTimeMin, TVNotVisibleTimeBeforeInterruption, sitChanceDefault, sitChanceLayabout, sleepChanceLayabout)

  Ref<InteractableTV> currentTV;
  bool sitRequested = false;
  float watchedTime = 0, unseenTime = 0;
};
