// Wishes for dogs, fulfilled one after the other.
#include "dog/registry/roster/DogRegistration.h"
#include "core/space/BoundingBoxComponent.h"
#include "dog/body/hub/LegController.h"
#include "dog/mind/brain/DogPersonality.h"
#include "dog/mind/decision/DogAI.h"
#include "dog/registry/codes/DogCode.h"
#include "dog/registry/roster/DogCreation.h"
#include "dog/registry/roster/ObjectSpawnParticles.h"
#include "home/DogHome.h"
#include "progression/ghosts/GhostManager.h"
#include "progression/goals/GoalsController.h"

/// The id of the player's dog that a request brings back.
static std::optional<uint64_t> OwnedIDOf(const DogRequest& request) {
  return request.playerOwned && request.existingDog ? std::optional(request.existingDog->dogID) : std::nullopt;
}

void DogRegistration::RequestNewDog(DogRequest request) {
  // A display dog gets no record and takes none of the player's places.
  if (request.isDisplayDog) request.playerOwned = false;
  if (request.existingDog) request.isGhost |= request.existingDog->isGhost;
  // A refusal is answered at once: the callback gets null before this method returns.
  if (request.playerOwned && request.respectMaxDogs && !MakeRoomFor(request)) return GiveUp(request);
  dogRequests.push_back(std::move(request));
  // One routine works through the whole queue; a wish that arrives while it runs is simply
  // appended.
  if (!queueRoutine) queueRoutine = Run(ProcessDogRequests());
}

void DogRegistration::RequestReservedDog(DogRequest request) {
  // The place was counted beforehand. Without one the wish is dropped and its callback is not
  // called.
  if (reservedDogCount <= 0) return;
  --reservedDogCount;
  RequestNewDog(std::move(request));
}

bool DogRegistration::MakeRoomFor(const DogRequest& request) {
  if (GetNumberOfOwnedAndLoadingDogsIncludingGhosts() < maxDogs) return true;
  // Ghosts give way to living dogs, not to other ghosts. If `maxDogs` were 10, with 8 living dogs
  // and 2 ghosts, a living dog would be let in and the oldest ghost sent away, but another ghost
  // would be refused. With 10 living dogs both are refused.
  if (request.isGhost || GetNumberOfOwnedAndLoadingDogsMinusGhosts() >= maxDogs) return false;
  if (const auto ghosts = GlobalIfAny<GhostManager>()) ghosts->DespawnOldestGhost();
  return true;
}

/// A dog whose body does not come must not go on counting as in the world: no list would show it.
void DogRegistration::GiveUp(DogRequest& request) {
  // If a body with this id still stands in the world, the record stays as it is.
  if (const auto dogID = OwnedIDOf(request); dogID && !GetDogFromID(*dogID)) MoveToStorage(*dogID);
  if (request.callback) request.callback(nullptr);
}

void DogRegistration::WithdrawRequestsFor(uint64_t dogID) {
  for (DogRequest& request : dogRequests) {
    if (OwnedIDOf(request) != dogID) continue;
    // Marked, not erased: ProcessDogRequest counts on its wish staying at the front across frames.
    // It takes the marked wish out itself and answers its callback with null.
    request.isWithdrawn = true;
    if (&request == &dogRequests.front()) SafeDestroy(dogInTheMaking);
  }
}

void DogRegistration::CancelAllDogRequests() {
  // The routine must stop before the queue is emptied, since it reads `front()` when it goes on.
  // The callbacks of cancelled wishes are not called.
  queueRoutine.Stop();
  dogRequests.clear();
  SafeDestroy(std::exchange(dogInTheMaking, nullptr), true);
}

Routine DogRegistration::ProcessDogRequests() {
  while (!dogRequests.empty()) {
    co_await NextFrame();                    // by then a body that this one replaces has given up its id
    Running one = Run(ProcessDogRequest());  // on its own, so that an error in a callback ends only that
    // If this routine is itself stopped, as by CancelAllDogRequests, the inner one must not run on
    // with an empty queue.
    const Finally stop([&one] { one.Stop(); });
    co_await one.End();
    // The flag limits this to the wishes of a loaded game; dogs asked for later empty the queue
    // without reporting again.
    if (dogLoadInProgress && dogRequests.empty()) OnAllDogsLoaded();
  }
}

Routine DogRegistration::ProcessDogRequest() {
  if (!dogRequests.front().isWithdrawn) {
    // A copy: the wish itself stays in the queue, so that it counts as loading, and keeps the
    // caller's callback. The copy reports to OnDogCreated, which calls the caller's.
    DogRequest wish = dogRequests.front();
    wish.callback = [this](Ref<Object> dog) { OnDogCreated(dog); };
    dogInTheMaking = DogCreation::Make(object->world, std::move(wish), this);
    // OnDogCreated sets `dogInTheMaking` to null, so a difference from this reference after the
    // loop means delivery.
    const Ref<Object> body = dogInTheMaking;
    const Ref<DogCreation> creation = body->Get<DogCreation>();
    while (creation && creation->IsAtWork()) co_await NextFrame();
    if (dogInTheMaking != body) co_return;  // it was delivered
  }
  // Reached by a withdrawn wish and by a creation that ended without delivering, for instance
  // through an error.
  SafeDestroy(std::exchange(dogInTheMaking, nullptr));
  DogRequest failed = std::move(dogRequests.front());
  // Out of the queue before GiveUp, whose callback may ask for another dog: the failed wish must
  // no longer count then.
  dogRequests.pop_front();
  GiveUp(failed);
}

