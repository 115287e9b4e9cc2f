/*
 * Lets the player fill a slot by clicking a pup in the pen. BeginChoosing puts the hand into
 * selection mode, and the hit comes back to OnDogSelected, which stores the pup's ID. The
 * portrait's isSelected doubles as the mark that this slot is the one waiting.
 */
#include "breeding/center/PupSlot.h"

#include "dog/registry/roster/DogRegistration.h"
#include "engine/physics/Physics.h"
#include "engine/sound/Sound.h"
#include "player/hand/ObjectGrabber.h"
#include "presentation/kit/KitPiece.h"

COMPONENT(PupSlot)

void PupSlot::Created() {
  portrait->OnClick([this] { OnPressed(); });
  clearButton->OnClick([this] { Clear(true); });
}

const SaveableDog* PupSlot::Pup() const {
  // Looked up afresh on each call, so the slot holds no pointer to a record.
  return selectedDog ? Global<DogRegistration>()->GetSaveableDogFromID(*selectedDog) : nullptr;
}

bool PupSlot::IsChoosing() const {
  return portrait->isSelected;
}

void PupSlot::OnPressed() {
  // A filled slot must be cleared before it can choose again, and the partner's wait is not
  // interrupted, as both use the same hand.
  if (!selectedDog && !IsChoosing() && !(partner && partner->IsChoosing())) BeginChoosing();
}

void PupSlot::BeginChoosing() {
  object->world.Get<Sound>().Play(clickToSelectButtonSound);
  // The hand keeps this callback, so it checks that the slot still exists.
  Global<ObjectGrabber>()->EnterDogSelectionMode([self = Ref(this)](const Hit& hit) {
    if (self) self->OnDogSelected(hit);
  });
  caption->term = "GUI/GUI_BOX_SELECTDOG";
  portrait->isSelected = true;
  clearButton->object->Activate();
}

void PupSlot::OnDogSelected(const Hit& hit) {
  const auto dogs = Global<DogRegistration>();
  const Ref<Object> dog = &hit.object->Root();
  const SaveableDog* pup = dogs->GetSaveableDogFromDog(dog);
  // A click on something that is no registered dog ends the choosing.
  if (!pup) return Clear(false);
  object->world.Get<Sound>().Play(selectDogSound);
  selectedDog = pup->dogID;
  portrait->icon = dogs->GetDefaultThumbnailForDogID(pup->dogID);
  portrait->isSelected = false;
  emptyMark->Deactivate();
  caption->term = "GUI/GUI_BOX_SELECTED";  // it gets its name when it hatches
  Highlight(dog);
}

void PupSlot::Clear(bool playSounds) {
  if (playSounds) object->world.Get<Sound>().Play(removeSelectedDogSound);
  selectedDog.reset();
  portrait->icon = nullptr;
  emptyMark->Activate();
  caption->term = "GUI/GUI_BOX_CLICK";
  clearButton->object->Deactivate();
  Highlight(nullptr);
  // The partner may be the one that is waiting for a pup; it goes on doing so.
  if (std::exchange(portrait->isSelected, false)) Global<ObjectGrabber>()->ExitDogSelectionMode();
}

void PupSlot::Highlight(Ref<Object> dog) const {
  ObjectGrabber& hand = *Global<ObjectGrabber>();
  // Each role has its own mark on the hand, so clearing one slot leaves the others' pups marked.
  switch (role) {
    case Role::A: return hand.SelectBreedingDogA(dog);
    case Role::B: return hand.SelectBreedingDogB(dog);
    case Role::Final: return hand.SelectBreedingDogFinal(dog);
  }
}
