/*
 * Stretches the silk's geometry from the shell to the string's end, and sets the blob sphereOffset
 * away from that end.
 */
#include "breeding/cocoon/AttachmentString.h"

COMPONENT(AttachmentString)

void AttachmentString::AttachString(Vector3 from, Vector3 to) {
  const Vector3 way = to - from, thickness = geometry->LocalPose().scale;
  const Quaternion turn = way.Length() > 0 ? Quaternion::Between({0, 1, 0}, way.Normalized()) : Quaternion();
  // The floor of 0.001 keeps the geometry from being scaled to nothing when both ends coincide.
  geometry->SetWorldPose({Mix(from, to, 0.5f), turn, {thickness.x, std::max(way.Length(), 0.001f), thickness.z}});
  attachmentSphere->SetPosition(to + sphereOffset);
}
