#pragma once
#include "engine/scene/Component.h"
#include "persistence/records/DogRecords.h"

/// An egg in the world, with what will hatch from it.
class DogEgg : public Component {
 public:
  SaveableDogEgg content;
  bool isDud = false;  // nothing is in it and nobody wants it
  FIELDS(content, isDud)

  /// Puts it into the player's inventory. `immediate`: without a message to the player.
  void CollectEgg(bool immediate);

  // Stand-in: no egg breaks yet.
  void Break() {}
  void SetUnbreakable() {}

  SaveableDogEgg Save() const { return content; }
  void Load(const SaveableDogEgg& record) { content = record; }
};
