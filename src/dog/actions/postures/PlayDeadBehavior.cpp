#include "dog/actions/postures/PlayDeadBehavior.h"

#include "dog/body/feelings/DogParticleController.h"
#include "dog/body/head/FaceController.h"
#include "dog/body/hub/LegController.h"
#include "dog/body/walking/WalkController.h"

COMPONENT(PlayDeadBehavior)

void PlayDeadBehavior::RequestPlayDead() {
  if (!Accept({}, "Attempting to play dead but we're already doing so.")) return;
  faceRef->RequestFace(Face::DEAD);
  GoLimp();
  Mind().SetAbsent(true);
  controllerRef->walkControllerRef->RemoveFacingTarget();
}

void PlayDeadBehavior::RequestStopPlayingDead() {
  if (!End()) return;
  faceRef->RequestFace(Face::DEFAULT);
  particleRef->RequestSurpriseParticlesStart(true, true);
  EndLimp();
  Mind().SetAbsent(false);
}

void PlayDeadBehavior::EachStep() {
  if (IsRunning()) KnockOver();
}
