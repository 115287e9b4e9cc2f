#include "core/space/RaycastUtil.h"
#include "engine/canvas/Pointer.h"
#include "home/building/BuildTool.h"
#include "home/construction/BuildObjectInfo.h"
#include "home/pipes/Pipe.h"
#include "player/controls/FingerAim.h"

/// Takes down the pipe under the pointer or, where there is none, the room.
class DestroyTool : public BuildTool {
 public:
  void Exit() override { Highlight(nullptr); }

  void HandleInput(const BuildPointer& pointer) override {
    const Ref<Object> pipe = pointer.isInWorld ? MousedOverPipe(pointer.ray) : nullptr;
    const Ref<Object> aimed = pipe ? pipe : pointer.room;
    const bool isMeant = aim.IsMeant(object->world.Get<Input>(), aimed);
    Highlight(isMeant ? aimed : nullptr, invalidHighlightMaterial);
    if (!isMeant) return;
    SetCursor(CursorController::CursorType::CLICKABLE);
    if (!pointer.PutsDown()) return;
    if (pipe) Construction().DestroyPipe(pipe->Get<BuildObjectInfo>()->GetUID(), true);
    else Construction().DestroyRoom(pointer.room);
    object->world.Get<Pointer>().EndDoubleClick();
  }

 private:
  Ref<Object> MousedOverPipe(const Camera::Ray& ray) const {
    Hit results[100];
    const size_t count = RaycastUtil::StageRaycastAllNonAlloc(object->world, ray.from, ray.direction,
                                                              BuildPointer::raycastDist, results);
    const Hit* nearest = nullptr;
    for (const Hit& hit : std::span(results, count))
      if (hit.object->Root().Get<Pipe>() && (!nearest || hit.distance < nearest->distance)) nearest = &hit;
    return nearest ? &nearest->object->Root() : nullptr;
  }

  FingerAim aim;
  std::shared_ptr<Material> invalidHighlightMaterial;
  FIELDS_AND(BuildTool, invalidHighlightMaterial)
};
COMPONENT(DestroyTool)
