/*
 * Plays a choking fit as one timed routine: a wince, particles at the mouth, a pause, then a lump
 * of food coated in barf and the heave that ends it.
 */
#include "dog/actions/digestion/ChokeOnFoodBehavior.h"

#include "dog/body/feelings/DogParticleController.h"
#include "dog/body/head/MouthController.h"
#include "gut_garden/liquids/Liquid.h"
#include "home/DogHome.h"
#include "player/inventory/InventoryItem.h"

COMPONENT(ChokeOnFoodBehavior)

void ChokeOnFoodBehavior::RequestChoke(Callback callback) {
  if (Accept(std::move(callback), "Attempting to choke but we're already choking.")) Start(ChokeRoutine());
}

Routine ChokeOnFoodBehavior::ChokeRoutine() {
  co_await WinceRoutine();
  particleRef->RequestChokingParticlesStart(fullMouthIndex);
  co_await Seconds(1.5f);
  // Read after the waits, since the head may have moved by then. Without a home or an item, only
  // the lump is left out.
  const Vector3 mouth = mouthRef->MouthPosition(fullMouthIndex);
  if (const auto home = GlobalIfAny<DogHome>(); home && hockedUpFoodObject)
    if (const Ref<Object> lump = home->TrySpawnItem(hockedUpFoodObject, mouth, {}, false))
      Liquid::Coat(*lump, LiquidType::BARF);
  BringUp(mouth, true, purgeModifier);
  Complete();
}
