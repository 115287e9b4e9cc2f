#pragma once
#include <vector>

#include "dog/mind/behaviors/DogBehaviorTargetedEnum.h"
#include "dog/mind/behaviors/FeelingTowardsTarget.h"
#include "engine/scene/Object.h"

class Body;

/// Makes an object more or less tempting for some behaviours.
struct BehaviorScoreModifier {
  std::vector<DogBehaviorTargetedEnum> modifiedBehaviors;
  float finalScoreMultiplier = 1;
  FIELDS(modifiedBehaviors, finalScoreMultiplier)
};

/// An object's side of all that dogs and the player's hand do with it. It sits on the root of whatever dogs can go for,
/// dogs included. It knows who holds it and who looks at it, and when several hold it, they settle that by their
/// natures.
class InteractableBase : public Component {
 public:
  bool applyRegisteredComponentsToChildren = true;  // its bodies thud, raise dust and feel their room's gravity

  float GetMultiplierForBehavior(DogBehaviorTargetedEnum behavior) const;

  // --- where dogs go to use it, and what they look at: its middle and its body, unless a kind has places of its own

  virtual bool HasCustomInteractionPoint() const { return false; }
  virtual Vector3 GetInteractionPoint() const;
  virtual Ref<Object> GetInteractionPointTransform() const { return nullptr; }
  virtual Ref<Object> GetFocusTransform();

  // --- what happens to it

  /// Kinds of interactables finish their set-up here, when the registry has added its components.
  virtual void OnRegisteredComponentsAdded() {}

  /// What the hand pulls at.
  virtual Ref<Body> GetGrabbedBody(Ref<Object> clickedBody);
  virtual void OnObjectGrabbedByPlayer();
  virtual void OnObjectDroppedByPlayer() { isHeldByPlayer = false; }
  virtual void OnObjectThrownByPlayer() {}
  bool IsObjectHeldByPlayer() const { return isHeldByPlayer; }

  virtual void OnObjectGrabbedByDog(Ref<Object> dog);
  virtual void OnObjectDroppedByDog(Ref<Object> dog);
  virtual void OnObjectThrownByDog(Ref<Object> /*dog*/) {}
  virtual void OnObjectBittenByDog(Vector3 /*biteVector*/, Ref<Object> /*dog*/) {}
  /// A behaviour that was aimed at it has come to its natural end.
  virtual void OnObjectInteractedWithByDog(Ref<Object> dog, FeelingTowardsTarget interactionType);

  // --- the dogs that hold it, in the order in which they took hold, and those that look at it

  void AddUser(uint64_t newUser);
  void RemoveUser(uint64_t user) { std::erase(currentUsers, user); }
  const std::vector<uint64_t>& GetUseList() const { return currentUsers; }
  bool IsObjectInUseByAnotherDog(uint64_t dogID) const {
    return currentUsers.size() > 1 || (currentUsers.size() == 1 && currentUsers[0] != dogID);
  }

  void AddFocusingDog(uint64_t newFocusDog);
  void RemoveFocusingDog(uint64_t focusDog) { std::erase(currentFocusingDogs, focusDog); }
  const std::vector<uint64_t>& GetFocusList() const { return currentFocusingDogs; }

 protected:
  std::vector<BehaviorScoreModifier> behaviorScoreModifiers;              // the first that names a behaviour counts
  float multipleUsersCheckTimerLow = 1, multipleUsersCheckTimerHigh = 3;  // seconds between quarrels
  FIELDS(applyRegisteredComponentsToChildren, behaviorScoreModifiers, multipleUsersCheckTimerLow,
         multipleUsersCheckTimerHigh)

 private:
  Routine QuarrelRoutine();
  /// How a dog that holds it takes another holder; none: the player's hand.
  void ProcessMultipleUsers(uint64_t existingUser, Ref<Object> newUser);
  void ForgetLostDogs();

  bool isHeldByPlayer = false;
  std::vector<uint64_t> currentUsers, currentFocusingDogs;
  Running quarrel;
};
