/*
 * Works out which actions a ring has and which of them can be done now. Listed takes the full set
 * from a table by tag, or builds it for a dog from its state; Offered then drops what IsValid
 * refuses. IsValid answers for the target itself and passes dog commands to IsCommandValid
 * together with the selected dog. No answer is stored: components are asked anew at each call, so
 * a result holds only for the moment.
 */
#include "player/ring/RingActions.h"

#include "breeding/eggs/DogEgg.h"
#include "core/util/Tags.h"
#include "dog/actions/digestion/EatBehavior.h"
#include "dog/actions/digging/DogDenController.h"
#include "dog/actions/toys/SwitchedDevice.h"
#include "dog/body/head/MouthController.h"
#include "dog/genome/looks/DogLooks.h"
#include "dog/mind/behaviors/DogBehaviorBase.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "dog/mind/decision/DogAI.h"
#include "dog/registry/memorials/DogMemorial.h"
#include "dog/registry/roster/DogRegistration.h"
#include "home/construction/ConstructionManager.h"
#include "home/dens/DenInteriorManager.h"
#include "home/dens/DogDen.h"
#include "home/dens/Hole.h"
#include "home/rooms/RoomBase.h"
#include "player/placement/ObjectPlacementManager.h"

namespace {
using Actions = std::vector<IndicatorAction>;

// One row of the table: a tag, whether its things are fixtures, and their actions in the order in
// which Listed and Offered keep them.
struct KindOfThing {
  const char* tag;
  bool isFixture;
  Actions actions;
};

// Null for a tag without a row. Dogs have none, as their actions depend on the single dog. The
// table is static, so the returned pointer stays valid.
const KindOfThing* KindFor(const std::string& tag) {
  using enum IndicatorAction;
  static const KindOfThing kinds[] = {
      {Tags::TOY, false, {DESTROY}},
      {Tags::DOG_CORE, false, {DESTROY, PUT_AWAY, MEMORIALIZE, CRACK_CORE}},
      {Tags::SEED_PACKET, false, {DESTROY, COLLECT}},
      {Tags::DEN_UPGRADE, false, {DESTROY, COLLECT}},
      {Tags::EGG, false, {COLLECT}},
      {Tags::POOP, false, {CLEAN_UP, DOG_EAT_POOP, DOG_GHOST_EAT}},
      {Tags::DIRT_CLUMP, false, {DESTROY, DOG_EAT_DIRT, DOG_GHOST_EAT}},
      {Tags::FOOD, false, {DESTROY, DOG_EAT, DOG_GHOST_EAT}},
      {Tags::CAPSULE, false, {CAPSULE_OPEN}},
      {Tags::DOG_DEN, true, {DEN_LOOK_INSIDE, DEN_EXPEL, DEN_EXPEL_OBJECTS, UPGRADE_DEN}},
      {Tags::DOG_MEMORIAL, true, {VIEW_MEMORIAL, REMOVE_CORE, SUMMON_GHOST}},
      {Tags::TV, true, {TV_TURN_ON, TV_TURN_OFF, DOG_TV_WATCH}},
      {Tags::MUSIC_PLAYER, true, {MUSIC_TURN_ON, MUSIC_TURN_OFF}},
      {Tags::FAN, true, {FAN_TURN_ON, FAN_TURN_OFF}},
      {Tags::DOG_STACK, true, {DOG_GRAB, STACK_SPIN}},
      {Tags::BOPPER, true, {DOG_GRAB, DOG_BITE}},
      {Tags::PLANT, true, {DESTROY, DOG_BITE}},
      {Tags::HOLE, true, {FILL_IN, PLANT_SEED, DOG_DIG_UP, DOG_BURY_OBJECT}}};
  const auto found = std::ranges::find(kinds, tag, &KindOfThing::tag);
  return found != std::end(kinds) ? found : nullptr;
}

/// False for a thing without such a component.
template <class T>
bool Holds(const Ref<Object>& thing, auto question) {
  const Ref<T> found = thing ? thing->Get<T>() : nullptr;
  // The question may be a member or a lambda, and its answer becomes a bool: a den with 0
  // occupants gives false, one with 3 gives true.
  return found && std::invoke(question, *found);
}

bool IsGhostDog(Object& dog) {
  return Holds<DoggyBrain>(&dog, &DoggyBrain::IsGhost);
}

bool HasWings(Object& dog) {
  return Holds<DogLooks>(&dog, [](const DogLooks& looks) { return looks.chosenWingType != WingType::NO_WINGS; });
}

// A living dog with wings gets 4 actions, then DOG_SELF_FLY, then the 6 common ones, 11 in all. A
// ghost has BANISH_GHOST in the place of STORE and can levitate.
Actions ActionsOfDog(Object& dog) {
  using enum IndicatorAction;
  Actions actions{PUPATE_DOG, PRAISE, SCOLD, IsGhostDog(dog) ? BANISH_GHOST : STORE};
  if (IsGhostDog(dog)) actions.push_back(DOG_SELF_LEVITATE);
  if (HasWings(dog)) actions.push_back(DOG_SELF_FLY);
  actions.insert(actions.end(),
                 {DOG_SELF_SIT, DOG_SELF_DROP, DOG_SELF_SPEAK, DOG_SELF_ROLLOVER, DOG_SELF_SLEEP, DOG_SELF_PLAY_DEAD});
  return actions;
}
}  // namespace

