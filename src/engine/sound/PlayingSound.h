#pragma once
#include <span>
#include <string>

#include "engine/scene/Object.h"

class Sound;
class Voice;

/// The handle of a sound that was asked for. It tests true until the sound has ended or was told to stop; from then on
/// all questions are answered with nothing and all wishes are ignored. A sound that waits or is paused has not ended.
class PlayingSound {
 public:
  PlayingSound() = default;

  explicit operator bool() const;
  bool operator==(const PlayingSound&) const = default;

  std::string Id() const;
  std::string Category() const;
  std::string Clip() const;    // the name of the file that plays
  Ref<Object> Parent() const;  // that it was attached to
  bool IsPlaced() const;       // somewhere in the world
  Vector3 Position() const;    // there

  // In seconds of the clip. Set where it is by playing anew.
  float Time() const;
  float Length() const;

  // 1 is normal. The volume is the sound's own; what is heard is that times its category's volume and all fades.
  float Pitch() const;
  void SetPitch(float pitch) const;
  float Volume() const;
  void SetVolume(float volume) const;
  float Fade() const;
  float HeardVolume() const;

  /// Fades out and ends. It counts as ended at once.
  void Stop(float seconds = 0) const;
  void Pause(float seconds = 0) const;
  void Resume(float seconds = 0) const;
  bool IsPaused() const;

  /// Dampens what is lower than so many hertz; 0 for nothing.
  void SetHighPass(float hertz) const;
  void SetReverb(bool on) const;
  void SetChorus(bool on) const;

  /// The samples that are heard from now on, -1 to 1: how wide a mouth should open.
  void ReadSamples(std::span<float> into) const;

 private:
  friend class Sound;
  PlayingSound(Sound* sound, uint64_t number) : sound(sound), number(number) {}
  auto Ask(auto question) const;  // nothing when it has ended

  Sound* sound = nullptr;
  uint64_t number = 0;
};
