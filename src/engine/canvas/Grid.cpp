#include "engine/canvas/Grid.h"

#include "engine/canvas/CanvasArea.h"
#include "engine/scene/Scene.h"

COMPONENT(Grid)

float Grid::Width() const {
  return object->Get<CanvasArea>()->Size().x - 2 * padding;
}

int Grid::Columns() const {
  return cell.x > 0 ? std::max(int((Width() + gap.x + 0.5f) / (cell.x + gap.x)), 1) : 1;
}

Vector2 Grid::PlaceOf(int index) const {
  const int columns = Columns();
  return {(float(index % columns) - float(columns - 1) / 2) * (cell.x + gap.x),
          -padding - cell.y / 2 - float(index / columns) * (cell.y + gap.y)};
}

float Grid::HeightFor(int count) const {
  const int rows = (count + Columns() - 1) / Columns();
  return 2 * padding + std::max(float(rows) * (cell.y + gap.y) - gap.y, 0.f);
}

void Grid::LayOut() {
  const Ref<CanvasArea> whole = object->Get<CanvasArea>();
  if (!whole) return;
  std::vector<Ref<CanvasArea>> areas;
  for (const Ref<Object>& child : object->Children())
    if (const Ref<CanvasArea> area = child->IsActiveItself() ? child->Get<CanvasArea>() : nullptr)
      areas.push_back(area);
  if (const Vector2 size{whole->GivenSize().x, HeightFor(int(areas.size()))}; size != whole->GivenSize())
    whole->SetSize(size);

  const Vector2 size{cell.x > 0 ? cell.x : Width(), cell.y};
  const Vector2 top{whole->Area().Centre().x, whole->Area().high.y};
  int index = 0;
  for (const Ref<CanvasArea>& area : areas) {
    if (area->GivenSize() != size) area->SetSize(size);
    const Vector2 wanted = top + PlaceOf(index++) - area->Area().Centre();
    const Vector3 place = area->object->LocalPose().position;
    if (Vector2{place.x, place.y} != wanted) area->object->SetLocalPosition({wanted.x, wanted.y, place.z});
  }
}