// A tag without a row is no fixture, so dogs and unknown things count as movable.
bool IsFixtureTag(const std::string& tag) {
  const KindOfThing* kind = KindFor(tag);
  return kind && kind->isFixture;
}

// Null as well when there is no registration or nothing is selected.
Ref<Object> RingActions::SelectedDog() {
  const auto dogs = GlobalIfAny<DogRegistration>();
  const SaveableDog* record = dogs ? dogs->GetSelectedDog() : nullptr;
  return record && !record->inCocoon ? dogs->GetDogFromID(record->dogID) : nullptr;
}

Actions RingActions::Listed() const {
  using enum IndicatorAction;
  // A target goes before a floor point; with neither the list is empty.
  if (!target) return floorPoint ? Actions{DOG_WALK_HERE, DOG_DIG_HERE, DOG_SLEEP_HERE} : Actions{};
  const KindOfThing* kind = KindFor(target->tag);
  Actions actions = target->tag == Tags::DOG ? ActionsOfDog(*target) : kind ? kind->actions : Actions{};
  // A dud egg loses COLLECT here, but as a movable thing it still gets the four general actions
  // below. The order of the two steps matters: clearing later would take those away too.
  if (Holds<DogEgg>(target, &DogEgg::isDud)) actions.clear();
  // Movable things get these on top of their own: a toy has DESTROY and these four, 5 in all.
  if (!IsFixtureTag(target->tag))
    actions.insert(actions.end(), {EXPEL_FROM_DEN, DOG_OBJECT_LEVITATE, DOG_GRAB, DOG_THROW});
  return actions;
}

Actions RingActions::Offered() const {
  Actions actions = Listed();
  // Erasing keeps the order of the rest.
  std::erase_if(actions, [&](IndicatorAction action) { return !IsValid(action); });
  return actions;
}

