#pragma once
#include <map>

#include "engine/drawing/effects/Particles.h"

/// Removes its object when the last particle is gone. On the way, particles that have landed can be kept lying still,
/// and hard landings can be heard.
class ParticleBurst : public Component {
 public:
  float customYVelTolerance = 0;         // metres a second up or down, at which a particle counts as landed
  bool stopRotationOnCollision = false;  // landed ones lie still
  std::string soundOnCollision;
  float delayedDestruction = 0;  // seconds that the object stays after the last particle
  Vector3 hitRot{90, 0, 0};      // how a landed particle lies; it keeps its own turn about the vertical axis
  FIELDS(customYVelTolerance, stopRotationOnCollision, soundOnCollision, delayedDestruction, hitRot)

  void Created() override;
  void EachFrame() override;
  void AfterFrame() override;
  void Removed() override;

 protected:
  /// Called once, however the burst ends.
  virtual void EndBurst() {}
  virtual bool HasLanded(const Particle& particle) const;
  /// How far above its place a landed particle lies.
  virtual float LiftOfLanded() const { return 0; }

  Ref<Particles> particleSystemRef;

 private:
  struct Landed {
    Vector3 position, rotation;
    float age;
  };
  void HearCollisions(std::span<const ParticleHit> hits) const;
  Routine EndRoutine();

  std::map<size_t, Landed> landed;  // by the particle's place
  bool destructionProcessed = false;
};
