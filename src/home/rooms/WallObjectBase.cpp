#include "engine/physics/Joint.h"
#include "engine/scene/Object.h"

/// On what hangs on a wall: it swings from the point where it was put.
class WallObjectBase : public Component {
 public:
  void Begin() override {
    selfJoint = object->GetBelow<Joint>();
    RefreshJoint();
  }

  void RefreshJoint() {
    if (!selfJoint) return;
    selfJoint->settings.autoConfigureConnectedAnchor = false;
    selfJoint->settings.connectedAnchor = selfJoint->Anchor();
  }

 private:
  Ref<Joint> selfJoint;
};
COMPONENT(WallObjectBase)
