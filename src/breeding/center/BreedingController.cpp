/*
 * Breeds a litter from two genes and shows it in the first room. BreedSelectedDogs works out the
 * new stability and starts BreedRoutine, which clears the old dogs, waits a second and requests
 * every pup. Each answer comes to OnDogSpawned, which counts down and reports the litter complete
 * at the last one. RemoveLitter breaks all this off, and AddFinalEggToInventory turns the chosen
 * pup into an egg.
 */
#include "breeding/center/BreedingController.h"

#include <numbers>

#include "breeding/center/DogDispensor.h"
#include "core/cheats/CheatEngine.h"
#include "core/space/BoundingBoxComponent.h"
#include "core/space/NavmeshHelper.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "dog/registry/labels/DogIndicatorController.h"
#include "dog/registry/roster/DogRegistration.h"
#include "engine/physics/Body.h"
#include "engine/sound/Sound.h"
#include "home/construction/ConstructionManager.h"
#include "persistence/saving/SaveLoadManager.h"
#include "player/inventory/InventoryManager.h"

COMPONENT(BreedingController)

/// Every one is as likely as every other.
static Quaternion AnyRotation(Random& random) {
  // The squares of a and b add up to 1, so the result is a unit quaternion. The roots are what
  // makes the spread even; plain shares would favour some rotations.
  const float share = random.Fraction(), a = std::sqrt(1 - share), b = std::sqrt(share);
  const float first = random.Between(0, 2 * std::numbers::pi_v<float>);
  const float second = random.Between(0, 2 * std::numbers::pi_v<float>);
  return {a * std::sin(first), a * std::cos(first), b * std::sin(second), b * std::cos(second)};
}

void BreedingController::Begin() {
  if (const auto navmesh = GlobalIfAny<NavmeshHelper>()) navmesh->Rebuild();
  if (dispensorRef) dispensorRef->HideDispensor();
}

void BreedingController::BreedSelectedDogs(const SaveableDogGene& geneA, const SaveableDogGene& geneB,
                                           bool playSounds) {
  // The generation is raised first, and the new stability is drawn from the old one, so each
  // breeding builds on the last.
  currentStability = rules.StabilityOf(++currentGeneration, currentStability, object->world.random);
  if (playSounds) object->world.Get<Sound>().Play(poofOutSound);
  // Two routines at once would both reset and fill the same counters.
  breedRoutine.Stop();
  breedRoutine = Run(BreedRoutine(geneA, geneB));
}

// The genes are taken by value, as the routine goes on after the caller's own may be gone.
Routine BreedingController::BreedRoutine(SaveableDogGene geneA, SaveableDogGene geneB) {
  CheatEngine::DestroyAllDogs(destroyDogParticles, true, true, false);
  lastLitterSize = 0;
  crossBegun();
  co_await Seconds(1);

  const std::vector<Ref<Object>> rooms = Global<ConstructionManager>()->GetAllRooms();
  if (rooms.empty()) {
    Log::Error("The breeding center has no room for a litter.");
    // The end is reported even without a single pup, so that whoever waits for the litter can go
    // on.
    co_return litterComplete();
  }
  Random& random = object->world.random;
  // The countdown is set for the whole litter before the first request, so an early answer cannot
  // bring it to 0 too soon. The loop runs on its own copy, which the answers do not change.
  const int size = dogsToSpawnCurrent = rules.DrawLitterSize(currentStability, random);
  for (int i = 0; i < size; ++i) {
    DogRequest request{.pos = rooms[0]->Get<BoundingBoxComponent>()->GetBoxCenter(),
                       .customDogAge = DogAge::ADULT,
                       .useTemporaryID = true};
    request.dogGene = LitterRules::DrawPup(geneA, geneB, currentStability, random);
    request.rot = AnyRotation(random);
    // An answer may come after this component is gone, and is then dropped.
    request.callback = [self = Ref(this)](Ref<Object> dog) {
      if (self) self->OnDogSpawned(dog);
    };
    Global<DogRegistration>()->RequestNewDog(std::move(request));
  }
}

/// A pup that was refused counts too, or the litter would never be complete.
void BreedingController::OnDogSpawned(Ref<Object> dog) {
  if (dog) {
    ++lastLitterSize;
    dog->Get<DoggyBrain>()->SetNeedsFrozen(true);
    dog->Get<DogIndicatorController>()->DisableEntireIndicator();
    Scatter(*dog);
    BoundingBoxComponent& box = *dog->Get<BoundingBoxComponent>();
    // Brought up to date first, since the particles appear at its centre.
    box.ForceUpdateBoundingBox();
    Make(destroyDogParticles, box.GetBoxCenter());
    object->world.Get<Sound>().Play(poofInSound);
  }
  // In a litter of three with one refused, the third answer reaches 0 while lastLitterSize is 2.
  if (--dogsToSpawnCurrent == 0) litterComplete();
}

/// All appear at the same place. Each is tossed another way, or they would end in a heap from which none can be picked.
void BreedingController::Scatter(Object& dog) const {
  static constexpr float goldenAngle = 2.4f;  // radians; however many there are, no two go the same way
  // The count was raised just before, so the first pups go at 2.4, 4.8 and 7.2 radians, the last
  // of which is 0.92 past a full turn.
  const float angle = goldenAngle * float(lastLitterSize);
  const Vector3 velocity{scatterSpeed.x * std::cos(angle), scatterSpeed.y, scatterSpeed.z * std::sin(angle)};
  // All parts of the dog get the same velocity, so it flies as a whole and its joints are not
  // pulled apart.
  for (const Ref<Body>& body : dog.GetAllBelow<Body>()) body->SetVelocity(velocity);
}

void BreedingController::RemoveLitter() {
  // First the source, then the requests still open, then the dogs already there. The other way
  // round, a pup could still arrive after the clearing.
  breedRoutine.Stop();
  Global<DogRegistration>()->CancelAllDogRequests();
  CheatEngine::DestroyAllDogs({}, true, true, false);
}

void BreedingController::AddFinalEggToInventory(const SaveableDog& pup, const SaveableDog& initialDogA,
                                                const SaveableDog& initialDogB) {
  // The egg is made from the pup and the two dogs that the breeding began with, and must be in the
  // inventory before the luggage is saved.
  Global<InventoryManager>()->playerInventory.AddEggToInventory(LitterRules::EggOf(pup, initialDogA, initialDogB),
                                                                false);
  // Whoever closes the window during the show that follows has the egg all the same.
  SaveLoadManager::Current()->SaveData(SaveParts::Luggage(), {});
}
