#pragma once
#include "engine/scene/Template.h"

class BoundingBoxComponent;
struct Contact;

/// On the root of an object: makes dust and stars where it hits something hard, the more the harder, and tells a dog's
/// mind about it. When two such objects collide, only one of them does.
class DustBurstController : public Component {
 public:
  bool specialBurst = false;  // always the big stars

  /// Handles one impact that a DustBurst has reported.
  void RequestBurst(const Contact& contact);
  /// Makes it wait as if it had just had a burst.
  void ClearBurstTimer() { burstTimer = burstSeparationMin; }

  void Created() override;
  void EachFrame() override;

 private:
  void MakeBurst(const Contact& contact, float strength, bool isSpecial);
  void TellDog(Object& otherRoot);

  Template dustBurst{"Particles/objectDust"}, flairBurst_1{"Particles/objectFlairBurst_1"};
  Template starBurst{"Particles/starHitBurst"}, starBurstSingle{"Particles/starHitBurstSingle"};
  float defaultSize = 1.5f;                    // metres; how big an object makes the dust as it is designed
  float burstSeparationMin = 0.25f;            // seconds
  int minBurst = 2, maxBurst = 8;              // crumbs of dust
  float burstVelMin = 100, burstVelMax = 800;  // N s of an object of 12 kg; they grow with its mass
  FIELDS(specialBurst, dustBurst, flairBurst_1, starBurst, starBurstSingle, defaultSize, burstSeparationMin, minBurst,
         maxBurst, burstVelMin, burstVelMax)

  float burstTimer = 0;
  Ref<BoundingBoxComponent> boundingBoxRef;
};

/// On each body of such an object: reports its impacts to the controller.
class DustBurst : public Component {
 public:
  void Created() override;
  void Touched(const Contact& contact) override;

 private:
  Ref<DustBurstController> controllerRef;
};

/// Makes the same dust whenever its object bumps into something at speed.
class DustParticleSpawner : public Component {
 public:
  void CreateParticles();

  void Touched(const Contact& contact) override;

 private:
  Template dustParticles;
  float dustVelocityMin = 10;  // metres a second
  FIELDS(dustParticles, dustVelocityMin)
};
