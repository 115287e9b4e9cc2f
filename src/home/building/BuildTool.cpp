#include "home/building/BuildTool.h"

#include "core/space/RaycastUtil.h"
#include "engine/drawing/Drawing.h"
#include "engine/input/Input.h"
#include "home/building/ConstructionObject.h"
#include "player/controls/MobileCtr.h"

GridCell BuildPointer::CellAt(World& world, Vector2 pixel) {
  static constexpr float halfCell = ConstructionGrid::gridCellSize / 2;
  const Vector3 point = world.Get<Drawing>().MainCamera()->ScreenToWorld({pixel.x, pixel.y, 100});
  return ConstructionGrid::GetCoordsForPos({point.x + halfCell, point.y + halfCell, halfCell});
}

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

  pointer.cell = CellAt(world, input.Pointer());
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
