#pragma once
#include "engine/scene/Template.h"

/// The silk that a cocoon hangs by, as it is drawn.
class AttachmentString : public Component {
 public:
  /// From the shell to the end that sticks.
  void AttachString(Vector3 from, Vector3 to);
  /// Where the string ends when its blob sticks to that point.
  Vector3 GetOffsetAttachmentPoint(Vector3 point) const { return point - sphereOffset; }

 private:
  Ref<Object> geometry;  // 1 long along its y axis
  Ref<Object> attachmentSphere;
  Vector3 sphereOffset{0, 0.075f, 0};
  FIELDS(geometry, attachmentSphere, sphereOffset)
};
