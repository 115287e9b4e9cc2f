#include "home/construction/BuildableObject.h"
#include "home/construction/ConstructionManager.h"

/// In its scene all new pipes are of another kind.
class EggPipeFitter : public Component {
 public:
  void Begin() override { Global<ConstructionManager>()->standardPipe = pipe; }

 private:
  const BuildableObject* pipe = nullptr;
  FIELDS(pipe)
};

COMPONENT(EggPipeFitter)
