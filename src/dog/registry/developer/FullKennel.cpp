/*
 * Fills a home with random dogs once the saved ones are loaded. Each dog is requested from the
 * registry, and its callback then turns it into a core, stores it or leaves it at home. `isFull`
 * is set only when no request is outstanding. NameSelectedDog stands apart from this and does
 * nothing if no dog is selected.
 */
#include "dog/registry/labels/DogNameInput.h"
#include "dog/registry/roster/DogRegistration.h"
#include "home/DogHome.h"
#include "persistence/scenes/SceneTransition.h"
#include "player/inventory/InventoryManager.h"

namespace {

/// Gives the player random dogs, at home and in storage, and cores.
class FullKennel : public Component {
 public:
  int atHome = 5, stored = 14, cores = 2;
  bool isFull = false;
  FIELDS(atHome, stored, cores, isFull)

  void Begin() override { Run(FillRoutine()); }
  void NameSelectedDog() {
    if (const auto dogID = Global<DogRegistration>()->GetSelectedDogID()) DogNameInput::Open(object->world, *dogID);
  }
  CALLS(NameSelectedDog)

 private:
  Routine FillRoutine() {
    const auto dogs = Global<DogRegistration>();
    while (!Global<SceneTransition>()->allDogsLoaded) co_await NextFrame();
    // The callbacks hold their own reference to the registry, as they may run after this loop.
    for (int i = 0; i < cores; ++i) Invite(i, [dogs](Ref<Object> dog) { TurnIntoCore(*dogs, dog); });
    for (int i = 0; i < stored; ++i) Invite(i, [dogs](Ref<Object> dog) { dogs->StoreDog(dogs->GetIDFromDog(dog)); });
    for (int i = 0; i < atHome; ++i) Invite(i, {});
    while (dogs->HasOutstandingDogRequests()) co_await NextFrame();
    isFull = true;
  }

  void Invite(int number, DogRequest::DogRequestCallback callback) {
    static constexpr DogAge ages[] = {DogAge::ADULT, DogAge::PUPPY, DogAge::TEEN, DogAge::ADULT, DogAge::CHILD};
    // Ten places in two rows, repeated from number 10 on. Number 7 stands at x = 0, z = 2 and is a
    // teen.
    const Vector3 aside{float(number % 5 - 2) * 3.5f, 0, float(number % 2) * 4 - 2};
    Global<DogRegistration>()->RequestNewDog({.pos = DogHome::GetRoomCenter(Global<DogHome>()->GetTargetRoom()) + aside,
                                              .callback = std::move(callback),
                                              .randomGenome = true,
                                              .customDogAge = ages[number % 5],
                                              .respectMaxDogs = false});
  }

  static void TurnIntoCore(DogRegistration& dogs, Ref<Object> body) {
    // This refers to the registry's own record, so the core must be filled from it before the dog
    // is released. The dog must have a brain.
    const SaveableDog& dog = *dogs.GetSaveableDogFromDog(body);
    Global<InventoryManager>()->playerInventory.AddDogCoreToInventory(
        {dog.dogName, dog.dogGene, dog.brain->dogAge, {}, dog.dogProfile, dog.brain->personality}, true);
    dogs.ReleaseAndRemoveDog(dog);
  }
};

}  // namespace

COMPONENT(FullKennel)
