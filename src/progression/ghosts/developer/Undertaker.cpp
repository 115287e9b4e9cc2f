/*
 * Gives scripts a handle on dog death and ghosts: the calls listed in CALLS set a situation up,
 * and EachFrame turns the world's state into plain numbers they can read through FIELDS. Calls
 * that act on one dog find it by the object name "Dog: NAME", so the dog has to be in the world
 * first. Ghost orders go through Tell, which addresses the first owned ghost. Nothing is
 * remembered between frames, so a reading taken right after a call may still show the frame before
 * it.
 */
#include "core/registry/ObjectRegistration.h"
#include "dog/actions/digestion/GhostEatBehavior.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "dog/mind/decision/DogAI.h"
#include "dog/mind/distractions/DistractionBase.h"
#include "dog/registry/memorials/CoreKeeper.h"
#include "dog/registry/roster/DogRegistration.h"
#include "home/DogHome.h"
#include "persistence/settings/GameSettings.h"
#include "player/inventory/InventoryManager.h"
#include "player/ring/IndicatorAction.h"
#include "progression/ghosts/GhostManager.h"

/// Sets the stage for deaths and ghosts, and counts what must never be lost or doubled. Scripts make it in any home.
class Undertaker : public Component {
 public:
  void EachFrame() override {
    const auto dogs = Global<DogRegistration>();
    ownedDogs = int(dogs->roster.OwnedDogIDs().size());
    ghosts = Global<GhostManager>()->GetGhostCount();
    heldCores = Global<InventoryManager>()->playerInventory.GetNumberOfHeldDogCores();
    cores = heldCores + int(object->world.FindComponents<CoreKeeper>().size());
    // The loop below adds to these, so they start from zero each frame; without that, two mourners
    // would read as 2, then 4, then 6.
    lifeGained = mourners = fadingGhosts = 0;
    swallowed = "";
    for (const Ref<Object>& dog : dogs->GetAllDogs()) {
      fadingGhosts += Global<GhostManager>()->IsGhostNearRemovalTime(dog);
      lifeGained += dog->Get<DoggyBrain>()->GetLifeExtension();
      const auto& distraction = dog->Get<DogAI>()->GetCurrentDistraction();
      mourners += distraction && distraction->GetPriority() == DistractionPriority::WITNESS_DEATH;
      // With several ghosts eating at once, the last in the list of dogs wins. It stays empty when
      // no dog has anything inside.
      if (const Ref<Object> inside = dog->Get<GhostEatBehavior>()->GetCurrentlyEatenObject()) swallowed = inside->name;
    }
  }

 private:
  Vector3 AnyPlace() const {
    Random& dice = object->world.random;
    // Height is fixed and only x and z are drawn. Braces evaluate from left to right, so x takes
    // the first number from the world's dice.
    return Global<DogHome>()->GetTargetRoom()->Position() + Vector3{dice.Between(-6, 6), -9, dice.Between(-5, 1)};
  }

  /// Scripts find it as "Dog: NAME".
  void Invite(const std::string& name) {
    Global<DogRegistration>()->RequestNewDog({.pos = AnyPlace(),
                                              .customDogAge = DogAge::ADULT,
                                              .dogProfile = SaveableDogProfile{name},
                                              .traitsAllowed = false});
  }

  /// Of any shape at all.
  void InviteOddOne(const std::string& name) {
    // Unlike Invite, this leaves traitsAllowed at the request's own default.
    Global<DogRegistration>()->RequestNewDog({.pos = AnyPlace(),
                                              .randomGenome = true,
                                              .customDogAge = DogAge::ADULT,
                                              .dogProfile = SaveableDogProfile{name}});
  }

  void Drop(const std::string& item) {
    Global<DogHome>()->TrySpawnItem(Global<InventoryManager>()->GetItemByName(item), AnyPlace(), {}, true);
  }

  // Dereferences what it finds, so the name must belong to a dog that is already there.
  DoggyBrain& BrainOf(const std::string& name) const { return *object->world.Find("Dog: " + name)->Get<DoggyBrain>(); }

  /// It has ten seconds left.
  void MakeOld(const std::string& name) {
    DoggyBrain& brain = BrainOf(name);
    // If adulthood lasted 600 and the modifier were 30, the progress would be set to 620. The sum
    // uses the adult stage, so it suits dogs that are adults, as invited ones are.
    brain.DebugSetDogAgeProgress(DoggyBrain::GetDurationOfAge(DogAge::ADULT) + brain.GetEndOfLifeModifier() - 10);
  }

  // Sets the progress outright, whereas LengthenLife adds to what the dog has.
  void UseUpLife(const std::string& name) { BrainOf(name).DebugSetDogAgeProgress(3000); }
  void LengthenLife(const std::string& name) { BrainOf(name).AddLifeExtension(3000); }
  void SwitchDeathOff() { GameSettings::dogDeathEnabled = false; }
  void Starve(const std::string& name) { BrainOf(name).PrepareToDie(DeathReason::HUNGER); }

  /// The ghost is told so, whatever it is doing.
  void Tell(IndicatorAction action, const std::string& target) const {
    const auto dogs = Global<DogRegistration>();
    // at(0) throws when no ghost is owned, so a script needs one before Swallow or Lift.
    DogAI& ghost = *dogs->GetDogFromID(dogs->roster.OwnedGhostIDs().at(0))->Get<DogAI>();
    ghost.TryRunBehavior(ghost.GetBehaviorForIndicatorAction(action), object->world.Find(target), true, true);
  }
  void Swallow(const std::string& thing) { Tell(IndicatorAction::DOG_GHOST_EAT, thing); }
  /// Without a name, itself.
  void Lift(const std::string& thing) {
    Tell(thing.empty() ? IndicatorAction::DOG_SELF_LEVITATE : IndicatorAction::DOG_OBJECT_LEVITATE, thing);
  }

  CALLS(Invite, InviteOddOne, Drop, MakeOld, UseUpLife, LengthenLife, SwitchDeathOff, Starve, Swallow, Lift)

  int ownedDogs = 0, ghosts = 0, fadingGhosts = 0, mourners = 0;
  int cores = 0, heldCores = 0;  // all: in trunks, lying about, in memorials and in the inventory
  float lifeGained = 0;          // seconds, by all dogs at home
  std::string swallowed;
  FIELDS(ownedDogs, ghosts, fadingGhosts, mourners, cores, heldCores, lifeGained, swallowed)
};

COMPONENT(Undertaker)
