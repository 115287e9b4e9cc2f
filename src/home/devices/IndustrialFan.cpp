/*
 * Pushes loose things along a wind while the device is on. OnSwitched starts and stops sound and
 * particles, EachFrame turns the blades, and the trigger area passes its colliders on to
 * LaunchObject.
 */
#include "home/devices/IndustrialFan.h"

#include "dog/body/physics/Gravboost.h"
#include "engine/drawing/effects/Particles.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/scene/World.h"
#include "engine/sound/Sound.h"
#include "player/hand/ObjectGrabber.h"

COMPONENT(IndustrialFan)

/// On the trigger that is the wind of a fan.
class FanTriggerArea : public Component {
 public:
  Ref<IndustrialFan> fanRef;
  FIELDS(fanRef)

  void TriggerStays(Collider& other) override { fanRef->OnColliderInTriggerArea(other); }
};
COMPONENT(FanTriggerArea)

void IndustrialFan::OnSwitched(bool silently) {
  Sound& sound = object->world.Get<Sound>();
  if (!silently) sound.PlayAt(IsCurrentlyOn() ? fanTurnOnSound : fanTurnOffSound, object->Position());
  // The old loop ends before either branch, so switching on twice leaves one loop running.
  loop.Stop();
  if (!IsCurrentlyOn()) return windParticles->Stop();
  windParticles->Play();
  loop = sound.PlayWith(fanLoopSound, object, {.fadeIn = silently ? 0 : 0.7f});
}

void IndustrialFan::EachFrame() {
  if (!IsCurrentlyOn()) return;
  const Quaternion turn = Quaternion::About(spinAxis, spinSpeedHigh * FrameSeconds());
  spinny->SetLocalRotation((spinny->LocalPose().rotation * turn).Normalized());
}

void IndustrialFan::OnColliderInTriggerArea(Collider& collider) {
  if (IsCurrentlyOn() && ObjectGrabber::IsTagDraggable(collider.object->Root().tag)) LaunchObject(*collider.object);
}

void IndustrialFan::LaunchObject(Object& obj) {
  Ref<Body> body = obj.Get<Body>();
  if (!body) body = obj.Root().GetBelow<Body>();
  if (!body) return Log::Error("Attempting to launch an object without an easily accessible rigidbody.");
  const Vector3 start = positionReferenceTransformStart->Position();
  const Vector3 wind = positionReferenceTransformEnd->Position() - start;
  // The share of the way along the wind, by projection: 3 m into a wind of 4 m is 12 / 16 = 0.75.
  // The two reference points must stand apart, as their squared distance is the divisor.
  const float along = std::clamp(Dot(body->Position() - start, wind) / Dot(wind, wind), 0.f, 1.f);
  // With the default values a body of 1 kg gets 80 N, and the full 150 N from 1.875 kg on.
  const float force = std::min(fanForce * (obj.Get<Gravboost>() ? 2 : 1), maxAcceleration * body->mass);
  body->AddForce(object->Rotation() * Vector3{0, 0, -force * windForceCurve.At(along)});
}
