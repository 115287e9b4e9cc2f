#include "engine/cameras/CameraShake.h"

#include "engine/scene/Scene.h"

COMPONENT(CameraShake)

void CameraShake::AfterFrame() {
  const Ref<VirtualCamera> camera = object->Get<VirtualCamera>();
  if (!camera) return;
  phase += 2 * pi * frequency * FrameSeconds();
  // Two swings that never fall into step look like chance, and draw on none.
  const auto Swing = [&](float rate) {
    return amplitude * (0.6f * std::sin(phase * rate) + 0.4f * std::sin(phase * rate * 1.618f));
  };
  camera->tremor = {Vector3{Swing(1), Swing(1.13f), 0} * metres,
                    Quaternion::FromAngles(Vector3{Swing(0.87f), Swing(0.71f), Swing(0.59f)} * degrees)};
}

void CameraShake::Disabled() {
  if (const Ref<VirtualCamera> camera = object->Get<VirtualCamera>()) camera->tremor = {};
}
