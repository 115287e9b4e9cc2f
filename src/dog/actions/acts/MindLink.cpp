/*
 * Answers questions about one dog and passes events on to its components, which are looked up
 * afresh at each call, so a link holds nothing but the reference to the dog. Traits and moods come
 * from the brain, calls about the current activity go through BehaviorOf, and ideas go through
 * Offer as distractions. Behaviour calls and offers have no effect on a dog without DogAI, while
 * calls that use the brain or DogAI directly need that component to be there.
 */
#include "dog/actions/acts/MindLink.h"

#include "core/objects/ObjectID.h"
#include "dog/actions/objects/ReservableObject.h"
#include "dog/body/head/DogNoises.h"
#include "dog/body/hub/LegController.h"
#include "dog/body/walking/WalkController.h"
#include "dog/mind/behaviors/DogBehaviorBase.h"
#include "dog/mind/brain/DogFeatController.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "dog/mind/decision/DogAI.h"
#include "dog/mind/distractions/DistractionWitnessDeath.h"
#include "dog/mind/distractions/Distractions.h"
#include "dog/mind/senses/DogState.h"
#include "dog/registry/roster/DogRegistration.h"

static constexpr float rollingRoom = 3;  // half widths of the chest

// Dereferences without a check, so each question about traits or moods requires a dog that has a
// DoggyBrain.
static DoggyBrain& BrainOf(const Object& dog) {
  return *dog.Get<DoggyBrain>();
}

// Gives null in two cases that callers need not tell apart: the dog has no DogAI, or its DogAI
// runs no behaviour.
static Ref<DogBehaviorBase> BehaviorOf(const Object& dog) {
  const Ref<DogAI> ai = dog.Get<DogAI>();
  return ai ? ai->GetCurrentBehavior() : nullptr;
}

/// `isPatient`: it waits its turn after the last distraction.
template <class Distraction>
static void Offer(const Object& dog, bool isPatient, float weight, auto... about) {
  const Ref<DogAI> ai = dog.Get<DogAI>();
  // With the AI switched off the distraction is dropped, not kept for later.
  if (ai && ai->AIEnabled) ai->TryAddNewDistraction(std::make_shared<Distraction>(*ai, weight, about...), isPatient);
}

std::optional<uint64_t> MindLink::ID() const {
  const Ref<ObjectID> id = dog.Get<ObjectID>();
  // An ObjectID alone is not enough: until it has been given a UID, the dog counts as unknown.
  return id && id->HasUID() ? std::optional(id->GetUID()) : std::nullopt;
}

Ref<Object> MindLink::DogWithID(uint64_t id) {
  // Searches all registered dogs one by one. Those without an ID are passed over, because an empty
  // optional never equals a number.
  if (const auto dogs = GlobalIfAny<DogRegistration>())
    for (const Ref<Object>& each : dogs->GetAllDogs())
      if (each && MindLink(*each).ID() == id) return each;
  return nullptr;
}

std::vector<Ref<Object>> MindLink::DogsNear(Object& place) {
  std::vector<Ref<Object>> near;
  // Without a registry the list stays empty, so callers can loop over it unchecked.
  if (const auto dogs = GlobalIfAny<DogRegistration>()) dogs->GetNearbyDogList(&place, near);
  return near;
}

// --- what it is like

SaveableDogPersonality MindLink::Personality() const {
  return BrainOf(dog).personality;
}
DogAge MindLink::Age() const {
  return BrainOf(dog).GetCurrentDogAge();
}
Opinion MindLink::OpinionOf(Object& otherDog) const {
  return BrainOf(dog).GetFeelingTowardsTarget(&otherDog);
}
bool MindLink::IsGhost() const {
  return BrainOf(dog).IsGhost();
}
bool MindLink::IsHappy() const {
  return BrainOf(dog).IsHappy();
}
bool MindLink::IsHungry() const {
  return BrainOf(dog).IsHungry();
}
bool MindLink::IsBored() const {
  return BrainOf(dog).IsBored();
}
bool MindLink::IsTired() const {
  return BrainOf(dog).IsTired();
}

// --- what it senses

bool MindLink::IsSideBlocked(float side) const {
  const Ref<DogState> senses = dog.Get<DogState>();
  // A dog without DogState counts as having room on both sides. The limit is three half widths of
  // the chest.
  return senses && (side > 0 ? senses->RightSideBlocked(rollingRoom) : senses->LeftSideBlocked(rollingRoom));
}

std::optional<Hit> MindLink::CastBiteRay(Object& target, Vector3 bitePosition, int headIndex) const {
  const Ref<DogState> senses = dog.Get<DogState>();
  return senses ? senses->GetFaceHitInfoForGauranteedObject(target, bitePosition, headIndex) : std::nullopt;
}

// --- the running behaviour

