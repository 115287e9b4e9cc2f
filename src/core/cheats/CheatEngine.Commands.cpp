/*
 * Carries out commands on the game's global objects, on single dogs and on the settings that
 * cheatRef points to. Most commands first ask CanRunCommand, directly or through Brain, and a
 * script can pass by that question where a command has fromScript. Managers and dogs are looked up
 * anew for each command, and a lookup that finds nothing ends it quietly. Commands for one dog go
 * from its ID through Dog, and mostly on through Brain, to the component that they change.
 */
#include "core/cheats/CheatEngine.h"
#include "core/registry/ObjectRegistration.h"
#include "core/registry/TagGrabber.h"
#include "core/space/BoundingBoxComponent.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "dog/registry/roster/DogRegistration.h"
#include "home/DogHome.h"
#include "persistence/clock/GlobalClock.h"
#include "persistence/scenes/SceneManagerBase.h"
#include "player/inventory/InventoryManager.h"
#include "progression/goals/GoalsController.h"
#include "progression/goals/ResearchManager.h"
#include "progression/tutorial/TutorialController.h"

// Gives null when there is no registration, so callers have one result to check for both a lacking
// registration and an unknown dog.
static Ref<Object> Dog(uint64_t dogID) {
  const auto dogs = Global<DogRegistration>();
  return dogs ? dogs->GetDogFromID(dogID) : nullptr;
}

/// The brain that a command may change; none when it must not run.
static Ref<DoggyBrain> Brain(uint64_t dogID, bool fromScript = false) {
  // Permission and a lacking dog or brain all come out as null, so a caller needs a single check.
  if (!fromScript && !CheatEngine::CanRunCommand()) return nullptr;
  const Ref<Object> dog = Dog(dogID);
  return dog ? dog->Get<DoggyBrain>() : nullptr;
}

static std::string Lower(std::string text) {
  // std::tolower is undefined for negative values other than EOF, which a plain char beyond ASCII
  // may be. The cast keeps each letter in 0..255.
  for (char& letter : text) letter = char(std::tolower(uint8_t(letter)));
  return text;
}

bool CheatEngine::CanRunCommand() {
  // A scene without a SceneManagerBase counts as not breeding, so there only the tutorial can
  // forbid commands.
  const auto manager = GlobalIfAny<SceneManagerBase>();
  return !TutorialController::IsTutorialActive() && !(manager && manager->currentGameMode == GameMode::BREEDING);
}

// --- the game

void CheatEngine::UnlockAllResearch(bool fromScript) {
  if (!fromScript && !CanRunCommand()) return;
  if (const auto research = Global<ResearchManager>()) research->DebugUnlockAllResearch();
}

void CheatEngine::UnlockAdditionalPens(int count) {
  // The permission is folded into the pointer: a forbidden command looks like a lacking home.
  const auto home = CanRunCommand() ? Global<DogHome>() : nullptr;
  if (home) home->UnlockAdditionalPens(count);
}

void CheatEngine::AddUnfertilizedEggToInventory(int num, bool fromScript) {
  if (!fromScript && !CanRunCommand()) return;
  // One call may add at most maxItemsPerCommand eggs: 80 gives 50, while zero or less gives none.
  if (const auto inventory = Global<InventoryManager>())
    for (int i = 0; i < std::min(num, maxItemsPerCommand); ++i) inventory->playerInventory.AddEggToInventory({}, false);
}

// Needs the whole name, though in any case of letters. The first match is reported and ends the
// search; an unknown name reports nothing.
void CheatEngine::SendGoalEvent(const std::string& condition, int value) {
  for (const NamedValue& entry : NamesOf<GoalCondition>())
    if (Lower(entry.name) == Lower(condition))
      return GoalsController::ReportGoalEvent(GoalCondition(entry.value), value);
}

void CheatEngine::SpawnItem(const std::string& itemName, int num) {
  // Each lookup hangs on the one before: without permission inventory is null, then home, then
  // item, so the check of item below covers all three.
  const auto inventory = CanRunCommand() ? Global<InventoryManager>() : nullptr;
  const auto home = inventory ? Global<DogHome>() : nullptr;
  const InventoryItem* item = home ? inventory->GetItemByName(itemName) : nullptr;
  if (!item || !item->canSpawnThroughCheats || !home->GetTargetRoom()) return;
  // Only the upper end is limited here; a num of zero or less is passed on as it is.
  inventory->SpawnMultipleItems(item, std::min(num, maxItemsPerCommand),
                                home->GetPosForRoom(std::nullopt, home->GetTargetRoom()));
}

