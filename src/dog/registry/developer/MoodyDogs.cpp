/*
 * Makes a row-by-row block of random dogs and drives each through a cycle of moods. Begin starts a
 * chain: MakeDog asks for one dog, and its callback asks for the next before it starts MoodRoutine
 * on the one that came. EachFrame moves the toy around the spot where Begin found it.
 */
#include "dog/registry/developer/MoodyDogs.h"

#include "dog/actions/floating/FlyBehavior.h"
#include "dog/body/head/FaceController.h"
#include "dog/genome/looks/DogLooks.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "dog/registry/developer/RandomGenome.h"
#include "dog/registry/roster/DogCreation.h"

COMPONENT(MoodyDogs)

void MoodyDogs::Begin() {
  if (toy) toyHome = toy->Position();
  MakeDog(0);
}

void MoodyDogs::EachFrame() {
  if (!toy) return;
  const float time = float(object->world.clock.now);
  toy->SetPosition(toyHome +
                   Vector3{7 * std::sin(time * 0.9f), 1.2f * std::sin(time * 2.3f), 2 * std::cos(time * 0.7f)});
}

/// One after the other, as in the game. Every other one gets wings.
void MoodyDogs::MakeDog(int index) {
  if (index == count) return;
  // The index is part of the seed, so dog 2 of seed 1 draws from 1002 whatever the others drew.
  Random chance(uint64_t(seed * 1000 + index));
  DogRequest wish{.dogGene = RandomGenome(chance), .customDogAge = DogAge::ADULT};
  wish.overrideLooks = [index](DogLooks& looks) {
    // Odd indices walk through wing types 1 to 5: index 1 gets 1, index 3 gets 2, index 9 gets 5,
    // index 11 gets 1 again.
    looks.chosenWingType = index % 2 ? WingType(1 + index / 2 % 5) : WingType::NO_WINGS;
    if (index == 2) looks.chosenHeadCount = 2;
  };
  const int row = index / columns;
  // Columns are centred and odd rows shifted by half a place, so that they stand in the gaps. With
  // 4 columns 4 apart, index 0 is at x -6 and index 5 at x 0, one row on.
  wish.pos =
      object->Position() + Vector3{(float(index % columns) - float(columns - 1) / 2 + (row % 2 ? 0.5f : 0)) * spaceX, 0,
                                   float(row) * spaceZ};
  wish.rot = Quaternion::About({0, 1, 0}, heading);
  wish.callback = [this, index](Ref<Object> dog) {
    MakeDog(index + 1);
    dog->Get<FaceController>()->FocusOnTarget(toy);
    Run(MoodRoutine(dog, index));
  };
  DogCreation::Make(object->world, std::move(wish));
}

Routine MoodyDogs::MoodRoutine(Ref<Object> dog, int next) {
  // The dog is tested again after each wait, so the routine ends once it is gone.
  for (; dog; ++next) {
    Show(*dog, Mood(next % 7));
    co_await Seconds(moodSeconds);
  }
}

void MoodyDogs::Show(Object& dog, Mood mood) {
  DoggyBrain& brain = *dog.Get<DoggyBrain>();
  FaceController& face = *dog.Get<FaceController>();
  const float comfort = mood == Mood::Delighted ? 0.85f : mood == Mood::Glad ? 0.6f : mood == Mood::Sad ? 0.05f : 0.7f;
  // The brain takes changes, not levels, hence target minus current: Glad at hunger 0.2 passes
  // 0.4.
  brain.UpdateHunger(comfort - brain.GetCurrentHunger());
  brain.UpdateEnergy(std::max(comfort, 0.4f) - brain.GetCurrentEnergy());
  brain.UpdateBoredom(std::max(comfort, 0.4f) - brain.GetCurrentBoredom());
  brain.UpdateStress(std::max(comfort, 0.3f) - brain.GetCurrentStress());
  brain.UpdateAnger((mood == Mood::Angry ? 0.2f : std::max(comfort, 0.6f)) - brain.GetCurrentAnger());
  face.SetDefaultFace(mood == Mood::Angry ? Face::ANGRY : mood == Mood::Sad ? Face::WINCE : Face::DEFAULT);
  FlyBehavior& flight = *dog.Get<FlyBehavior>();
  if (mood == Mood::Flying) flight.RequestFly();
  else flight.RequestStopFlying();
  if (mood == Mood::Startled) face.RequestFace(Face::SURPRISED, 1.5f);
  if (mood == Mood::Puzzled) face.RequestEmote(HeadEmote::CONFUSED);
}
