#pragma once
#include "engine/physics/Joint.h"
#include "engine/scene/Object.h"

/// A joint as it was, complete enough to be built again, on the same object or on another one.
struct JointDataStruct {
  Ref<Object> owningObject;
  Pose owningObjectPose;  // as seen from its parent
  JointSettings settings;

  explicit JointDataStruct(const Joint& joint);

  /// Pours the record into a joint. With `autoConfigure` the connected anchor follows from the present pose; with
  /// `moveOwningObject` the recorded object goes back to where it was first.
  void ApplyPropertiesToJoint(const Ref<Joint>& joint, bool autoConfigure, bool moveOwningObject) const;

  /// Adds a new joint to the recorded object.
  Ref<Joint> CreateJoint(bool autoConfigure, bool moveOwningObject) const;
};
