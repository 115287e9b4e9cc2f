/*
 * Applies the developer settings of a scene while it runs, and bends the speed of time. Created
 * publishes the engine in cheatRef and notes the normal step, and Begin finds the objects that the
 * frames work on. EachFrame then compares the settings with what was last applied, so others need
 * only write a field. A gradual change of speed begins with RampTo, which fixes start and target,
 * and SpeedRamp carries it on frame by frame.
 */
#include "core/cheats/CheatEngine.h"

#include "core/registry/ObjectRegistration.h"
#include "core/registry/TagGrabber.h"
#include "dog/mind/decision/DogAI.h"
#include "dog/registry/roster/DogRegistration.h"
#include "engine/input/Input.h"
#include "persistence/settings/GlobalProperties.h"

COMPONENT(CheatEngine)

void CheatEngine::Created() {
  // Must be read before any ramp changes the step, as RampTo and Removed both reckon from it.
  originalfixedDelta = object->world.clock.step;
  cheatRef = this;
#ifndef DEVELOPER
  ForgetDeveloperSettings();
#endif
}

void CheatEngine::ForgetDeveloperSettings() {
  publicBuild = true;
  saveModeBreedingOverride = clearDataOnLoad = startWithAllResearchUnlocked = muteMusic = false;
  autoTimescale = forceBrainAge = randomDogGenes = manualDogGenetics = false;
  tutorialEnabled = inGameTimeEnabled = enableUI = AIEnabled = true;
  debugSave.clear();
}

void CheatEngine::Begin() {
  object->world.clock.runsInBackground = runInBackground;
  // Without a registry dogRegRef stays empty, and EachFrame then does nothing at all.
  if (const Ref<ObjectRegistration> registry = ObjectRegistration::registryRef) {
    GUIRef = registry->GetGlobalObject(GlobalObject::GUI, true);
    dogRegRef = GlobalIfAny<DogRegistration>();
  }
  if (dogRegRef) {
    // Applied once without comparing: the previous values begin as true, whatever state the scene
    // is in.
    UpdateUIStatus();
    UpdateAIEnabledStatus();
  }
  // Counts as given by a script, so that the tutorial or the breeding centre does not stop it.
  if (startWithAllResearchUnlocked) UnlockAllResearch(true);
}

void CheatEngine::EachFrame() {
  if (!dogRegRef) return;  // the title has no time to change
  FollowTimescale();
#ifdef DEVELOPER
  if (!publicBuild) HandleKeys();
#endif
  if (enableUI != previousUIValue) UpdateUIStatus();
  if (AIEnabled != previousAIValue) UpdateAIEnabledStatus();
  if (isSpeedRamping) SpeedRamp();
}

void CheatEngine::UpdateUIStatus() {
  if (GUIRef) GUIRef->Activate(enableUI);
  previousUIValue = enableUI;
}

void CheatEngine::UpdateAIEnabledStatus() {
  for (const Ref<Object>& dog : TagGrabber::GetObjectsForTag(TagsEnum::DOG))
    if (const auto mind = dog->Get<DogAI>()) mind->SetEnabled(AIEnabled);
  previousAIValue = AIEnabled;
}

#ifdef DEVELOPER
void CheatEngine::HandleKeys() {
  Input& input = object->world.Get<Input>();
  if (input.IsDown(Key::LeftControl) && input.WasPressed(Key::U)) enableUI = !enableUI;
  if (input.WasCommanded(Key::Tab)) {
    // JAPANESE closes the round and leads back to ENGLISH; any other language goes to the next
    // number.
    currentLanugage = currentLanugage == Language::JAPANESE ? Language::ENGLISH : Language(int(currentLanugage) + 1);
    GameSettings::ApplyGameLanguage(currentLanugage, true);
  }
}
#endif

// --- time

void CheatEngine::ToggleSlowmo() {
  slowmo = autoTimescale = !slowmo;
  // Switching off needs no more than the cleared autoTimescale: FollowTimescale sees it and leads
  // time back to 1, once a ramp that is still under way has arrived.
  if (!slowmo) return;
  framerateUpdateOnTimescale = true;
  cheatTimescale = slowmoTimescale;
  speedRampTime = slowmoSpeedRamp;
}

