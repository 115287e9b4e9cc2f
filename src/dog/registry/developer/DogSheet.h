#pragma once
#include "dog/registry/developer/DietSample.h"
#include "dog/registry/roster/DogRequest.h"

/// Shows many dogs at once, to judge how they look. They fill the main camera's picture in rows, whatever its size: 48
/// dogs in 512x384 have 64 pixels each. Each of the scenes "dogs-..." holds one.
class DogSheet : public Component {
 public:
  /// Random dogs, one dog in all its ages, ghosts; on the same dog all faces and parts; 1 to 15 pairs of legs; several
  /// heads and tails; the head of an old breed; the base dog on every diet; its descendants.
  enum class Show {
    Random,
    Ages,
    Ghosts,
    Faces,
    Mouths,
    Tails,
    Wings,
    Noses,
    Ears,
    Horns,
    Legs,
    Crowds,
    OldHeads,
    Diets,
    Litters
  };

  void Begin() override;
  void EachFrame() override;

 private:
  bool IsEachDifferent() const;
  bool ShowsPartsOfOneDog() const { return show >= Show::Faces && show <= Show::Legs; }
  void Grow(int index, DogRequest wish);
  DogRequest Wish(int index) const;
  void Choose(class DogLooks& looks, int index) const;
  void Dress(Object& dog, int index) const;
  void Arrange() const;
  void AddCaption(const std::string& text, Vector3 place) const;

  Show show = Show::Random;
  int count = 48, columns = 8;
  int seed = 1;  // of the dogs
  float heading = -32;
  bool showsHeadsOnly = false;
  bool showsColliders = false;  // as wire frames
  bool isAlive = false;         // they stand on the scene's floor by their own strength
  FIELDS(show, count, columns, seed, heading, showsHeadsOnly, showsColliders, isAlive)

  std::vector<DietSample> diets;
  std::vector<Ref<Object>> dogs;  // none where one is still in the making
};
