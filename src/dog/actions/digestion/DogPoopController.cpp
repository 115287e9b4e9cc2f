/*
 * Counts bites into a meter, waits a random time once it is full, then raises needsPoop. From then
 * on the meter climbs with time instead of bites, until Poop clears both and drops the item.
 */
#include "dog/actions/digestion/DogPoopController.h"

#include "dog/actions/digestion/DogPoop.h"
#include "dog/actions/digestion/Rear.h"
#include "dog/actions/digging/DogDenController.h"
#include "dog/body/feelings/DogParticleController.h"
#include "persistence/records/DogRecords.h"
#include "player/inventory/InventoryItem.h"

COMPONENT(DogPoopController)

void DogPoopController::OnBiteTaken() {
  if (needsPoop || poopMeter >= poopMeterMax) return;
  if (++poopMeter >= poopMeterMax) StartPoopRoutine();
}

void DogPoopController::StartPoopRoutine() {
  if (!poopCountdownRoutine) poopCountdownRoutine = Run(PoopCountdownRoutine());
}

Routine DogPoopController::PoopCountdownRoutine() {
  co_await Seconds(object->world.random.Between(poopTimerMin, poopTimerMax));
  needsPoop = true;
}

void DogPoopController::EachFrame() {
  // With the defaults, the way from 10 to the emergency mark of 15 takes 5 / 0.16, about 31
  // seconds.
  if (needsPoop && poopMeter >= poopMeterMax) poopMeter += FrameSeconds() * poopMeterAutoIncrement;
}

void DogPoopController::Poop() {
  // Reset before the drop, so the need is gone even if nothing could be dropped.
  needsPoop = false;
  poopMeter = 0;
  const Ref<Object> dropped = DropFromRear(*object, poop, dogPoopSound);
  if (!dropped) return;
  object->Get<DogParticleController>()->RequestSurpriseParticlesStart(true, false);
  const float scale =
      object->LocalPose().scale.x * object->world.random.Between(poopSizeVariationLow, poopSizeVariationHigh);
  const Ref<DogDenController> den = object->Get<DogDenController>();
  if (den && den->IsInDen()) dropped->SetLocalScale({scale, scale, scale});
  else dropped->Get<DogPoop>()->GrowTo(scale);
}

SaveablePoopController DogPoopController::Save() const {
  return {poopMeter, needsPoop, IsInPoopRoutine()};
}

void DogPoopController::Load(const SaveablePoopController& record) {
  poopMeter = std::max(record.poopMeter, 0.f);
  needsPoop = record.needsPoop;
  // The time left is not in the record, so a countdown under way starts over with a new random
  // length. A full meter without the need also starts one, as further bites would no longer do so.
  if (record.isInPoopRoutine || (!needsPoop && poopMeter >= poopMeterMax)) StartPoopRoutine();
}
