#include "home/building/BuildTool.h"

#include "core/space/RaycastUtil.h"
#include "engine/drawing/Drawing.h"
#include "engine/input/Input.h"
#include "home/building/ConstructionObject.h"
#include "player/controls/MobileCtr.h"

BuildPointer BuildPointer::Read(World& world) {
  const Ref<Camera> camera = world.Get<Drawing>().MainCamera();
  if (!camera) return {};
  const Input& input = world.Get<Input>();
  const Ref<MobileCtr> flags = MobileCtr::Instance();
  BuildPointer pointer{.isFinger = input.IsPointerFinger(),
                       .isPressed = input.WasPressed(Key::MouseLeft),
                       .isReleased = input.WasReleased(Key::MouseLeft),
                       .ray = camera->RayThrough(input.Pointer())};
  const bool isThere = !pointer.isFinger || pointer.isReleased || input.IsDown(Key::MouseLeft);
  pointer.isInWorld = isThere && !RaycastUtil::GlobalGUICheck(world) && !(flags && flags->IsPointerForCamera());

  static constexpr float halfCell = ConstructionGrid::gridCellSize / 2;
  const Vector3 point = camera->ScreenToWorld({input.Pointer().x, input.Pointer().y, 100});
  pointer.cell = ConstructionGrid::GetCoordsForPos({point.x + halfCell, point.y + halfCell, halfCell});
  if (!pointer.isInWorld) return pointer;
  const auto hit = RaycastUtil::StageRaycast(world, pointer.ray.from, pointer.ray.direction, raycastDist);
  if (hit && ConstructionManager::IsRoom(hit->object)) pointer.room = &hit->object->Root();
  return pointer;
}

void BuildTool::SetCursor(CursorController::CursorType type) {
  if (const auto cursor = GlobalIfAny<CursorController>()) cursor->SetCursor(type);
}

void BuildTool::Highlight(Ref<Object> built, const std::shared_ptr<Material>& material) {
  if (built == highlighted) return;
  if (highlighted) highlighted->Get<ConstructionObject>()->RestoreMaterials();
  highlighted = built && built->Get<ConstructionObject>() ? built : nullptr;
  if (highlighted) highlighted->Get<ConstructionObject>()->SetMaterials(material);
}