// Without a selected dog each dog command is invalid, whatever the target. Actions with no case of
// their own are valid as soon as they are listed.
bool RingActions::IsValid(IndicatorAction action) const {
  using enum IndicatorAction;
  if (IsDogAction(action)) {
    const Ref<Object> dog = SelectedDog();
    return dog && IsCommandValid(action, *dog);
  }
  // False for anything that is not a den, so the den cases need no check of the tag.
  const bool isDenDone = Holds<DogDen>(target, &DogDen::IsCompleted);
  switch (action) {
    case DEN_LOOK_INSIDE:
    case UPGRADE_DEN: return isDenDone;
    case DEN_EXPEL: return isDenDone && Holds<DogDen>(target, &DogDen::GetNumberOfCurrentOccupants);
    case DEN_EXPEL_OBJECTS: return isDenDone && Holds<DogDen>(target, &DogDen::HoldsAnyObject);
    case EXPEL_FROM_DEN: return DenInteriorManager::IsObjectInsideOfAnyDenInterior(target);
    case PLANT_SEED: return Holds<Hole>(target, &Hole::IsEmpty);
    case TV_TURN_ON:
    case FAN_TURN_ON:
    // On and off ask the same question with opposite answers, so a device offers exactly one of
    // the two.
    case MUSIC_TURN_ON: return !Holds<SwitchedDevice>(target, &SwitchedDevice::IsCurrentlyOn);
    case TV_TURN_OFF:
    case FAN_TURN_OFF:
    case MUSIC_TURN_OFF: return Holds<SwitchedDevice>(target, &SwitchedDevice::IsCurrentlyOn);
    case PUPATE_DOG: return Holds<DoggyBrain>(target, &DoggyBrain::IsReadyForCocoon);
    case SUMMON_GHOST: {
      const auto dogs = Global<DogRegistration>();
      // Ghosts and dogs still loading take up places too: with maxDogs at 10 and 10 such dogs, no
      // ghost can be summoned.
      return Holds<DogMemorial>(target, &DogMemorial::CanSummonGhost) &&
             dogs->GetNumberOfOwnedAndLoadingDogsIncludingGhosts() < dogs->maxDogs;
    }
    default: return true;
  }
}

bool RingActions::IsCommandValid(IndicatorAction action, Object& dog) const {
  using enum IndicatorAction;
  // On a ring around a dog, self actions fit only the selected dog and other commands only a
  // different one. With dog 1 selected, its own ring can offer sitting but not grabbing; the ring
  // of dog 2 can offer grabbing but not sitting.
  if (target && target->tag == Tags::DOG && IsDogSelfAction(action) != (target == &dog)) return false;
  switch (action) {
    // The check above has made sure that a target dog is the commanded dog, so its mouth is the
    // right one to ask.
    case DOG_SELF_DROP: return Holds<MouthController>(target, &MouthController::IsCarryingObject);
    case DOG_EAT:
    case DOG_EAT_POOP:
    // Food lists both ways of eating; this case and the next leave one of them, depending on
    // whether the dog is a ghost.
    case DOG_EAT_DIRT: return !IsGhostDog(dog);
    case DOG_GHOST_EAT:
    case DOG_SELF_LEVITATE:
    case DOG_OBJECT_LEVITATE: return IsGhostDog(dog);
    case DOG_BURY_OBJECT: {
      const auto burying = dog.Get<DogAI>()->GetBehaviorForIndicatorAction(action);
      // The hole must be empty, and the dog must hold something that its burying behavior accepts.
      return Holds<Hole>(target, &Hole::IsEmpty) && burying && burying->HeldObjectTagsValid() &&
             !dog.Get<EatBehavior>()->IsRunning();  // its meal would be lost
    }
    case DOG_DIG_UP: return Holds<Hole>(target, &Hole::IsFilled);
    case DOG_TV_WATCH: return Holds<SwitchedDevice>(target, &SwitchedDevice::IsCurrentlyOn);
    case DOG_DIG_HERE: return !IsGhostDog(dog) && CanDigHere(dog);
    case DOG_SELF_PLAY_DEAD: return dog.Get<DoggyBrain>()->GetCurrentDogAge() == DogAge::ANCIENT;
    case DOG_SELF_FLY: return HasWings(dog);
    default: return true;
  }
}

bool RingActions::CanDigHere(Object& dog) const {
  const auto construction = Global<ConstructionManager>();
  const std::optional<uint64_t> roomUID = floorPoint ? construction->GetRoomUIDForPosition(*floorPoint) : std::nullopt;
  const auto digger = dog.Get<DogDenController>();
  // Also covers a missing floor point, since roomUID is then empty. Only after this may both be
  // dereferenced.
  if (!roomUID || !digger) return false;
  RoomBase& room = *construction->GetRoomForUID(*roomUID);
  return digger->CanDigHole(room, ObjectPlacementManager::GetGridSquareForPositionAndRoom(*floorPoint, room));
}
