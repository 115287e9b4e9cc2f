/*
 * Holds a dog upright through its LegController: each update restores the rotation, then
 * stabilizes.
 */
#include "dog/body/WalkController.h"

#include "dog/body/LegController.h"

void WalkController::Created() {
  // Looked up once, so the LegController must already be on this object.
  legControllerRef = object->Get<LegController>();
}

void WalkController::UpdateWalk(bool /*debugWalk*/) {
  legControllerRef->RestoreRotation(legControllerRef->GetDefaultRestoreMod());
  legControllerRef->Stabilize();
}
