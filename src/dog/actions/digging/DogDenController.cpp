/*
 * Takes the dog in and out of dens and keeps the dog and the den agreed on who is inside.
 * currentlyOccupiedDen is the single mark of being in a den: EnterDen sets it after the move has
 * worked, and ExitDen clears it before anything else.
 */
#include "dog/actions/digging/DogDenController.h"

#include "core/objects/ObjectID.h"
#include "dog/body/hub/LegController.h"
#include "engine/scene/World.h"
#include "engine/sound/Sound.h"
#include "home/dens/DenInteriorManager.h"
#include "home/dens/DogDen.h"

COMPONENT(DogDenController)

uint64_t DogDenController::DogID() const {
  return object->Get<ObjectID>()->GetUID();
}

void DogDenController::Puff(const Template& effect, const std::string& sound) {
  // The place is read at each call, so a puff before a move and one after it appear at the two
  // ends.
  const Vector3 chest = controllerRef->bodyFront->Position();
  object->world.Get<Sound>().PlayAt(sound, chest);
  Make(effect, chest);
}

void DogDenController::EnterDen(Ref<Object> den) {
  if (IsInDen()) return;
  const Ref<DogDen> entered = den->Get<DogDen>();
  const Ref<Object> interior = DenInteriorManager::GetInteriorForDen(den);
  if (!interior || !entered->CanAddOccupant()) return Mind().Interrupt();
  Puff(dogEnterParticleEffects, enterDenSound);
  // A failed move interrupts before the den is recorded, so no occupant has to be taken back.
  if (!DenInteriorManager::EnterDen(*object, *interior)) return Mind().Interrupt();
  currentlyOccupiedDen = entered;
  occupantID = DogID();
  entered->AddOccupant(object);
  Puff(dogExitParticleEffects, enterDenSound);
}

void DogDenController::ExitDen(std::optional<Vector3> customExitPos, bool particles) {
  // Emptied first, so IsInDen is already false during the rest, and a repeated call does nothing.
  const Ref<DogDen> den = std::exchange(currentlyOccupiedDen, nullptr);
  if (!den) return;
  // Uses the ID stored on entering, which has to match the one the den knows the dog by.
  den->RemoveOccupant(occupantID);
  if (particles) Puff(dogExitParticleEffects, exitDenSound);
  DenInteriorManager::ExitDen(*object, *den, customExitPos);
  if (particles && controllerRef) Puff(dogEnterParticleEffects, exitDenSound);
}

std::optional<uint64_t> DogDenController::GetCurrentlyOccupiedDen() const {
  if (!IsInDen()) return std::nullopt;
  return currentlyOccupiedDen->object->Get<PlacedObjectID>()->GetUID();
}

Ref<Object> DogDenController::GetCurrentlyOccupiedDenObject() const {
  return IsInDen() ? currentlyOccupiedDen->object : nullptr;
}

void DogDenController::Removed() {
  RemovePlanks();
  // Frees the place in the den without moving the dog or playing effects, since the dog itself is
  // going away.
  if (IsInDen()) currentlyOccupiedDen->RemoveOccupant(occupantID);
}
