/*
 * Moves the object around the pose it had when created, with sines over a phase that runs faster
 * with excitement.
 */
#include "breeding/eggs/Wriggle.h"

#include "engine/scene/Scene.h"

COMPONENT(Wriggle)

void Wriggle::Created() {
  rest = object->LocalPose();
  phase = float(object->number % 16);  // neighbours don't keep time
}

void Wriggle::EachFrame() {
  phase += FrameSeconds() * (1 + excitement);
  const float fit = excitement * SmoothShare(std::sin(1.3f * phase), 0.7f - excitement, 1);
  const float bulge = 0.015f * std::sin(2 * phase) + 0.045f * fit * std::sin(7 * phase);
  const Quaternion rocked = Quaternion::FromAngles({3 * fit * std::sin(6 * phase), 0, 6 * fit * std::sin(9 * phase)});
  // Starts from rest each frame, so the movement can't add up.
  object->SetLocalPose({rest.position, rest.rotation * rocked, rest.scale * Vector3{1 + bulge, 1 - bulge, 1 + bulge}});
}