void CheatEngine::UpdateTime(int hours) {
  if (const auto clock = Global<GlobalClock>()) clock->AddTimespan({.hours = hours});
}

// --- dogs that come and go

void CheatEngine::SpawnDog(int num) {
  const auto home = CanRunCommand() ? Global<DogHome>() : nullptr;
  // Counts tries, not dogs: what comes of a try is not looked at, and none is repeated.
  for (int i = 0; home && i < num; ++i) home->TrySpawnDog();
}

void CheatEngine::ImportDog(const std::string& dogCode) {
  const auto dogs = CanRunCommand() ? Global<DogRegistration>() : nullptr;
  if (dogs) dogs->TryImportDog(dogCode, nullptr);
}

// Leaves the end to the dog's brain, whereas DestroyDog removes the object at once and so also
// works on a dog without a brain.
void CheatEngine::KillDog(uint64_t dogID) {
  if (const auto brain = Brain(dogID)) brain->PrepareToDie(DeathReason::NONE);
}

void CheatEngine::DestroyDog(uint64_t dogID) {
  const Ref<Object> dog = CanRunCommand() ? Dog(dogID) : nullptr;
  if (dog) dog->Remove();
}

void CheatEngine::DestroyAllDogs(const Template& particles, bool safeDestroy, bool fromScript, bool fromTravel) {
  if (fromScript || CanRunCommand()) KillAllDogs(Global<DogRegistration>(), particles, safeDestroy, fromTravel);
}

// Asks for no permission itself, which is why DestroyAllDogs does so first. A caller without a
// registration at hand may pass null and gets the global one.
void CheatEngine::KillAllDogs(Ref<DogRegistration> dogs, const Template& particles, bool safeDestroy, bool fromTravel) {
  if (!dogs) dogs = Global<DogRegistration>();
  if (!dogs) return;
  for (const Ref<Object>& dog : dogs->GetAllDogs()) {
    // Saving comes before Remove, while the dog is still there to be recorded. With safeDestroy
    // nothing is saved at this point.
    if (!safeDestroy) dogs->SaveDog(dog, false, false, true);
    const auto box = dog->Get<BoundingBoxComponent>();
    // Made before the dog goes, since world and place are read from it. A dog without a box lends
    // its own position instead of the box's centre. An empty template makes nothing.
    if (particles) dog->world.Make(particles, box ? box->GetBoxCenter() : dog->Position());
    if (safeDestroy) DogRegistration::SafeDestroy(dog, fromTravel);
    else dog->Remove();
  }
}

// --- personalities

/// The names by which a command knows the values of one side of a personality, in the order in which they are tried.
template <class Enum>
using Names = std::initializer_list<std::pair<const char*, Enum>>;

// The member pointer `side` says which part of the personality to set, so one function serves all
// the commands below. A name that fits no entry leaves the brain as it was.
template <class Enum>
static void Choose(uint64_t dogID, const std::string& name, Enum SaveableDogPersonality::*side, Names<Enum> names) {
  const auto brain = Brain(dogID);
  if (!brain) return;
  // Only the typed name is made lower case, so the texts in the tables must be lower case already.
  // The first text that holds the name wins, which makes the order of a table matter.
  for (const auto& [text, value] : names)
    if (std::string_view(text).find(Lower(name)) != std::string_view::npos) {
      brain->personality.*side = value;
      return;
    }
}

void CheatEngine::SetFoodPersonality(uint64_t dogID, const std::string& name) {
  using enum FoodPersonalityType;
  // "food" is part of two texts and picks FOOD_OBSESSED, the earlier one; "averse" is needed for
  // the other.
  Choose(dogID, name, &SaveableDogPersonality::foodPersonality,
         {{"food obsessed", FOOD_OBSESSED}, {"food averse", FOOD_AVERSE}, {"standard", STANDARD}});
}

