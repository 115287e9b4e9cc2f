#include "presentation/audio/developer/TimedSounds.h"

#include "engine/sound/Sound.h"

COMPONENT(PlaySoundAtInterval)
COMPONENT(PlaySoundOnAwake)

static void PlayFrom(const Object& object, const std::string& id, bool isPositional) {
  Sound& sound = object.world.Get<Sound>();
  if (isPositional) sound.PlayAt(id, object.Position());
  else sound.Play(id);
}

void PlaySoundAtInterval::Created() {
  Run(PlayRoutine());
}

Routine PlaySoundAtInterval::PlayRoutine() {
  if (playImmediately) PlayFrom(*object, audioName, positionalSound);
  const float seconds = interval;
  while (true) {
    co_await Seconds(seconds);
    PlayFrom(*object, audioName, positionalSound);
  }
}

void PlaySoundOnAwake::Begin() {
  Run(PlayRoutine());
}

Routine PlaySoundOnAwake::PlayRoutine() {
  co_await Seconds(delay);
  PlayFrom(*object, audioName, positionalSound);
}
