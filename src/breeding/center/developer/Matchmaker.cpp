/*
 * Supports scripted runs through the breeding centre. The methods listed in CALLS set up a
 * situation or note how things stand, and EachFrame compares the present state with those notes
 * and puts the outcome into the fields. A note has to be taken before the step it is to judge,
 * since until then the comparison is with an empty value.
 */
#include <cerrno>

#include "breeding/center/BreedingController.h"
#include "dog/genome/developer/Pedigree.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "dog/mind/decision/DogAI.h"
#include "dog/registry/roster/DogRegistration.h"
#include "engine/physics/Body.h"
#include "engine/resources/PrivateFiles.h"
#include "gut_garden/flora/DogGutController.h"
#include "gut_garden/flora/DogGutsManager.h"
#include "home/DogHome.h"
#include "player/inventory/InventoryManager.h"
#include "port/VideoRewards.h"

/// Sets the stage for a visit to the breeding centre, goes along, and counts what must never be lost or doubled.
class Matchmaker : public Component {
 public:
  // A visit leads from one scene to another, and the notes have to outlast the change.
  void Created() override { object->KeepAcrossScenes(); }
  // The disk trouble is set outside this component and would outlive it.
  void Removed() override { MendTheDisk(); }

  void EachFrame() override {
    const auto dogs = GlobalIfAny<DogRegistration>();
    const auto things = GlobalIfAny<InventoryManager>();
    // While either is absent, the fields keep their last values.
    if (!dogs || !things) return;
    const auto eggs = things->playerInventory.GetHeldEggs(true);
    fertilizedEggs = int(eggs.size());
    unfertilizedEggs = things->playerInventory.GetNumberOfHeldEggs(false);
    dogsInWorld = int(dogs->GetAllDogs().size());
    areDogsAsTheyWere = Family() == notedFamily;
    // Only the last egg in the list is compared, and without eggs this is false.
    isEggOfNotedPup = !eggs.empty() && GenomeOf(eggs.back()->associatedGene) == notedGenome;
    // With the flora swallowed once by each parent, the egg should count 2, as each parent adds
    // its own paths.
    floraInEgg = eggs.empty() ? 0 : int(std::ranges::count(eggs.back()->floraPool, swallowedFlora));
    areNeedsAsTheyWere = Needs() == notedNeeds;
    const auto all = dogs->GetAllOwnedDogs();
    isNewestTheNotedPup = !all.empty() && GenomeOf(all.front().dogGene) == notedGenome;
  }

 private:
  static std::string GenomeOf(const SaveableDogGene& gene) { return gene.dogGene + gene.domRecGene; }

  // Puts ID, name, genome and presence of each owned dog into one string, so a lost, doubled or
  // altered dog shows as a difference. The order counts too.
  static std::string Family() {
    std::string family;
    for (const SaveableDog& dog : Global<DogRegistration>()->GetAllOwnedDogs())
      family += std::to_string(dog.dogID) + dog.dogName + GenomeOf(dog.dogGene) + (dog.inWorld ? "+" : "-");
    return family;
  }

  // The values are compared exactly and in order, so even a slight change in one need shows.
  static std::vector<float> Needs() {
    std::vector<float> values;
    for (const Ref<Object>& dog : Global<DogRegistration>()->GetAllDogs())
      for (const Need need : realNeeds) values.push_back(dog->Get<DoggyBrain>()->GetPercentageValueForNeed(need));
    return values;
  }

