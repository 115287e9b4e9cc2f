#pragma once
#include "dog/mind/brain/Opinion.h"
#include "engine/scene/Object.h"

class ReservableObject;
enum class DogAge;
enum class FeelingTowardsTarget;
struct Hit;
struct SaveableDogPersonality;

/// All that acts and things ask of a dog's mind, and tell it. They know nothing of behaviours and distractions, and
/// perform all the same for a dog that runs none, as in trials.
class MindLink {
 public:
  explicit MindLink(Object& dog) : dog(dog) {}

  /// None for a dog that no registry knows.
  std::optional<uint64_t> ID() const;
  /// None when that dog is no longer in the world.
  static Ref<Object> DogWithID(uint64_t id);
  /// The dogs that can see and hear something.
  static std::vector<Ref<Object>> DogsNear(Object& place);

  // --- what it is like

  SaveableDogPersonality Personality() const;
  DogAge Age() const;
  Opinion OpinionOf(Object& otherDog) const;
  bool IsGhost() const;
  bool IsHappy() const;
  bool IsHungry() const;
  bool IsBored() const;
  bool IsTired() const;

  // --- what it senses

  /// Whether there is no room to roll to the right (1) or to the left (-1).
  bool IsSideBlocked(float side) const;
  /// Where the teeth of that head meet the target on their way to a point.
  std::optional<Hit> CastBiteRay(Object& target, Vector3 bitePosition, int headIndex) const;

  // --- the running behaviour

  bool HasBehavior() const;
  bool IsBusyEating() const;
  void Interrupt() const;
  void InterruptBy(Object& otherDog) const;
  void HearLoudNoise(Object& source) const;
  /// The act has come to its point: the behaviour pays what it promised for that, or so much.
  void PayLoot() const;
  void PayLoot(float amount) const;
  /// While it is, nothing distracts the dog and its moods do not show.
  void SetAbsent(bool isAbsent) const;
  void ClearTarget() const;
  /// The bed or stable that it is on its way to, and a way to make it stop at another.
  Ref<ReservableObject> TargetReservable() const;
  void TakeReservable(ReservableObject& instead) const;

  // --- what comes to its mind

  /// None: at the player's hand, at once and without letting go.
  void OfferGrowl(Ref<Object> otherDog) const;
  void OfferComplaint(Ref<Object> otherDog) const;
  void OfferFood(Object& food, float weight) const;
  void OfferSleep() const;
  void OfferMourning(Object& dyingDog) const;

  // --- what has happened to it

  void OnBitten(Object& biter) const;
  void OnInteractedWith(Object& otherDog, FeelingTowardsTarget how) const;
  void OnLevitated(Object& ghost) const;
  void OnBiteTaken() const;
  void OnBarf() const;
  void OnPoopEaten() const;
  void OnSlept(int minutes) const;

 private:
  Object& dog;
};
