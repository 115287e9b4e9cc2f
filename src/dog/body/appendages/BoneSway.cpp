#include "dog/body/appendages/BoneSway.h"

COMPONENT(BoneSway)

void BoneSway::Find() {
  const Ref<MeshRenderer> renderer = object->Get<MeshRenderer>();
  if (!renderer || !renderer->mesh) return Disable();
  float sum = 0;
  for (size_t i = 0; i < renderer->mesh->Data().bones.size(); ++i) {
    const Ref<Object> bone = renderer->Bone(i);
    if (!bone || bone == object) continue;
    links.push_back({bone, bone->LocalPose().rotation, float(i + 1)});
    sum += float(i + 1);
  }
  for (Link& link : links) link.share /= sum;
}

/// The turn from one rotation to another, as an axis with the length of the angle, seen from the first.
static Vector3 TurnBetween(Quaternion from, Quaternion to) {
  const Quaternion turn = from.Inverse() * to;
  const Vector3 axis{turn.x, turn.y, turn.z};
  const float sine = axis.Length();
  return sine < 1e-6f ? Vector3{} : axis * (2 * std::atan2(sine, turn.w) * (180 / pi) / sine);
}

void BoneSway::EachFrame() {
  const float seconds = FrameSeconds();
  if (seconds <= 0) return;
  const Quaternion now = object->Rotation();
  if (!lastRotation) Find();
  const Vector3 turned = TurnBetween(lastRotation.value_or(now), now);
  lastRotation = now;

  // A spring towards where the lag would have it, in steps short enough for it.
  const Vector3 behind = turned * (-lag / seconds);
  const int steps = std::clamp(int(std::ceil(seconds * 60)), 1, 10);
  const float step = std::min(seconds / float(steps), 1.f / 60);
  for (int i = 0; i < steps; ++i) {
    speed += ((behind - bend) * stiffness - speed * damping) * step;
    bend += speed * step;
  }
  const float size = bend.Length();
  if (size > mostBend) bend *= mostBend / size;
  for (const Link& link : links)
    if (link.bone)
      link.bone->SetLocalRotation(link.rest * Quaternion::About(bend.Normalized(), bend.Length() * link.share));
}
