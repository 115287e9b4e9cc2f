#pragma once
#include "dog/registry/DogRequest.h"

/// Shows many dogs at once, in rows, to judge how they look. The scenes "dogs-..." each hold one.
class DogSheet : public Component {
 public:
  enum class Show { Random, Ages, Ghosts, Faces, Mouths, Tails, Wings, Noses, Ears, Horns, Legs, Crowds };

  void Begin() override;
  void EachFrame() override;

 private:
  int Count() const;
  DogRequest Wish(int index);
  void Place(Object& dog, int index);

  Show show = Show::Random;
  int count = 48, columns = 8;
  int seed = 1;  // of the random dogs
  float spaceX = 4.4f, spaceY = 4.2f, heading = -32;
  bool isAlive = false;  // they stand by their own strength
  FIELDS(show, count, columns, seed, spaceX, spaceY, heading, isAlive)

  int asked = 0, done = 0;
};
