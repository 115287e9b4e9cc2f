#include "dog/actions/acts/WatchTVBehavior.h"

#include "dog/actions/postures/SitBehavior.h"
#include "dog/actions/toys/InteractableTV.h"
#include "dog/body/feelings/DogParticleController.h"
#include "dog/body/head/FaceController.h"
#include "persistence/records/DogRecords.h"

COMPONENT(WatchTVBehavior)

void WatchTVBehavior::RequestWatch(Ref<InteractableTV> newTV, Callback callback) {
  if (!newTV || !Accept(callback)) {
    Log::Error("Attempting to watch TV but we're already doing so.");
    if (callback) callback();
    return;
  }
  currentTV = newTV;
  watchedTime = unseenTime = 0;
  sitRequested = Dice().Chance(IsLayabout() ? sitChanceLayabout : sitChanceDefault);
  if (sitRequested) object->Get<SitBehavior>()->RequestSit();
  faceRef->FocusOnTarget(newTV->GetFocusTransform());
}

void WatchTVBehavior::RequestStop() {
  End();
  LookAway();
}

void WatchTVBehavior::LookAway() {
  currentTV = nullptr;
  faceRef->StopFocus();
  if (std::exchange(sitRequested, false)) object->Get<SitBehavior>()->RequestStandUp();
}

bool WatchTVBehavior::CanSeeTV() const {
  return faceRef->CanSeeFocusObject();
}

bool WatchTVBehavior::IsLayabout() const {
  return Mind().Personality().energyPersonality == EnergyPersonalityType::LAYABOUT;
}

void WatchTVBehavior::EachFrame() {
  if (!IsRunning()) return;
  watchedTime += FrameSeconds();
  unseenTime = CanSeeTV() ? 0 : unseenTime + FrameSeconds();
  const bool isOff = !currentTV || !currentTV->IsCurrentlyOn();
  if (isOff) particleRef->RequestSurpriseParticlesStart(true, false);
  if (isOff || unseenTime > TVNotVisibleTimeBeforeInterruption) {
    RequestStop();
    return Mind().Interrupt();
  }
  if (watchedTime < watchTimeMin || Mind().IsBored()) return;
  LookAway();
  EndWithCallback()();
  if (IsLayabout() && (Mind().IsTired() || Dice().Chance(sleepChanceLayabout))) TransitionToSleep();
}
