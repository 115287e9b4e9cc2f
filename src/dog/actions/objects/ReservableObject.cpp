/*
 * Takes a dog from reservation through arrival and work to release. OnConfirm makes it the single
 * user and interrupts the others, then runs StartWork and a first step of Work, which EachFrame
 * repeats until progress reaches 1. FinishWork calls back but leaves currentUser set, so the place
 * stays taken until ReleaseObject. EachFrame also releases it when the user no longer exists, and
 * interrupts a user that has left the trigger.
 */
#include "dog/actions/objects/ReservableObject.h"

#include "core/registry/ObjectRegistration.h"
#include "core/space/BoundingBoxComponent.h"
#include "dog/actions/acts/MindLink.h"
#include "engine/canvas/Image.h"

COMPONENT(ReservableObject)

static void InterruptDog(uint64_t dogID) {
  if (const Ref<Object> dog = MindLink::DogWithID(dogID)) MindLink(*dog).Interrupt();
}

void ReservableObject::Created() {
  // Enabled and EachFrame read targetPoint without a check, so it must be set here.
  if (!targetPoint) targetPoint = object;
  SetTutorialArrowState(false);
  SetWorking(false);
}

void ReservableObject::Enabled() {
  temporaryTargetTransform = object->world.Make("Stand point");
  temporaryTargetTransform->SetPosition(targetPoint->Position());
  if (ObjectRegistration::registryRef) ObjectRegistration::registryRef->RegisterReservableObject(this);
}

void ReservableObject::Disabled() {
  if (temporaryTargetTransform) temporaryTargetTransform->Remove();
  if (ObjectRegistration::registryRef) ObjectRegistration::registryRef->UnregisterReservableObject(this);
}

void ReservableObject::SetTutorialArrowState(bool isShown) {
  if (tutorialArrow) tutorialArrow->Activate(isShown);
}

void ReservableObject::ReserveObject(uint64_t dogID) {
  if (!CanReserveObject(dogID))
    return Log::Error("Attempting to reserve an object that cannot be reserved at this moment: " +
                      std::to_string(dogID));
  if (std::ranges::count(currentReservations, dogID))
    return Log::Error("Attempting to double-reserve an object: " + std::to_string(dogID));
  currentReservations.push_back(dogID);
  onReserveEvents();
}

void ReservableObject::OnConfirm(uint64_t dogID, Callback callback) {
  const Ref<Object> dog = MindLink::DogWithID(dogID);
  // UseObject claims the place as a side effect, so it is called only once the dog is known to
  // exist.
  if (!dog || !UseObject(dogID)) return;
  onConfirmEvents();
  // Stored before the first step, because work that is done at once, as the default Work is, calls
  // back from within OnConfirm.
  currentCallback = std::move(callback);
  SetWorking(true);
  StartWork(*dog);
  GoOnWorking(*dog);
}

bool ReservableObject::UseObject(uint64_t dogID) {
  if (currentUser) {
    Log::Error(std::to_string(dogID) + " attempting to use an object that's already in use by " +
               std::to_string(*currentUser) + "!");
    InterruptDog(dogID);
    return false;
  }
  // The dog's own reservation goes first, or it would be interrupted along with the others below.
  RemoveReservation(dogID);
  currentUser = dogID;
  // The member list is emptied before anyone is interrupted, so a dog that cancels its reservation
  // in response does not change the list being walked. The latest to reserve is interrupted first.
  const std::vector<uint64_t> tooLate = std::exchange(currentReservations, {});
  std::for_each(tooLate.rbegin(), tooLate.rend(), InterruptDog);
  return true;
}

void ReservableObject::ReleaseObject(uint64_t dogID) {
  if (!currentUser) return;
  if (currentUser != dogID)
    return Log::Error("Attempting to release an object that's currently being used by another dog: " +
                      std::to_string(dogID) + " (releaser) " + std::to_string(*currentUser) + " (current user)");
  currentUser.reset();
  currentCallback = {};
  SetWorking(false);
  onReleaseEvents();
}

void ReservableObject::OnTriggerStayReported(Object& visitor) {
  if (currentUser || visitor.tag != Tags::DOG) return;
  const MindLink mind(visitor);
  const Ref<ReservableObject> wanted = mind.TargetReservable();
  if (!wanted || wanted->objectType != objectType) return;
  if (wanted->currentUser == mind.ID()) return;  // it would never give that one back
  const Ref<BoundingBoxComponent> box = visitor.Get<BoundingBoxComponent>();
  // Taking over asks for containment, while EachFrame lets a user stay as long as the boxes
  // intersect, so a dog at the edge is not taken in and thrown out by turns.
  if (box && box->CheckBoxContained(triggerBBC)) mind.TakeReservable(*this);
}

void ReservableObject::EachFrame() {
  // Follows targetPoint, so dogs walk to the right spot even when the object has been moved.
  if (temporaryTargetTransform) temporaryTargetTransform->SetPosition(targetPoint->Position());
  if (!currentUser) return;
  const Ref<Object> user = MindLink::DogWithID(*currentUser);
  if (!user) return ReleaseObject(*currentUser);
  const Ref<BoundingBoxComponent> box = user->Get<BoundingBoxComponent>();
  if (triggerBBC && box && !box->CheckBoxIntersect(triggerBBC)) MindLink(*user).Interrupt();
  // The interrupt above may lead to a release, which clears isWorking, so the flag is read only
  // now.
  if (isWorking) GoOnWorking(*user);
}

void ReservableObject::GoOnWorking(Object& user) {
  const float progress = Work(user);
  // Only the display is clamped: a progress of 1.2 shows as full and still counts as done, and
  // -0.1 shows as empty.
  if (timerFill) timerFill->amount = std::clamp(progress, 0.f, 1.f);
  if (progress >= 1) FinishWork();
}

void ReservableObject::SetWorking(bool on) {
  isWorking = on;
  if (timerGUI) timerGUI->Activate(on);
}

void ReservableObject::FinishWork() {
  SetWorking(false);
  // Taken out before the call, so it runs at most once, even when Removed comes here again after
  // the work is done.
  const Callback callback = std::exchange(currentCallback, {});
  if (callback && object->world.CurrentEnding() == Ending::None) callback();
}
