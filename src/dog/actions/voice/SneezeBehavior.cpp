/*
 * Plays a sneeze as one timed routine: a head tips back, is let go with an impulse, and sound,
 * face, loot and particles follow. RequestSneeze starts the routine only if the act is accepted.
 * It ends by itself through the callback, or early through RequestSneezeStop, which also resets
 * the face.
 */
#include "dog/actions/voice/SneezeBehavior.h"

#include "dog/body/feelings/DogParticleController.h"
#include "dog/body/head/DogNoises.h"
#include "dog/body/head/FaceController.h"
#include "dog/body/hub/LegController.h"

COMPONENT(SneezeBehavior)

static constexpr float windupAngle = -65;  // degrees; up

void SneezeBehavior::RequestSneeze(Callback callback) {
  if (Accept(std::move(callback), "Attempting to sneeze but we're already sneezing."))
    currentSneezeRoutine = Run(SneezeRoutine());
}

void SneezeBehavior::RequestSneezeStop() {
  End();
  currentSneezeRoutine.Stop();
  faceRef->ClearOverrideFaceRot();
  faceRef->RequestFace(Face::DEFAULT);
}

Routine SneezeBehavior::SneezeRoutine() {
  const float windup = Dice().Between(windupMin, windupMax);
  faceRef->CancelEmote();
  const DogHead* head = faceRef->GetDogHeadForIndex(Dice().Whole(0, faceRef->GetNumberOfDogHeads()));
  // Without a head, or with the old head, neck stays null: the wind-up is still timed, but nothing
  // is turned or pushed.
  const Ref<Joint> neck = head && !faceRef->OldHead() ? head->emoteJoint : nullptr;
  const Vector3 start = neck ? neck->settings.targetRotation.Angles() : Vector3{};
  for (float timer = 0; timer < windup;) {
    co_await EndOfFrame();
    const float wideEyed = windup * openEyesPercentage;
    // True only in the frame that crosses the mark, so the face is requested once: for a wind-up
    // of 0.8 s and a share of 0.5, at 0.4 s.
    if (timer < wideEyed && timer + FrameSeconds() >= wideEyed) faceRef->RequestFace(Face::SURPRISED, -1, true);
    timer += FrameSeconds();
    // The fourth power holds the head back at first: halfway through, nod is 1/16, about -4
    // degrees, and at the end the full -65.
    const float nod = std::pow(std::min(timer / windup, 1.f), 4.f);
    if (neck) faceRef->SetOverrideFaceRot(start + Vector3{0, windupAngle * nod, 0});
  }
  faceRef->ClearOverrideFaceRot();
  if (neck) neck->object->Get<Body>()->AddImpulse(sneezeImpulse * controllerRef->GetScale(), Axes::Own);
  co_await Seconds(0.1f);

  noisesRef->RequestSneeze();
  faceRef->RequestFace(Face::WINCE, 0.5f, true);
  Mind().PayLoot();
  co_await Seconds(0.05f);
  particleRef->RequestSneezeParticlesStart();
  co_await Seconds(0.95f);
  // Cleared before the callback, which may request the next sneeze and so store a new routine
  // here.
  currentSneezeRoutine = {};
  EndWithCallback()();
}
