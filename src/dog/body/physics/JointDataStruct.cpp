#include "dog/body/physics/JointDataStruct.h"

#include "engine/base/Log.h"

JointDataStruct::JointDataStruct(const Joint& joint)
    : owningObject(joint.object), owningObjectPose(joint.object->LocalPose()), settings(joint.settings) {}

void JointDataStruct::ApplyPropertiesToJoint(const Ref<Joint>& joint, bool autoConfigure, bool moveOwningObject) const {
  if (!joint) return Log::Error("NULL joint passed into ApplyPropertiesToJoint.");
  if (owningObject && moveOwningObject) {
    owningObject->SetLocalPosition(owningObjectPose.position);
    owningObject->SetLocalRotation(owningObjectPose.rotation);
  }
  joint->settings = settings;
  joint->settings.autoConfigureConnectedAnchor = autoConfigure;
  joint->Rebuild();
}

Ref<Joint> JointDataStruct::CreateJoint(bool autoConfigure, bool moveOwningObject) const {
  if (!owningObject) return nullptr;
  const Ref<Joint> joint = owningObject->Add<Joint>();
  ApplyPropertiesToJoint(joint, autoConfigure, moveOwningObject);
  return joint;
}
