#pragma once
#include <vector>

#include "dog/body/physics/JointDataStruct.h"

/// Takes the joints of its object, and of all below it, away while the object is switched off, and builds them again as
/// they were made.
class ConfigurableJointToggler : public Component {
 public:
  bool moveOwningObject = true;
  bool autoConfigureConnectedAnchor = false;
  FIELDS(moveOwningObject, autoConfigureConnectedAnchor)

  void Created() override;
  void Enabled() override;
  void Disabled() override;

 private:
  struct Saved {
    JointDataStruct record;
    Ref<Joint> joint;
  };
  std::vector<Saved> savedJoints;
};
