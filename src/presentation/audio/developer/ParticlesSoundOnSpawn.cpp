#include "presentation/audio/developer/ParticlesSoundOnSpawn.h"

#include "engine/drawing/effects/Particles.h"
#include "engine/sound/Sound.h"

COMPONENT(ParticlesSoundOnSpawn)

void ParticlesSoundOnSpawn::Created() {
  const Ref<Particles> particles = object->Get<Particles>();
  if (!particles || soundOnSpawn.empty()) return;
  particles->enteredTriggers.Listen(this, [this](std::span<const ParticleHit> entries) {
    for (size_t i = 0; i < entries.size(); ++i) object->world.Get<Sound>().PlayAt(soundOnSpawn, object->Position());
  });
}
