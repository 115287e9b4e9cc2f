#pragma once
#include "engine/scene/Component.h"
#include "persistence/records/DogRecords.h"

/// Something in the world that keeps who a dead dog was.
class CoreKeeper : public Component {
 public:
  SaveableDogCore dog;
  FIELDS(dog)

 protected:
  /// Takes a record of any age, and makes up for what it lacks.
  void Restore(const SaveableDogCore& record);
};
