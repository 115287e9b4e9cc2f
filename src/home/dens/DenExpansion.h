#pragma once
#include "engine/scene/Component.h"

class DogDenInterior;

enum class DenExpansionType { NONE, NEST, BEDROOM };

// Stand-in: a chamber of a den that a dog is digging.
class DenExpansion : public Component {
 public:
  Ref<DogDenInterior> interiorRef;
  void ClearDogRegistration() {}
};
