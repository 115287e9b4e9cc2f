/*
 * Fills a floor with dogs and keeps each of them walking. InviteRoutine asks for the dogs, and the
 * callback of each request adds a guest and starts a WanderRoutine for it, which rests and then
 * runs WalkRoutine, over and over. A click only leaves a call with the nearest guest; the routines
 * look for it as they wait. Guests are known by their index, because the list may move in memory
 * as it grows, and none is ever taken out of it.
 */
#include "app/developer/playground/DogRoom.h"

#include "core/registry/ObjectRegistration.h"
#include "dog/body/hub/LegController.h"
#include "dog/body/walking/WalkController.h"
#include "dog/registry/roster/DogRegistration.h"
#include "engine/navigation/Navigation.h"

COMPONENT(DogRoom)

void DogRoom::Begin() {
  // The ground must be known before the first dog looks for a way over it.
  object->world.Get<Navigation>().RebuildNow();
  Run(InviteRoutine());
}

/// One after the other, as building a dog takes a while.
Routine DogRoom::InviteRoutine() {
  Random& random = object->world.random;
  const auto dogs = Global<DogRegistration>();
  for (int i = 0; i < count; ++i) {
    // Adults stand here twice and so are drawn twice as often as each other age.
    static constexpr DogAge ages[] = {DogAge::PUPPY, DogAge::CHILD, DogAge::TEEN, DogAge::ADULT, DogAge::ADULT};
    // On a grid, so that none stands on another.
    const int columns = (count + 2) / 3;
    // Three rows at most, with shares from -1 to 1. For 10 dogs there are 4 columns: the first
    // gets x -0.75 and z -1, the last x -0.25 and z 1.
    const Vector3 place{(float(i % columns) + 0.5f) / float(columns) * 2 - 1, 0, float(i / columns) - 1};
    // Half the height of the object leads from its middle to its upper side, and the dog starts
    // half a metre above that.
    DogRequest request{.pos = object->Position() + place * half * 0.8f + Vector3{0, 0.5f + object->Scale().y / 2, 0},
                       .rot = Quaternion::About({0, 1, 0}, random.Between(0, 360))};
    request.randomGenome = true;
    request.customDogAge = ages[random.Whole(0, std::size(ages))];
    if (i == count - 1) request.manualBlueprint = manualBlueprint;
    request.callback = [this](const Ref<Object>& dog) {
      guests.push_back({dog, {}});
      Run(WanderRoutine(guests.size() - 1));
    };
    // The loop below waits until the callback has added guest number i, and only then goes on to
    // the next request.
    dogs->RequestNewDog(std::move(request));
    while (int(guests.size()) <= i) co_await NextFrame();
  }
}

Vector3 DogRoom::SomewhereOnTheFloor() {
  Random& random = object->world.random;
  const Vector3 share{random.Between(-1, 1), 0, random.Between(-1, 1)};
  const Vector3 wanted = object->Position() + Vector3{0, object->Scale().y / 2, 0} + share * half;
  // When navigation knows no point near the one drawn, that one is used as it is.
  return object->world.Get<Navigation>().NearestPoint(wanted, 3, 0.5f).value_or(wanted);
}

Routine DogRoom::WanderRoutine(size_t guest) {
  while (guests[guest].dog) {
    float rest = object->world.random.Between(shortestRest, longestRest);
    // The rest is slept in slices of a tenth of a second, so that a click can cut it short.
    for (; rest > 0 && !guests[guest].call; rest -= 0.1f) co_await Seconds(0.1f);
    // The call must be cleared before the walk, since WalkRoutine stops as soon as it sees one.
    // One that comes during the walk stays for the next round.
    const std::optional<Vector3> call = std::exchange(guests[guest].call, std::nullopt);
    co_await WalkRoutine(guest, call.value_or(SomewhereOnTheFloor()));
  }
}

/// Until the dog is there, has given up, or is wanted elsewhere.
Routine DogRoom::WalkRoutine(size_t guest, Vector3 place) {
  const Ref<LegController> hub = guests[guest].dog ? guests[guest].dog->Get<LegController>() : nullptr;
  if (!hub) co_return;
  const Ref<Object> target = object->world.Make("Target");
  target->SetPosition(place);
  // Shared with the callback, which may still be held by the walk controller when this routine has
  // ended.
  const auto isThere = std::make_shared<bool>(false);
  WalkRequest request;
  request.isGroundPosition = request.destroyTargetAfter = true;
  hub->walkControllerRef->SetPathingTarget(
      target, [isThere] { *isThere = true; }, request);
  // The callback may have run already, inside SetPathingTarget, and then there is no walk to
  // start.
  if (!*isThere) hub->StartSimulatedWalk();
  // The dog can vanish during any wait, so the hub is checked again each time and once more after
  // the loop. A walk gets about 40 seconds at most.
  for (float time = 0; time < 40 && hub && hub->IsWalking() && !*isThere && !guests[guest].call; time += 0.1f)
    co_await Seconds(0.1f);
  if (!hub) co_return;
  hub->StopSimulatedWalk();
  hub->walkControllerRef->RemoveFacingTarget();
}

void DogRoom::PointerClicked(const PointerEvent& click) {
  Guest* nearest = nullptr;
  float distance = std::numeric_limits<float>::infinity();
  for (Guest& guest : guests) {
    // Guests whose dog is gone keep their entry, so that the indices of the others still hold.
    if (!guest.dog) continue;
    const float own = (guest.dog->Get<LegController>()->bodyFront->Position() - click.point).Length();
    if (own < distance) {
      distance = own;
      nearest = &guest;
    }
  }
  if (nearest) nearest->call = click.point;
}