  /// A puppy and three adults of different lines.
  void InviteDogs() {
    const Vector3 middle = DogHome::GetRoomCenter(Global<DogHome>()->GetTargetRoom());
    for (int i = 0; i < 4; ++i) {
      // The four stand at -9, -3, 3 and 9 along x from the middle.
      DogRequest request{.pos = middle + Vector3{float(i) * 6 - 9, -8, 0}};
      request.dogGene = Pedigree(object->world.random.Next()).LitterOf(6).front();
      request.customDogAge = i == 0 ? DogAge::PUPPY : DogAge::ADULT;
      Global<DogRegistration>()->RequestNewDog(std::move(request));
    }
  }
  void GiveEgg() { Global<InventoryManager>()->playerInventory.AddEggToInventory({}, false); }
  void NoteFamily() { notedFamily = Family(); }
  void NoteNeeds() { notedNeeds = Needs(); }
  /// One for each dog, in its living gut only: no record knows of it yet.
  void SwallowFlora(const std::string& path) {
    // Remembered so that EachFrame can count this path in the egg.
    swallowedFlora = path;
    for (const Ref<Object>& dog : Global<DogRegistration>()->GetAllDogs())
      dog->Get<DogGutController>()->SpawnNewGutFlora(Global<DogGutsManager>()->GetFloraForPath(path), {}, false);
  }
  void NoteFirstPup() {
    const auto dogs = Global<DogRegistration>();
    // Needs at least one dog in the world, with a record in the registry.
    notedGenome = GenomeOf(dogs->GetSaveableDogFromDog(dogs->GetAllDogs().front())->dogGene);
  }

  /// Holds them still and side by side, where a script can hit each.
  void LineUpPups() {
    const Vector3 middle = DogHome::GetRoomCenter(Global<DogHome>()->GetTargetRoom());
    int place = 0;
    for (const Ref<Object>& dog : Global<DogRegistration>()->GetAllDogs()) {
      // Four to a row: place 5 gives x = -3 and z = 4, so eight pups fill two rows.
      const Vector3 spot = middle + Vector3{float(place % 4) * 6 - 9, -7.5f, float(place / 4) * 8 - 4};
      // Moves the object by the distance its body is off, so that the body itself lands on the
      // spot, wherever it lies relative to the root.
      dog->SetPosition(dog->Position() + spot - dog->GetBelow<Body>()->Position());
      dog->Get<DogAI>()->SetEnabled(false);
      // Without this, physics could still push the pups out of line after their AI is off.
      for (const Ref<Body>& body : dog->GetAllBelow<Body>()) body->isKinematic = true;
      ++place;
    }
  }

  void FixLitterSize(const std::string& size) {
    LitterRules& rules = object->world.FindComponent<BreedingController>()->rules;
    rules.dogsToSpawnDefault = std::stoi(size);
    // With both ends at -1, the chance is -1 at any stability, which no draw can meet. Neither
    // loop in DrawLitterSize then runs, and the size stays as given, even 0.
    rules.defaultExtraDogChance = rules.extraDogChanceLowerBound = -1;
    rules.defaultFewerDogsChance = rules.fewerDogsChanceUpperBound = -1;
  }
  void EarnCrossing() {
    bool isOpened = false;
    // Raises the same signal the breeding screen listens to, so no video has to be played.
    VideoRewards::crossingEarned(isOpened);
  }
  void FillTheDisk() {
    // Only the write step fails, as on a full disk, and it goes on failing until MendTheDisk is
    // called.
    PrivateFiles::trouble = [](PrivateFiles::Step step) { return step == PrivateFiles::Step::Write ? ENOSPC : 0; };
  }
  void MendTheDisk() { PrivateFiles::trouble = nullptr; }

  CALLS(InviteDogs, GiveEgg, NoteFamily, NoteNeeds, SwallowFlora, NoteFirstPup, LineUpPups, FixLitterSize, EarnCrossing,
        FillTheDisk, MendTheDisk)

  int fertilizedEggs = 0, unfertilizedEggs = 0, dogsInWorld = 0, floraInEgg = 0;
  bool areDogsAsTheyWere = false, areNeedsAsTheyWere = false, isEggOfNotedPup = false, isNewestTheNotedPup = false;
  FIELDS(fertilizedEggs, unfertilizedEggs, dogsInWorld, floraInEgg, areDogsAsTheyWere, areNeedsAsTheyWere,
         isEggOfNotedPup, isNewestTheNotedPup)

  std::string notedFamily, notedGenome, swallowedFlora;
  std::vector<float> notedNeeds;
};

COMPONENT(Matchmaker)
