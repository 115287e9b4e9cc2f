#pragma once
#include "engine/scene/Template.h"

class DogThumbnail;

/// The bar with a thumbnail of each dog that is at home. It shows the registry's lineup, and takes the camera along
/// when the selection changes.
class DogThumbnailController : public Component {
 public:
  /// Follows the selected dog, or ends the following.
  void FocusOnSelectedDog();
  /// Turns to the dog's room or den, unless the camera follows something.
  void LookAtRoomOf(uint64_t dogID);

  void Begin() override;
  void EachFrame() override;

 private:
  void OnDogSelected(uint64_t dogID);
  void FocusOnDog(uint64_t dogID);
  Vector2 PlaceOf(size_t index) const;

  Template thumbnailBlueprint;
  Ref<Object> thumbnailHolder;  // at the middle of the first one
  int dogsPerRow = 10;
  Vector2 separation{107, 107};  // from one middle to the next
  FIELDS(thumbnailBlueprint, thumbnailHolder, dogsPerRow, separation)

  std::vector<Ref<DogThumbnail>> currentThumbs;
};
