#include "dog/mind/behaviors/DogBehaviorBase.h"

// Stand-in: the kind of behaviour that reserves a site and leaves a hole or a den there. It never starts yet.
class DogBehaviorCreateBuildableObject : public DogBehaviorBase {
 public:
  bool InternalStartConditionsMet() const override { return false; }
};

COMPONENT(DogBehaviorCreateBuildableObject)
