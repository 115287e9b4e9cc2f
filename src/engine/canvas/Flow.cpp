#include "engine/canvas/Flow.h"

#include "engine/canvas/CanvasArea.h"
#include "engine/scene/Scene.h"

COMPONENT(Flow)

void Flow::LayOut() {
  const Ref<CanvasArea> whole = object->Get<CanvasArea>();
  if (!whole) return;
  struct Row {
    std::vector<Ref<CanvasArea>> areas;
    float width = 0, height = 0;
  };
  std::vector<Row> rows;
  for (const Ref<Object>& child : object->Children()) {
    const Ref<CanvasArea> area = child->IsActiveItself() ? child->Get<CanvasArea>() : nullptr;
    if (!area) continue;
    const Vector2 size = area->Size();
    if (rows.empty() || rows.back().width + gap + size.x > whole->Size().x) rows.emplace_back();
    Row& row = rows.back();
    row.width += size.x + (row.areas.empty() ? 0 : gap);
    row.height = std::max(row.height, size.y);
    row.areas.push_back(area);
  }
  float height = -gap;
  for (const Row& row : rows) height += row.height + gap;
  const Vector2 middle = whole->Area().Centre();
  float y = middle.y + height / 2;
  for (const Row& row : rows) {
    float x = middle.x - row.width / 2;
    for (const Ref<CanvasArea>& area : row.areas) {
      const Vector2 wanted = Vector2{x, y - row.height / 2} - Vector2{area->Area().low.x, area->Area().Centre().y};
      const Vector3 place = area->object->LocalPose().position;
      if (Vector2{place.x, place.y} != wanted) area->object->SetLocalPosition({wanted.x, wanted.y, place.z});
      x += area->Size().x + gap;
    }
    y -= row.height + gap;
  }
}
