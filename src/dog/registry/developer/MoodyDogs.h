#pragma once
#include "dog/registry/roster/DogRequest.h"

/// Random dogs whose mood changes every few seconds, while they all look at something that moves about. To see whether
/// faces, heads, tails and wings are alive. The scene "dogs-moods" has one.
class MoodyDogs : public Component {
 public:
  void Begin() override;
  void EachFrame() override;

 private:
  enum class Mood { Glad, Delighted, Angry, Sad, Startled, Puzzled, Flying };

  void MakeDog(int index);
  Routine MoodRoutine(Ref<Object> dog, int next);
  static void Show(Object& dog, Mood mood);

  Ref<Object> toy;  // what they look at; it flies in loops
  int count = 8, columns = 4, seed = 1;
  float spaceX = 4, spaceZ = 4.5f, heading = -55;
  float moodSeconds = 4;
  FIELDS(toy, count, columns, seed, spaceX, spaceZ, heading, moodSeconds)

  Vector3 toyHome;
};
