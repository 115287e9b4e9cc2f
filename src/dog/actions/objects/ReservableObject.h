#pragma once
#include "engine/scene/Template.h"

class BoundingBoxComponent;
class Image;

enum class ReservableObjectType { NONE, STABLE, BED };

/// Serves one dog at a time. Any number of dogs may reserve it and set out; the first that arrives confirms, and the
/// others give up. It then does its work and calls back, and the dog releases it. Nothing of that is saved.
class ReservableObject : public Component {
 public:
  ReservableObjectType objectType = ReservableObjectType::NONE;
  uint64_t UID = 0;  // given by the registry

  float GetBehaviorScoreMultiplier() const { return behaviorScoreMultiplier; }
  /// Where its user stands: an object of its own, so that a walk there is no walk to the thing.
  Ref<Object> GetTargetTransform() const { return temporaryTargetTransform; }

  bool CanReserveObject(uint64_t dogID) const { return !currentUser || currentUser == dogID; }
  int GetNumberOfReservations() const { return int(currentReservations.size()); }
  void ReserveObject(uint64_t dogID);
  void RemoveReservation(uint64_t dogID) { std::erase(currentReservations, dogID); }

  /// The dog has arrived. The callback comes when the work is done or the object goes away, not on a release.
  void OnConfirm(uint64_t dogID, Callback callback);
  bool IsDogUsingObject(uint64_t dogID) const { return currentUser == dogID; }
  void ReleaseObject(uint64_t dogID);

  /// Something is in its trigger. A dog on its way to another one of this kind takes this one instead.
  void OnTriggerStayReported(Object& visitor);
  void SetTriggerBBC(Ref<BoundingBoxComponent> box) { triggerBBC = box; }

  void SetTutorialArrowState(bool isShown);
  void SetTutorialMode(bool on) { inTutorialMode = on; }

  void Created() override;
  void Enabled() override;
  void EachFrame() override;
  void Disabled() override;
  void Removed() override { FinishWork(); }

 protected:
  /// How far the work for this dog has come by this frame; from 1 on it is done.
  virtual float Work(Object& /*user*/) { return 1; }
  virtual void StartWork(Object& /*user*/) {}

  Ref<Object> targetPoint, tutorialArrow;
  Ref<Object> timerGUI;  // shown while it works
  Ref<Image> timerFill;
  float behaviorScoreMultiplier = 1;
  Event onReserveEvents, onConfirmEvents, onReleaseEvents;
  FIELDS(objectType, targetPoint, tutorialArrow, timerGUI, timerFill, behaviorScoreMultiplier, onReserveEvents,
         onConfirmEvents, onReleaseEvents)

  bool inTutorialMode = false;

 private:
  bool UseObject(uint64_t dogID);
  void GoOnWorking(Object& user);
  void SetWorking(bool on);
  void FinishWork();

  Ref<BoundingBoxComponent> triggerBBC;
  Ref<Object> temporaryTargetTransform;
  std::optional<uint64_t> currentUser;
  std::vector<uint64_t> currentReservations;
  Callback currentCallback;
  bool isWorking = false;
};