bool MindLink::HasBehavior() const {
  return bool(BehaviorOf(dog));
}
bool MindLink::IsBusyEating() const {
  return DogAI::WillBehaviorSolveForNeed(BehaviorOf(dog), Need::Hunger);
}

void MindLink::Interrupt() const {
  if (const Ref<DogAI> ai = dog.Get<DogAI>()) ai->ForceInterruptBehavior();
}

// Leaves it to the running behaviour how to respond to the other dog, whereas Interrupt forces the
// end through DogAI.
void MindLink::InterruptBy(Object& otherDog) const {
  if (const auto behavior = BehaviorOf(dog)) behavior->HandleInterruption(&otherDog, false);
}

void MindLink::HearLoudNoise(Object& source) const {
  if (const auto behavior = BehaviorOf(dog)) behavior->HandleLoudNoise(&source);
}

// Nothing is paid when no behaviour runs, so this has to come before any step that ends the
// behaviour.
void MindLink::PayLoot() const {
  if (const auto behavior = BehaviorOf(dog)) behavior->AwardBehaviorDefinedLoot();
}

void MindLink::PayLoot(float amount) const {
  if (const auto behavior = BehaviorOf(dog)) behavior->AwardBehaviorDefinedAndValuedLoot(amount);
}

void MindLink::SetAbsent(bool isAbsent) const {
  // Both locks are taken and released together. Whoever passes true has to pass false later, or
  // distractions and emotion particles stay locked.
  if (isAbsent) {
    dog.Get<DogAI>()->LockDistractions();
    BrainOf(dog).LockEmotionParticles();
  } else {
    dog.Get<DogAI>()->UnlockDistractions();
    BrainOf(dog).UnlockEmotionParticles();
  }
}

void MindLink::ClearTarget() const {
  dog.Get<DogAI>()->ClearTargetObject();
}

Ref<ReservableObject> MindLink::TargetReservable() const {
  const Ref<DogAI> ai = dog.Get<DogAI>();
  return ai ? ai->GetTargetReservableObject() : nullptr;
}

void MindLink::TakeReservable(ReservableObject& instead) const {
  // The target is replaced before the path is cut short, so whatever the end of the path sets off
  // finds the new object.
  dog.Get<DogAI>()->SetTargetReservableObject(&instead);
  dog.Get<LegController>()->walkControllerRef->FinishPathPrematurely();
}

// --- what comes to its mind

void MindLink::OfferGrowl(Ref<Object> otherDog) const {
  // With another dog the growl competes as a distraction and needs an enabled AI. Without one it
  // goes straight to the noises, which works with the AI off too.
  if (otherDog) Offer<DistractionGrowl>(dog, false, 1, otherDog);
  else dog.Get<DogNoises>()->RequestGrowl(true);
}
void MindLink::OfferComplaint(Ref<Object> otherDog) const {
  if (otherDog) Offer<DistractionComplain>(dog, false, 1, otherDog);
  else dog.Get<DogNoises>()->RequestComplain();
}
void MindLink::OfferFood(Object& food, float weight) const {
  // Food is the one offer made as patient; growls, complaints, sleep and mourning do not wait
  // their turn.
  Offer<DistractionFood>(dog, true, weight, Ref(&food));
}
void MindLink::OfferSleep() const {
  Offer<DistractionSleepImmediately>(dog, false, 1);
}
void MindLink::OfferMourning(Object& dyingDog) const {
  // Weighs 10, against 1 for growls, complaints and sleep. It is handed the dying dog's brain, not
  // the dog itself.
  Offer<DistractionWitnessDeath>(dog, false, 10, dyingDog.Get<DoggyBrain>());
}

// --- what has happened to it

void MindLink::OnBitten(Object& biter) const {
  dog.Get<DogAI>()->OnBittenByDog(&biter);
}
void MindLink::OnLevitated(Object& ghost) const {
  dog.Get<DogAI>()->OnLevitatedByDog(&ghost);
}
void MindLink::OnInteractedWith(Object& otherDog, FeelingTowardsTarget how) const {
  BrainOf(dog).OnInteractedWithByDog(&otherDog, how);
}
void MindLink::OnBiteTaken() const {
  BrainOf(dog).OnBiteTaken();
}
void MindLink::OnBarf() const {
  BrainOf(dog).OnBarf();
}

void MindLink::OnPoopEaten() const {
  // Feats are booked under the dog's ID, so a dog without one eats without any progress being
  // reported.
  if (const auto id = ID()) DogFeatController::ReportPoopFeatProgress(*id, 1);
}

void MindLink::OnSlept(int minutes) const {
  // As with eating, sleep goes unreported without an ID; otherwise the minutes are passed on as
  // the progress made.
  if (const auto id = ID()) DogFeatController::ReportSleepFeatProgress(*id, minutes);
}
