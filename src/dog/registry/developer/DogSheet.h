#pragma once
#include "dog/registry/DogRequest.h"

/// Shows many dogs at once, in rows, to judge how they look. Each of the scenes "dogs-..." holds one.
class DogSheet : public Component {
 public:
  /// Random dogs, one dog in all its ages, ghosts that howl; on the same dog all faces and parts; 1 to 15 pairs of legs
  /// and more; several heads and tails; the head of an old breed.
  enum class Show { Random, Ages, Ghosts, Faces, Mouths, Tails, Wings, Noses, Ears, Horns, Legs, Crowds, OldHeads };

  void Begin() override;
  void EachFrame() override;

 private:
  DogRequest Wish(int index);
  void Choose(class DogLooks& looks, int index) const;
  void Place(Object& dog, int index);

  Show show = Show::Random;
  int count = 48, columns = 8;
  int seed = 1;  // of the dogs
  float spaceX = 4.4f, spaceY = 4.2f, heading = -32;
  bool isAlive = false;         // they stand on a floor by their own strength
  bool showsColliders = false;  // as glass boxes
  FIELDS(show, count, columns, seed, spaceX, spaceY, heading, isAlive, showsColliders)

  int asked = 0, done = 0;
  std::vector<Ref<DogLooks>> ghosts;
};
