#include "dog/actions/acts/MindLink.h"

#include "core/objects/ObjectID.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "dog/mind/decision/DogAI.h"
#include "dog/registry/roster/DogRegistration.h"
#include "engine/physics/Physics.h"

std::optional<uint64_t> MindLink::ID() const {
  const Ref<ObjectID> id = dog.Get<ObjectID>();
  return id && id->HasUID() ? std::optional(id->GetUID()) : std::nullopt;
}

Ref<Object> MindLink::DogWithID(uint64_t id) {
  if (const auto dogs = GlobalIfAny<DogRegistration>())
    for (const Ref<Object>& each : dogs->GetAllDogs())
      if (each && MindLink(*each).ID() == id) return each;
  return nullptr;
}

void MindLink::Interrupt() const {
  if (const Ref<DogAI> ai = dog.Get<DogAI>()) ai->ForceInterruptBehavior();
}

// Stand-in: the rest waits for the mind.
std::vector<Ref<Object>> MindLink::DogsNear(Object&) {
  return {};
}
SaveableDogPersonality MindLink::Personality() const {
  return {};
}
Opinion MindLink::OpinionOf(Object&) const {
  return Opinion::NEUTRAL;
}
bool MindLink::IsGhost() const {
  return false;
}
bool MindLink::IsHappy() const {
  return false;
}
bool MindLink::IsHungry() const {
  return false;
}
bool MindLink::IsBored() const {
  return false;
}
bool MindLink::IsTired() const {
  return false;
}
bool MindLink::HasBehavior() const {
  return false;
}
bool MindLink::IsBusyEating() const {
  return false;
}
void MindLink::InterruptBy(Object&) const {}
void MindLink::HearLoudNoise(Object&) const {}
void MindLink::PayLoot() const {}
void MindLink::PayLoot(float) const {}
void MindLink::SetAbsent(bool) const {}
void MindLink::ClearTarget() const {}
void MindLink::OfferGrowl(Ref<Object>) const {}
void MindLink::OfferComplaint(Ref<Object>) const {}
void MindLink::OfferFood(Object&, float) const {}
void MindLink::OfferSleep() const {}
void MindLink::OfferMourning(Object&) const {}
void MindLink::OnBitten(Object&) const {}
void MindLink::OnBiteTaken() const {}
void MindLink::OnBarf() const {}
void MindLink::OnPoopEaten() const {}
void MindLink::OnSlept(int) const {}
bool MindLink::IsSideBlocked(float) const {
  return false;
}
DogAge MindLink::Age() const {
  return DogAge::ADULT;
}
std::optional<Hit> MindLink::CastBiteRay(Object&, Vector3 bitePosition, int headIndex) const {
  const Vector3 from = dog.Get<DogAI>()->MouthPosition(headIndex);
  return dog.world.Get<Physics>().NearestOnRay(from, (bitePosition - from) * 1.2f, {.except = &dog});
}
Ref<ReservableObject> MindLink::TargetReservable() const {
  return nullptr;
}
void MindLink::TakeReservable(ReservableObject&) const {}
void MindLink::OnInteractedWith(Object&, FeelingTowardsTarget) const {}
