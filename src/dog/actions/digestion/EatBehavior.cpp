/*
 * Drives a meal step by step while the food stays in the mouth. RequestEat finds the Eatable and
 * signs the dog up with it; EachStep nods the head and advances a clock whose whole numbers
 * trigger TakeBite. Each bite goes to the Eatable first, then to the mind, the gut and the poop
 * meter. The endings pass through StopEating, which signs the dog off again.
 */
#include "dog/actions/digestion/EatBehavior.h"

#include "core/util/CurveUtil.h"
#include "dog/actions/digestion/DogPoopController.h"
#include "dog/actions/digestion/Eatable.h"
#include "dog/body/head/DogNoises.h"
#include "dog/body/head/MouthController.h"
#include "dog/body/hub/LegController.h"
#include "gut_garden/flora/DogGutController.h"

COMPONENT(EatBehavior)

void EatBehavior::RequestEat(Ref<Object> food, Callback callback) {
  if (!Accept(std::move(callback))) return;
  foodPersonality = Mind().Personality().foodPersonality;
  curveTime = previousCurveTime = 0;
  foodEatable = food ? food->GetAbove<Eatable>() : nullptr;
  // Without anything eatable the request still completes, so the caller gets its callback at once.
  if (!foodEatable) return StopEating();
  foodEatable->AssignDog(object);
  controllerRef->PlantLegs();
}

void EatBehavior::RequestStopEating(bool naturalEnd) {
  if (!IsRunning()) return;
  StopEating();
  if (!naturalEnd) Mind().Interrupt();
}

void EatBehavior::StopEating() {
  const Callback done = EndWithCallback();
  mouthRef->DropObject();
  // The member is emptied before the release, since ReleaseDog may destroy food that is used up.
  if (const Ref<Eatable> food = std::exchange(foodEatable, nullptr)) food->ReleaseDog(object);
  Mind().ClearTarget();
  controllerRef->UnplantLegs();
  // Called last, when mouth, food, target and legs are free again, so the callback can start
  // something new.
  done();
}

void EatBehavior::Removed() {
  if (foodEatable && object->world.CurrentEnding() == Ending::None) foodEatable->ReleaseDog(object);
}

void EatBehavior::EachStep() {
  if (!IsRunning()) return;
  const Ref<Object> held = mouthRef->GetCarriedObject();
  // Roots are compared because the Eatable may sit on another part of the object than the one
  // held. After the last bite, CanBite fails here and the meal ends on the next step.
  if (!foodEatable || !foodEatable->CanBite() || !held || &held->Root() != &foodEatable->object->Root())
    return RequestStopEating(false);
  Nod(CurveUtil::EvaluateAverage(eatCurveZ, curveTime, previousCurveTime), 0.44f);

  using enum FoodPersonalityType;
  if (foodPersonality == FOOD_OBSESSED && Dice().Chance(gruntChance)) noisesRef->RequestGrunt();
  const float pace = foodPersonality == FOOD_OBSESSED ? foodObsessedTimingMod
                     : foodPersonality == FOOD_AVERSE ? foodAverseTimingMod
                                                      : 1;
  previousCurveTime = curveTime;
  curveTime += StepSeconds() * pace * (1 + Dice().Between(-timingUpdateJiggle, timingUpdateJiggle));
  // A bite falls where the shifted time passes a whole number: going from 0.74 to 0.76 gives 0.99
  // and 1.01, so the first bite comes at 0.75.
  if (int(curveTime + biteTimeOffset) != int(previousCurveTime + biteTimeOffset)) TakeBite();
}

void EatBehavior::TakeBite() {
  foodEatable->RequestBite(object, mouthRef->GetActiveMouthIndex(), false);
  if (!foodEatable) return;  // it choked on that one
  if (foodEatable->isPoop) Mind().OnPoopEaten();
  if (Mind().HasBehavior()) {
    Mind().PayLoot();
    Mind().PayLoot(foodEatable->hungerGivenPerBite);
    if (const Eatable::Flora flora = foodEatable->DrawFlora(); flora.species)
      object->Get<DogGutController>()->SpawnNewGutFlora(flora.species, foodEatable, flora.isBoosted);
  }
  object->Get<DogPoopController>()->OnBiteTaken();
  mouthRef->TryTeething();
}
