/*
 * Turns a contact into up to two sounds at its first point: a custom one, if set, and a thud that
 * depends on the surface. Before anything plays, the manager on the body's root is asked whether
 * enough real time has passed since the last impact, so the parts of one body share a single
 * timer. The speed of the contact decides whether it is heard and how loud.
 */
#include "presentation/audio/CollisionSound.h"

#include "engine/physics/Contact.h"
#include "engine/sound/Sound.h"

COMPONENT(SoundingSurface)
COMPONENT(CollisionSoundManager)
COMPONENT(CollisionSound)

bool CollisionSoundManager::CanPlayCollisionSound() const {
  return object->world.clock.realNow - lastTime >= minSeparationRate;
}

void CollisionSoundManager::OnCollisionSoundPlayed() {
  lastTime = object->world.clock.realNow;
}

void CollisionSound::SetCustomCollisionSound(const std::string& newSound, const std::string& customTag,
                                             std::optional<float> minVel, std::optional<float> maxVel) {
  hasCustomCollisionSound = true;
  customCollisionSound = newSound;
  customCollisionSoundFilterTag = customTag;
  customMinVelocity = minVel;
  customMaxVelocity = maxVel;
}

/// Looked up each time, as a body may change its root: it hung on the pivot of a tween, or was a part of a dog.
CollisionSoundManager& CollisionSound::Manager() {
  Object& root = object->Root();
  return *root.GetOrAdd<CollisionSoundManager>();
}

// Maps the speed linearly from slowest..fastest to 0..1, but never below minimumVolume. With 5 and
// 35, a speed of 20 gives 0.5, while 8 gives 0.1 and is raised to 0.25. The two bounds must
// differ, or it divides by zero.
float CollisionSound::VolumeAt(float speed, float slowest, float fastest) const {
  return std::max((std::min(speed, fastest) - slowest) / (fastest - slowest), minimumVolume);
}

void CollisionSound::Touched(const Contact& contact) {
  const Object& otherRoot = contact.other.object->Root();
  // Parts of the same body that touch each other make no sound and don't use up the timer.
  if (&otherRoot == &object->Root() || !Manager().CanPlayCollisionSound()) return;
  Manager().OnCollisionSoundPlayed();  // one that is too soft to be heard keeps the body quiet, too
  const float speed = contact.relativeVelocity.Length();
  // This gate stands before the custom sound too, so a custom minimum below minVelocity doesn't
  // make softer hits heard.
  if (speed < minVelocity || contact.points.empty()) return;

  Sound& sound = object->world.Get<Sound>();
  const Vector3 place = contact.points[0].place;
  const float customMin = customMinVelocity.value_or(minVelocity), customMax = customMaxVelocity.value_or(maxVelocity);
  if (hasCustomCollisionSound && speed >= customMin &&
      (customCollisionSoundFilterTag.empty() || customCollisionSoundFilterTag == otherRoot.tag))
    sound.PlayAt(customCollisionSound, place, {.volume = VolumeAt(speed, customMin, customMax)});
  sound.PlayAt(ThudOn(contact), place, {.volume = VolumeAt(speed, minVelocity, maxVelocity)});
}

std::string CollisionSound::ThudOn(const Contact& contact) const {
  Ref<SoundingSurface> surface;
  // The parent of the object that was hit comes first; the own surface counts only if that one has
  // none.
  for (const Ref<Object> parent : {contact.other.object->Parent(), object->Parent()})
    if (!surface && parent) surface = parent->Get<SoundingSurface>();
  if (!surface) return hardThudID;
  switch (surface->collisionType) {
    case CollisionType::MUD: return mudThudID;
    case CollisionType::SOFT: return softThudID;
    case CollisionType::NORMAL: return hardThudID;
  }
  Log::Error("No valid collision sound found for type: " + NameOf(surface->collisionType));
  return hardThudID;
}
