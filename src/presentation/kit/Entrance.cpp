#include "presentation/kit/Entrance.h"

#include "engine/scene/Scene.h"

COMPONENT(Entrance)

void Entrance::Replay(float delay) {
  passed = -delay;
  Show(0);
}

void Entrance::EachFrame() {
  if (passed >= seconds) return;
  passed += object->world.clock.realFrame;
  const float left = 1 - std::clamp(passed / seconds, 0.f, 1.f);
  Show(1 - left * left * (2.7f * left - 1.7f));  // a little too far, and back
}

void Entrance::Show(float share) {
  const float scale = Mix(fromScale, 1.f, share);
  object->SetLocalScale({scale, scale, 1});
  const Vector2 before = std::exchange(offset, fromOffset * (1 - share));
  object->SetLocalPosition(object->LocalPose().position + Vector3{offset.x - before.x, offset.y - before.y, 0});
}
