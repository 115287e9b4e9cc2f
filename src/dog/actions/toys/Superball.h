#pragma once
#include "dog/actions/objects/InteractableBase.h"

/// A ball that comes off its first hard bounces faster than it came. It sits on the ball's body.
class Superball : public Component {
 public:
  void InitiateBounce() { currentBounceNum = 0; }
  void StopBounce() { currentBounceNum = windDownBounce; }
  void ApplyThrowMultiplier();
  void ApplyBiteMultiplier(Vector3 biteVector);
  /// It has met something with that impulse.
  void Bounce(float impulse);

  void Touched(const Contact& contact) override;

 private:
  float trueMaxVel = 50;                        // metres a second
  int windDownBounce = 2, zeroMultBounce = 10;  // so many bounces are boosted, then so many are not
  float throwMultiplier = 12, bounceMultiplierMax = 1.25f;
  float minVel = 175, biteImpulse = 25;  // N s: of a hard bounce, and of a bite
  FIELDS(trueMaxVel, windDownBounce, zeroMultBounce, throwMultiplier, bounceMultiplierMax, minVel, biteImpulse)

  int currentBounceNum = 0;
};

/// Winds the superball up when it is thrown, and calms it when it is caught.
class InteractableSuperball : public InteractableBase {
 public:
  void OnRegisteredComponentsAdded() override;
  void OnObjectGrabbedByPlayer() override;
  void OnObjectThrownByPlayer() override { Ball().InitiateBounce(); }
  void OnObjectGrabbedByDog(Ref<Object> dog) override;
  void OnObjectThrownByDog(Ref<Object> dog) override;
  void OnObjectBittenByDog(Vector3 biteVector, Ref<Object>) override { Ball().ApplyBiteMultiplier(biteVector); }

 private:
  Superball& Ball() const { return *object->GetBelow<Superball>(Include::All); }
};
