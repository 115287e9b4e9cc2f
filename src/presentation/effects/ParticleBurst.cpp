#include "presentation/effects/ParticleBurst.h"

#include "engine/sound/Sound.h"

COMPONENT(ParticleBurst)

void ParticleBurst::Created() {
  particleSystemRef = object->GetBelow<Particles>(Include::All);
  if (particleSystemRef && !soundOnCollision.empty())
    particleSystemRef->collided.Listen(this, [this](std::span<const ParticleHit> hits) { HearCollisions(hits); });
}

void ParticleBurst::HearCollisions(std::span<const ParticleHit> hits) const {
  static constexpr float hard = 10;  // metres a second
  for (const ParticleHit& hit : hits)
    if (std::abs(hit.velocity.y) > hard) object->world.Get<Sound>().PlayAt(soundOnCollision, hit.point);
}

// --- the end

void ParticleBurst::EachFrame() {
  if (destructionProcessed || (particleSystemRef && particleSystemRef->IsPlaying())) return;
  destructionProcessed = true;
  if (delayedDestruction > 0) Run(EndRoutine());
  else object->Remove();
}

Routine ParticleBurst::EndRoutine() {
  co_await Seconds(delayedDestruction);
  object->Remove();
}

void ParticleBurst::Removed() {
  EndBurst();
}

// --- what has landed

bool ParticleBurst::HasLanded(const Particle& particle) const {
  return stopRotationOnCollision && std::abs(particle.velocity.y) <= customYVelTolerance;
}

void ParticleBurst::AfterFrame() {
  if (!particleSystemRef) return;
  std::vector<Particle>& all = particleSystemRef->all;
  for (size_t i = 0; i < all.size(); ++i) {
    Particle& particle = all[i];
    auto known = landed.find(i);
    if (known != landed.end() && (!particle.IsAlive() || particle.age < known->second.age)) {  // another one by now
      landed.erase(known);
      known = landed.end();
    }
    if (!particle.IsAlive()) continue;
    if (known == landed.end()) {
      if (!HasLanded(particle)) continue;
      const Vector3 place = particle.position + Vector3{0, LiftOfLanded(), 0};
      known = landed.insert({i, {place, {hitRot.x, hitRot.y + particle.rotation.y, hitRot.z}, 0}}).first;
    }
    particle.position = known->second.position;
    particle.rotation = known->second.rotation;
    particle.velocity = particle.spin = {};
    known->second.age = particle.age;
  }
}
