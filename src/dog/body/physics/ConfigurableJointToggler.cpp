#include "dog/body/physics/ConfigurableJointToggler.h"

#include "engine/scene/World.h"

COMPONENT(ConfigurableJointToggler)

void ConfigurableJointToggler::Created() {
  for (const Ref<Joint>& joint : object->GetAllBelow<Joint>(Include::All))  // none of a template's is active yet
    if (joint->object->IsActive()) savedJoints.push_back({JointDataStruct(*joint), joint});
}

void ConfigurableJointToggler::Disabled() {
  if (object->world.CurrentEnding() != Ending::None) return;
  for (const Saved& saved : savedJoints)
    if (saved.joint) saved.joint->Remove();
}

void ConfigurableJointToggler::Enabled() {
  for (Saved& saved : savedJoints)
    if (!saved.joint) saved.joint = saved.record.CreateJoint(autoConfigureConnectedAnchor, moveOwningObject);
}
