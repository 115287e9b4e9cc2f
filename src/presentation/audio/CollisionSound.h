#pragma once
#include "engine/scene/World.h"

/// What a wall or a floor covering sounds like when something hits it.
enum class CollisionType { NORMAL, SOFT, MUD };

/// Sits on the parent of the colliders that have this surface. Walls are derived from it.
class SoundingSurface : public Component {
 public:
  CollisionType collisionType = CollisionType::NORMAL;
  FIELDS(collisionType)
};

/// On the root of a body: it lets the body make one impact sound at a time, however many of its parts hit something.
class CollisionSoundManager : public Component {
 public:
  bool CanPlayCollisionSound() const;
  void OnCollisionSoundPlayed();

 private:
  float minSeparationRate = 0.1f;  // real seconds
  FIELDS(minSeparationRate)
  double lastTime = 0;
};

/// Thuds when its object hits another one: the faster, the louder.
class CollisionSound : public Component {
 public:
  /// A sound of the object's own, beside the thud; with a tag, only against objects whose root carries it.
  void SetCustomCollisionSound(const std::string& newSound, const std::string& customTag = "",
                               std::optional<float> minVel = {}, std::optional<float> maxVel = {});

  void Touched(const Contact& contact) override;

 private:
  CollisionSoundManager& Manager();
  float VolumeAt(float speed, float slowest, float fastest) const;
  std::string ThudOn(const Contact& contact) const;

  std::string mudThudID = "thud_mud", softThudID = "thud_soft", hardThudID = "thud_hard";
  std::string customCollisionSound;
  bool hasCustomCollisionSound = false;
  std::optional<float> customMinVelocity, customMaxVelocity;  // metres a second
  std::string customCollisionSoundFilterTag;
  float minVelocity = 5, maxVelocity = 35;
  float minimumVolume = 0.25f;
  FIELDS(mudThudID, softThudID, hardThudID, customCollisionSound, hasCustomCollisionSound, customMinVelocity,
         customMaxVelocity, customCollisionSoundFilterTag, minVelocity, maxVelocity, minimumVolume)
};