void DogRegistration::OnDogCreated(Ref<Object> dog) {
  const DogRequest request = std::move(dogRequests.front());
  // The queue is put in order before anything that may fail or ask for more dogs. If the callback
  // throws, ProcessDogRequest is not left with a wish that was already fulfilled.
  dogRequests.pop_front();
  dogInTheMaking = nullptr;
  if (!request.isDisplayDog && GlobalIfAny<DogHome>() && !dog->Get<BoundingBoxComponent>()->MoveToGoodLocation())
    Log::Error("No valid placement position for spawned dog: " + dog->name);
  // After the move to a good location, so that the record gets the final position, and before the
  // callback, which may store the dog.
  if (request.playerOwned) SaveDog(dog, true);
  if (request.callback) request.callback(dog);
  // The callback may have destroyed the dog, as the one in TryImportDog does, so it is checked
  // again.
  if (dog && GetInWorldOwnedDogsCount() == maxDogs) GoalsController::SetGoalEvent(GoalCondition::MAX_DOGS_IN_PEN, 1);
}

// --- what is waiting

bool DogRegistration::IsLoadingOwnedDogs() const {
  return std::ranges::any_of(dogRequests, &DogRequest::playerOwned);
}

bool DogRegistration::IsGivenDogBeingLoaded(uint64_t dogID) const {
  return std::ranges::count(GetListOfOwnedDogsBeingLoaded(), dogID);
}

std::vector<uint64_t> DogRegistration::GetListOfOwnedDogsBeingLoaded() const {
  std::vector<uint64_t> ids;
  // A new dog has no id before it is made, so it is missing here, though
  // GetNumberOfOwnedDogsBeingLoaded counts it.
  for (const DogRequest& request : dogRequests)
    if (const auto dogID = OwnedIDOf(request); dogID && !request.isWithdrawn) ids.push_back(*dogID);
  return ids;
}

int DogRegistration::GetNumberOfOwnedDogsBeingLoaded(bool includeGhosts) const {
  return int(std::ranges::count_if(dogRequests, [&](const DogRequest& request) {
    return request.playerOwned && !request.isWithdrawn && (includeGhosts || !request.isGhost);
  }));
}

// --- those who ask on the registry's behalf

void DogRegistration::RebuildDog(Ref<Object> dog, bool saveGene) {
  if (!GetSaveableDogFromDog(dog)) return Log::Error("A dog without a record cannot be rebuilt: " + dog->name);
  const Ref<Object> puff = Make(genePillParticles, dog->Get<LegController>()->bodyFront->Position());
  puff->SetLocalScale(dog->Scale());
  // The rebuilding is left to this component, which gets the dog and whether its gene is to be
  // saved. Until then the old body stays, with its AI off.
  ObjectSpawnParticles& spawner = *puff->Get<ObjectSpawnParticles>();
  spawner.SetExistingDog(dog);
  spawner.SetSaveGene(saveGene);
  if (const Ref<DogAI> mind = dog->Get<DogAI>()) mind->AIEnabled = false;
}

bool DogRegistration::TryImportDog(const std::string& dogCode, std::function<void(std::optional<uint64_t>)> stored) {
  const auto home = GlobalIfAny<DogHome>();
  const Ref<Object> room = home ? home->GetTargetRoom() : nullptr;
  // Both refusals come before anything is queued: after `false`, `stored` is never called.
  if (!room) return false;
  const auto code = DogCode::Read(dogCode, DogPersonality::GenerateNewPersonality(object->world.random));
  if (!code) return false;

  const auto Store = [this, stored](Ref<Object> dog) {
    // The id is read first, because StoreDog destroys the body. If no dog could be made, `stored`
    // gets no id.
    const std::optional<uint64_t> dogID = dog ? std::optional(GetIDFromDog(dog)) : std::nullopt;
    if (dog) StoreDog(*dogID);
    if (stored) stored(dogID);
  };
  // The dog goes to storage as soon as it is made, so the limit for dogs in the world does not
  // apply to it.
  RequestNewDog({.pos = DogHome::GetRoomCenter(room),
                 .dogGene = code->gene,
                 .callback = Store,
                 .customDogAge = code->age,
                 .respectMaxDogs = false,
                 .customDogAgeProgress = code->ageProgress,
                 .customEndOfLifeModifier = code->endOfLifeModifier,
                 .customLifeExtension = code->lifeExtension,
                 .customDogPersonality = code->personality});
  return true;
}
