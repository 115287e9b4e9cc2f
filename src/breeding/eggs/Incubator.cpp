/*
 * Runs the machine as a set of states: an egg ripens frame by frame until it is ready, then a
 * click starts the hatch. Enter is the one place that sets the state, and it derives the egg,
 * warmth, material, running sound and sign from it, so entering the same state again restores them
 * when the machine is enabled. Saving keeps the egg, its flags and its time, and loading places
 * the egg anew.
 */
#include "breeding/eggs/Incubator.h"

#include "breeding/eggs/HatchSign.h"
#include "breeding/eggs/IncubatorGUIController.h"
#include "breeding/eggs/Wriggle.h"
#include "engine/scene/Scene.h"
#include "engine/sound/Sound.h"
#include "persistence/records/WorldRecords.h"
#include "player/inventory/InventoryManager.h"
#include "progression/tutorial/TutorialController.h"

COMPONENT(Incubator)

void Incubator::PlaceEggInIncubator(const SaveableDogEgg& egg, bool isDefaultEgg) {
  if (IsCurrentlyIncubatingEgg())
    return Log::Error("Attempting to incubate an egg but one is already being incubated.");
  currentlyIncubatedEgg = egg;
  incubatedEggIsDefault = isDefaultEgg;
  totalIncubationTime = 0;
  Enter(State::Incubating);
}

void Incubator::Enter(State newState) {
  state = newState;
  const bool showsEgg = state == State::Incubating || state == State::Ready;
  incubatedEgg->object->Activate(showsEgg);
  warmth->Activate(state == State::Incubating);
  mainRenderer->materials = {showsEgg ? litMat : unlitMat};
  // Stopped whatever the new state is, so entering Incubating twice doesn't leave two sounds
  // running.
  runningSound.Stop();
  if (state == State::Incubating)
    runningSound = object->world.Get<Sound>().PlayWith(incubatorRunningSound, incubatedEgg->object);
  ShowSign(showsEgg);
}

void Incubator::ShowSign(bool isShown) {
  if (sign && !isShown) sign->object->Root().Remove();
  if (!sign && isShown) {
    sign = object->world.Make(signBlueprint)->GetBelow<HatchSign>();
    sign->SetFollowTransform(signTransform);
    sign->OnHatchClicked([this] { OnClick(); });
  }
  if (sign) sign->UpdateTimer(Progress());
}

float Incubator::Progress() const {
  // The time is back at 0 by then, so Ready has to be answered from the state.
  if (state == State::Ready) return 1;
  const bool isHurried = TutorialController::IsTutorialActive();
  return totalIncubationTime / (isHurried ? requiredIncubationTimeTutorial : requiredIncubationTime);
}

void Incubator::EachFrame() {
  // Excitement grows towards 0.5 while the egg ripens, with 0.25 after 15 of 30 seconds, and jumps
  // to 1 when it is ready.
  incubatedEgg->excitement = state == State::Ready ? 1 : 0.5f * Progress();
  if (state != State::Incubating) return;
  totalIncubationTime += FrameSeconds();
  ShowSign(true);
  if (Progress() < 1) return;
  totalIncubationTime = 0;
  Enter(State::Ready);
  object->world.Get<Sound>().PlayWith(incubatorDingSound, incubatedEgg->object);
}

void Incubator::OnClickInternal() {
  if (state == State::Ready) TryToHatch();
  else object->world.Make(incubationGUI)->Get<IncubatorGUIController>()->SetIncubationRef(this);
}

void Incubator::Disabled() {
  runningSound.Stop();
  ShowSign(false);
  LockBackground(false);
}

void Incubator::OnRemovedFromRoom(bool) {
  // While Hatching, the egg isn't given back, as its dog is already on the way.
  const bool holdsEgg = state == State::Incubating || state == State::Ready;
  if (holdsEgg && !incubatedEggIsDefault)
    Global<InventoryManager>()->playerInventory.AddEggToInventory(currentlyIncubatedEgg, false);
  Enter(State::Empty);
}

// --- saved games

void Incubator::Save(SaveablePlacedObject& record) const {
  // Hatching comes after Ready in the enum, so a game saved in mid-hatch loads with a ready egg
  // and the hatch can be repeated.
  record.boolList = {state >= State::Ready, IsCurrentlyIncubatingEgg(), incubatedEggIsDefault};
  record.floatList = {totalIncubationTime};
  if (IsCurrentlyIncubatingEgg()) record.eggA = currentlyIncubatedEgg;
}

void Incubator::Load(const SaveablePlacedObject& record) {
  // A record with fewer flags falls back to the given answer: an egg without a second flag counts
  // as held.
  const auto Flag = [&](size_t place, bool otherwise) {
    return place < record.boolList.size() ? record.boolList[place] : otherwise;
  };
  const bool isReady = Flag(0, false), holdsEgg = Flag(1, true), isDefaultEgg = Flag(2, false);
  if (!record.eggA || !holdsEgg) return;
  PlaceEggInIncubator(*record.eggA, isDefaultEgg);
  // Placing the egg has reset the time to 0, so the saved state or time must come after it.
  if (isReady) Enter(State::Ready);
  else if (!record.floatList.empty())
    totalIncubationTime = std::clamp(record.floatList.front(), 0.f, requiredIncubationTime);
}
