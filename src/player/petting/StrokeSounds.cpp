/*
 * Makes the petting sounds follow the hand. Start begins a quiet friction loop at the source;
 * Follow, once a frame, smooths the pointer's speed, shapes volume and pitch from it and starts a
 * squeak when the speed jumps. Stop fades the loop and clears the state, after which Follow does
 * nothing until the next Start.
 */
#include "player/petting/StrokeSounds.h"

#include "engine/scene/Scene.h"
#include "engine/sound/Sound.h"

namespace {
constexpr float pettingSpeedMax = 0.6f, pettingSpeedSmoothTimer = 0.065f, defaultCamDistance = 5;
constexpr float pettingFrictionVolumeMax = 0.15f, pettingFrictionPitchMin = 0.5f, pettingFrictionPitchMax = 0.75f;
constexpr float speedChangeTriggerMin = 0.035f, speedChangeTriggerMax = 0.1f, speedChangeVolumeMax = 0.3f;
constexpr float speedChangePitchMin = 0.75f, speedChangePitchMax = 1.25f;

/// It swells at once and dies away slowly.
void Approach(const PlayingSound& sound, float volume, float pitch, float seconds) {
  // At 60 frames a second a value may fall by 0.017 a frame but rise by 1.67, so a volume of 0.15
  // needs about 0.15 s to fade.
  const auto Towards = [&](float now, float goal) { return std::clamp(goal, now - seconds, now + 100 * seconds); };
  sound.SetVolume(Towards(sound.Volume(), volume));
  sound.SetPitch(Towards(sound.Pitch(), pitch));
}
}  // namespace

void StrokeSounds::Start(Ref<Object> at) {
  source = at;
  activeFrictionLoop =
      at->world.Get<Sound>().PlayWith("petting_friction_loop", at, {.volume = 0.05f, .pitch = pettingFrictionPitchMin});
}

void StrokeSounds::Stop() {
  activeFrictionLoop.Stop(0.05f);
  *this = {};
}

float StrokeSounds::SmoothedSpeed(Vector2 travel, float distance) {
  const Clock& clock = source->world.clock;
  // Up to a distance of 10 this is 1; at 20 it is 2, as the same pixels then cover more of the
  // dog.
  const float farness = std::max(0.5f * distance, defaultCamDistance) / defaultCamDistance;
  const float pixelsASecond = 0.5f * (std::abs(travel.x) + std::abs(travel.y)) / std::max(clock.realFrame, 1e-4f);
  // 60 pixels sideways in a sixtieth of a second give 1800, and so a speed of 0.5.
  previousPettingSpeeds.push_back({std::min(farness * pixelsASecond / 3600, pettingSpeedMax), clock.realNow});
  // The sample just added has age 0, so the deque never runs empty here or in the division below.
  while (clock.realNow - previousPettingSpeeds.front().time > pettingSpeedSmoothTimer)
    previousPettingSpeeds.pop_front();
  float sum = 0;
  for (const Sample& sample : previousPettingSpeeds) sum += sample.speed;
  return sum / float(previousPettingSpeeds.size());
}

void StrokeSounds::Follow(Vector2 travel, float distance, bool isTouching) {
  if (!source) return;
  const float speed = SmoothedSpeed(travel, distance), rise = speed - std::exchange(previousSpeed, speed);
  // The cosine eases both ends: speed 0.3 gives 0.5, and 0.6 gives 1.
  const float share = isTouching ? 0.5f * (1 - std::cos(pi * speed / pettingSpeedMax)) : 0;
  const float seconds = source->world.clock.realFrame;
  Approach(activeFrictionLoop, pettingFrictionVolumeMax * share,
           Mix(pettingFrictionPitchMin, pettingFrictionPitchMax, share), seconds);
  Approach(currentDirectionSwitchSound, speedChangeVolumeMax * share,
           Mix(speedChangePitchMin, speedChangePitchMax, share), seconds);
  if (!isTouching || rise <= speedChangeTriggerMin) return;
  // A rise of 0.0675 lies halfway, so the squeak starts at volume 0.15.
  const float force = std::min((rise - speedChangeTriggerMin) / (speedChangeTriggerMax - speedChangeTriggerMin), 1.f);
  currentDirectionSwitchSound.Stop(0.1f);
  currentDirectionSwitchSound =
      source->world.Get<Sound>().PlayWith("petting_balloon2", source, {.volume = speedChangeVolumeMax * force});
}