void CheatEngine::SetSocialPersonality(uint64_t dogID, const std::string& name) {
  using enum SocialPersonalityType;
  // "al" is found in "social" already and picks SOCIAL; "alo" is the shortest beginning that gives
  // ALOOF.
  Choose(dogID, name, &SaveableDogPersonality::socialPersonality,
         {{"social", SOCIAL}, {"aloof", ALOOF}, {"standard", STANDARD}});
}

void CheatEngine::SetEnergyPersonality(uint64_t dogID, const std::string& name) {
  using enum EnergyPersonalityType;
  Choose(dogID, name, &SaveableDogPersonality::energyPersonality,
         {{"layabout", LAYABOUT}, {"goof", GOOF}, {"standard", STANDARD}});
}

void CheatEngine::SetMischiefPersonality(uint64_t dogID, const std::string& name) {
  using enum MischiefPersonalityType;
  Choose(dogID, name, &SaveableDogPersonality::mischiefPersonality,
         {{"mischievious", MISCHEVIOUS}, {"polite", POLITE}, {"standard", STANDARD}});
}

void CheatEngine::SetNicenessPersonality(uint64_t dogID, const std::string& name) {
  using enum NicenessPersonalityType;
  // "an" is part of both "mean" and "standard", and picks MEAN because it stands first.
  Choose(dogID, name, &SaveableDogPersonality::nicenessPersonality,
         {{"nice", NICE}, {"mean", MEAN}, {"standard", STANDARD}});
}

void CheatEngine::SetPettablePersonality(uint64_t dogID, const std::string& name) {
  using enum PettablePersonalityType;
  // "likes" is part of both texts and picks the first. The full "dislikes_petting" does not fit
  // into the shorter text, so it still reaches the second. There is no standard value on this
  // side.
  Choose(dogID, name, &SaveableDogPersonality::pettablePersonality,
         {{"likes_petting", LIKES_PETTING}, {"dislikes_petting", DISLIKES_PETTING}});
}

// --- age and needs

void CheatEngine::SetDebugDogAge(const std::string& name) {
  if (!cheatRef || !CanRunCommand()) return;
  // Letters are compared as they are, without Lower. Only the setting changes here; dogs that
  // already live get the age through UpdateBrainAges.
  for (const NamedValue& age : NamesOf<DogAge>())
    if (age.name.find(name) != std::string::npos) {
      cheatRef->debugDogAge = DogAge(age.value);
      return;
    }
  // Reached only if no name fitted, and debugDogAge then keeps its old value.
  Log::Error("No valid age found for: " + name);
}

// Sets age and progress together from the settings, and passes over tagged objects that have no
// brain.
void CheatEngine::UpdateBrainAges() {
  if (!cheatRef) return;
  for (const Ref<Object>& dog : TagGrabber::GetObjectsForTag(TagsEnum::DOG))
    if (const auto brain = dog->Get<DoggyBrain>())
      brain->DebugSetDogAgeAndProgress(cheatRef->debugDogAge, cheatRef->debugDogAgeProgress);
}

void CheatEngine::SetDogAgeProgress(uint64_t dogID, float progress) {
  if (const auto brain = Brain(dogID)) brain->DebugSetDogAgeProgress(progress);
}

// UpdateHunger takes a change, not a value, so the wanted value is turned into the distance from
// the current one: 80 wanted at 30 passes 50. The other needs below work the same way.
void CheatEngine::SetDogHunger(uint64_t dogID, float value, bool fromScript) {
  if (const auto brain = Brain(dogID, fromScript)) brain->UpdateHunger(value - brain->GetCurrentHunger());
}

void CheatEngine::SetDogStress(uint64_t dogID, float value) {
  if (const auto brain = Brain(dogID)) brain->UpdateStress(value - brain->GetCurrentStress());
}

void CheatEngine::SetDogBoredom(uint64_t dogID, float value) {
  if (const auto brain = Brain(dogID)) brain->UpdateBoredom(value - brain->GetCurrentBoredom());
}

void CheatEngine::SetDogAnger(uint64_t dogID, float value) {
  if (const auto brain = Brain(dogID)) brain->UpdateAnger(value - brain->GetCurrentAnger());
}

// A value below the current one passes a negative change: 20 wanted at 70 passes -50.
void CheatEngine::SetDogEnergy(uint64_t dogID, float value) {
  if (const auto brain = Brain(dogID)) brain->UpdateEnergy(value - brain->GetCurrentEnergy());
}