void CheatEngine::FollowTimescale() {
  float& scale = object->world.clock.scale;
  bool isWanted = autoTimescale;
#ifdef DEVELOPER
  const Input& input = object->world.Get<Input>();
  isWanted |= !publicBuild && input.IsDown(Key::LeftControl) && input.IsDown(Key::T);
#endif
  // The routine steers time by itself until it is done, and a second hand on the scale would
  // disturb it.
  if (speedRampRoutineActive) return;

  const bool isRamped = cheatTimescale < 1 && framerateUpdateOnTimescale;
  // RampTo divides by the time scale, so zero or less must not get there.
  if (isWanted && isRamped && !(cheatTimescale > 0)) {
    Log::Error("Time cannot be slowed down to a standstill step by step. It goes on as it is.");
    cheatTimescale = 1;
  } else if (isWanted && previousTargetTimescale != cheatTimescale) {
    // RampTo notes its goal in previousTargetTimescale, so a held key starts a ramp once and not
    // afresh in each frame.
    targetTimescale = cheatTimescale;
    if (isRamped) RampTo(cheatTimescale);
    else scale = std::clamp(cheatTimescale, 0.f, 100.f);
  } else if (!isWanted && scale == cheatTimescale && cheatTimescale == targetTimescale) {
    // Only a speed that was set from cheatTimescale is taken back; a scale that something else
    // chose is left alone.
    targetTimescale = 1;
    if (isRamped) RampTo(1);
    else scale = 1;
  }
  // The change has to wait for normal speed: the way back above compares the scale with
  // cheatTimescale, and a new value too early would leave time at the old speed.
  if (!isWanted && resetCheatTimescaleTarget && scale == 1 && !isSpeedRamping) {
    framerateUpdateOnTimescale = false;
    cheatTimescale = *std::exchange(resetCheatTimescaleTarget, std::nullopt);
  }
}

void CheatEngine::ResetCheatTimescale(float newTarget) {
  if (cheatRef) cheatRef->resetCheatTimescaleTarget = newTarget;
}

CheatEngine::Speed CheatEngine::CurrentSpeed() const {
  const Clock& clock = object->world.clock;
  return {clock.scale, clock.step, clock.frameRate};
}

void CheatEngine::Use(const Speed& speed) {
  Clock& clock = object->world.clock;
  clock.scale = std::clamp(speed.timescale, 0.f, 100.f);
  clock.step = speed.fixedDelta;
  // Mixing two speeds gives broken frame rates, which are cut down to whole ones.
  clock.frameRate = std::floor(speed.framerate);
}

/// Slower time is played in finer steps and more frames, so that it stays smooth.
void CheatEngine::RampTo(float timescale) {
  // Starting from the speed of this moment lets a new ramp take over from an unfinished one
  // without a jump.
  previous = CurrentSpeed();
  previousTargetTimescale = timescale;
  target = {timescale, originalfixedDelta, normalFramerate};
  if (timescale < 1) {
    // At 0.25 this is 60 / 0.25 = 240, so the step shrinks to a quarter and the frame rate becomes
    // 240 - 60 = 180.
    const int cheatFramerate = int(normalFramerate / timescale);
    target.fixedDelta = originalfixedDelta * normalFramerate / float(cheatFramerate);
    // As many more frames as there are on top of the normal ones, but never fewer than those.
    target.framerate = float(std::max(cheatFramerate - normalFramerate, normalFramerate));
  }
  isSpeedRamping = true;
  totalTimePassed = 0;
}

void CheatEngine::SpeedRamp() {
  // Also catches a ramp time of zero, which would otherwise be divided by below.
  if (totalTimePassed >= speedRampTime) {
    isSpeedRamping = false;
    // Sets the target itself rather than a mixed value, because FollowTimescale compares the scale
    // for equality.
    Use(target);
    if (target.timescale == 1) GlobalProperties::UpdateTargetFramerate(object->world);
    return;
  }
  const float share = totalTimePassed / speedRampTime;
  Use({Mix(previous.timescale, target.timescale, share), Mix(previous.fixedDelta, target.fixedDelta, share),
       Mix(previous.framerate, target.framerate, share)});
  totalTimePassed = std::min(totalTimePassed + FrameSeconds(), speedRampTime);
}

void CheatEngine::RequestSpeedRamp(float holdTime, float waitTime) {
  // A request during a running routine is dropped, not queued.
  if (!speedRampRoutineActive) Run(SpeedRampRoutine(holdTime, waitTime));
}

Routine CheatEngine::SpeedRampRoutine(float holdTime, float waitTime) {
  static constexpr float slow = 0.1f;
  // Set before the wait, so that further requests are turned away from then on.
  speedRampRoutineActive = true;
  co_await Seconds(waitTime);
  const float oldRampTime = std::exchange(speedRampTime, slow);
  targetTimescale = slow;
  RampTo(slow);
  // Counted in real seconds, as game seconds would last ten times as long at a scale of 0.1.
  co_await RealSeconds(speedRampTime + holdTime);
  // Put back before the ramp to 1, so the way back takes the usual time and not the short one.
  speedRampTime = oldRampTime;
  targetTimescale = 1;
  RampTo(1);
  speedRampRoutineActive = false;
}
