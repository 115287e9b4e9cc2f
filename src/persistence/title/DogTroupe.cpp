/*
 * Casts one random adult dog for each place, one after the other, and lets each perform as soon as
 * it is found fit. CastRoutine makes and checks the dogs, PerformRoutine runs once per dog and
 * alternates rests with tricks, and TrickRoutine plays a single one. The list dogs holds them all,
 * so that they can be removed along with the troupe.
 */
#include "persistence/title/DogTroupe.h"

#include "core/space/BoundingBoxComponent.h"
#include "dog/actions/postures/LieDownBehavior.h"
#include "dog/actions/postures/PlayBow.h"
#include "dog/actions/postures/SitBehavior.h"
#include "dog/actions/voice/BarkBehavior.h"
#include "dog/body/appendages/TailController.h"
#include "dog/body/head/FaceController.h"
#include "dog/body/hub/LegController.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "dog/mind/decision/DogAI.h"
#include "dog/registry/labels/DogIndicatorController.h"
#include "dog/registry/roster/DogCreation.h"

COMPONENT(DogTroupe)

/// Some dogs do not suit the stage.
static bool IsFit(Object& dog) {
  static constexpr int fewestLegs = 4;        // with less, its tricks end on its back
  static constexpr float largestHalf = 2.5f;  // metres; a larger one pushes the others away and leaves the picture
  return dog.Get<LegController>()->GetLegCount() >= fewestLegs &&
         dog.GetOrAdd<BoundingBoxComponent>()->GetMaxBound() <= largestHalf;
}

Routine DogTroupe::CastRoutine() {
  for (const Ref<Object>& place : places) {
    // The dog goes into the list before it is finished, so Removed also reaches one still in the
    // making. The reference holds because the list grows only at the next place.
    Ref<Object>& dog = dogs.emplace_back();
    // Tries again until a dog is fit. If there is no dog at all, the loop ends and the place stays
    // empty.
    do {
      if (dog) dog->Remove();
      DogRequest request{
          .pos = place->Position(), .rot = place->Rotation(), .randomGenome = true, .customDogAge = DogAge::ADULT};
      // Creation spans several frames. Legs and bounds are judged only once the DogCreation
      // component has gone from the dog.
      dog = DogCreation::Make(object->world, request, nullptr);
      while (dog && dog->Get<DogCreation>()) co_await NextFrame();
    } while (dog && !IsFit(*dog));
    // The routine gets its own Ref, since the list may move its entries as it grows.
    if (dog) Run(PerformRoutine(dog));
  }
  isComplete = true;
}

void DogTroupe::Removed() {
  for (const Ref<Object>& dog : dogs)
    if (dog) dog->Remove();
}

Routine DogTroupe::PerformRoutine(Ref<Object> dog) {
  // It has no needs and no will of its own, and so does not wander off, grow or starve.
  dog->Get<DogAI>()->SetEnabled(false);
  dog->Get<DoggyBrain>()->Disable();
  dog->Get<DogIndicatorController>()->Disable();
  for (const Ref<TailController>& tail : dog->GetAllBelow<TailController>())
    tail->SetTailStateOverride(TailController::TailState::WAGGING);
  // The dog can be removed during any wait, so it is tested again after each one.
  while (dog) {
    dog->Get<FaceController>()->FocusOnTarget(audience);
    co_await Seconds(object->world.random.Between(shortestRest, longestRest));
    if (dog) co_await TrickRoutine(dog);
  }
}

namespace {

// One thing a dog can show: how it begins, how it ends, and the seconds between. Without an end,
// nothing is called when the time is up.
struct Trick {
  void (*begin)(Object& dog);
  void (*end)(Object& dog);
  float seconds;
};

const Trick tricks[] = {{[](Object& dog) { dog.Get<FaceController>()->RequestEmote(HeadEmote::CONFUSED); }, nullptr, 2},
                        {[](Object& dog) { dog.GetBelow<PlayBow>()->RequestPlayBow(); }, nullptr, 3},
                        {[](Object& dog) { dog.GetBelow<SitBehavior>()->RequestSit(); },
                         [](Object& dog) { dog.GetBelow<SitBehavior>()->RequestStandUp(); }, 4},
                        {[](Object& dog) { dog.GetBelow<LieDownBehavior>()->RequestLieDown(); },
                         [](Object& dog) { dog.GetBelow<LieDownBehavior>()->RequestStandUp(); }, 3},
                        {[](Object& dog) { dog.GetBelow<BarkBehavior>()->RequestBark(); },
                         [](Object& dog) { dog.GetBelow<BarkBehavior>()->RequestStopBarking(); }, 1.2f}};

}  // namespace

Routine DogTroupe::TrickRoutine(Ref<Object> dog) {
  // A sit holds for 4 seconds, so with a rest of 2 to 7 before it the round takes 6 to 11.
  const Trick trick = tricks[object->world.random.Whole(0, std::size(tricks))];
  trick.begin(*dog);
  co_await Seconds(trick.seconds);
  if (dog && trick.end) trick.end(*dog);
}
