#pragma once
#include "engine/scene/Object.h"
#include "player/ring/IndicatorAction.h"

/// Whether things with that tag stand in the room and open their ring at once, instead of being carried.
bool IsFixtureTag(const std::string& tag);

/// The rules of one ring: what can be done with a thing, or at a point of the floor, and the doing of it. Commands go
/// to the dog that is selected.
class RingActions {
 public:
  RingActions() = default;
  explicit RingActions(Ref<Object> target) : target(target) {}
  explicit RingActions(Vector3 floorPoint) : floorPoint(floorPoint) {}

  Ref<Object> target;
  std::optional<Vector3> floorPoint;

  /// All that things of its kind have, whether or not it can be done now.
  std::vector<IndicatorAction> Listed() const;
  bool IsValid(IndicatorAction action) const;
  std::vector<IndicatorAction> Offered() const;
  void Run(IndicatorAction action) const;

  /// None while that is in a cocoon.
  static Ref<Object> SelectedDog();

 private:
  bool IsCommandValid(IndicatorAction action, Object& dog) const;
  bool CanDigHere(Object& dog) const;
  void Command(IndicatorAction action, Object& dog) const;
  void DigAtLocation(Object& dog) const;
  void TakeAway(IndicatorAction action) const;
  void AskBeforeDestroyingCore() const;
  /// Calls a method of the target's component of that kind, if it has one.
  template <class T, class Result, class... Given>
  void Call(Result (T::*method)(Given...), std::type_identity_t<Given>... given) const {
    if (const Ref<T> found = target->Get<T>()) ((*found).*method)(given...);
  }
};
