#include "core/developer/extras/Toys.h"

#include "core/cheats/CheatEngine.h"
#include "engine/drawing/Camera.h"

COMPONENT(SpinningCube)
COMPONENT(PositionReporter)
COMPONENT(ShaderTesting)
COMPONENT(DebugDemoController)

void SpinningCube::EachFrame() {
  object->SetLocalRotation(object->LocalPose().rotation * Quaternion::About({0, 1, 0}, spinSpeed * FrameSeconds()));
}

void PositionReporter::EachFrame() {
  Log::Info(std::to_string(object->LocalPose().position.y));
}

void ShaderTesting::Begin() {
  if (const Ref<Camera> camera = object->Get<Camera>()) camera->filter = mat;
}

void DebugDemoController::Created() {
  if (CheatEngine::cheatRef) CheatEngine::cheatRef->demoMode = true;
}
