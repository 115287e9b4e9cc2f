#include "home/building/BuildTools.h"

#include "engine/input/Input.h"
#include "home/DogHome.h"
#include "player/hud/GUIManagerPens.h"

COMPONENT(BuildTools)

using SubMode = ConstructionManager::SubMode;

void BuildTools::Created() {
  Global<ConstructionManager>()->subModeEntered.Listen(this, [this](SubMode subMode) { Take(subMode); });
}

void BuildTools::Take(SubMode subMode) {
  if (const Ref<BuildTool> old = std::exchange(current, nullptr)) old->Exit();
  constructionView->Activate(subMode != SubMode::NONE);
  for (const Ref<BuildTool>& tool : object->GetAll<BuildTool>())
    if (tool->subMode == subMode) current = tool;
  takenInFrame = object->world.clock.frameNumber;
  if (current) current->Enter();
}

void BuildTools::EachFrame() {
  const auto GUI = GlobalIfAny<GUIManagerPens>();
  if (!constructionView->IsActive() || (GUI && !GUI->WasFreeAllFrame())) return;
  // The press that has chosen a tool does nothing with it.
  if (takenInFrame == object->world.clock.frameNumber) return;
  Input& input = object->world.Get<Input>();
  if (!(GUI && GUI->IsPopupLockActive()) && input.TakePress(Key::Escape)) Global<DogHome>()->RequestExitBuildMode();
  else if (input.WasPressed(Key::MouseRight)) Global<ConstructionManager>()->SetSubMode(SubMode::STANDARD);
  else if (current) current->HandleInput(BuildPointer::Read(object->world));
}
