#pragma once
#include <memory>

#include "persistence/records/DogRecords.h"

class Texture;

/// A dog's head on see-through ground, half turned to the left.
struct DogPortrait {
  static constexpr int largeSize = 512, smallSize = 128;  // pixels

  std::shared_ptr<Texture> large;  // none where nothing is drawn

  /// Of any dog, wherever it is, at once.
  static DogPortrait Of(Object& dog);
  /// The small one, as records carry it.
  SaveableThumbSet Save() const;
};

/// None when the record has none.
std::shared_ptr<Texture> LoadPortrait(const std::optional<SaveableThumbSet>& record);
