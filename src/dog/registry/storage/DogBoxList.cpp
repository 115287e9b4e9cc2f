#include "dog/registry/storage/DogBoxList.h"

#include "dog/registry/storage/DogStorageBox.h"
#include "engine/canvas/ScrollArea.h"
#include "presentation/kit/KitPiece.h"

COMPONENT(DogBoxList)

void DogBoxList::ScrollToStart() {
  scrollArea->SetPosition({0, 1});
}

Vector2 DogBoxList::PlaceOf(int index) const {
  const int column = columns ? index % columns : index, row = columns ? index / columns : 0;
  return {padding.x + (float(column) + 0.5f) * step.x, -padding.y - (float(row) + 0.5f) * step.y};
}

DogStorageBox& DogBoxList::Box(size_t number) {
  while (boxes.size() <= number) {
    const auto box = object->world.Make(boxBlueprint, {}, scrollArea->content->object)->Get<DogStorageBox>();
    box->object->Get<KitPiece>()->OnClick([this, box] {
      if (std::ranges::count(entries, box->Entry())) clicked(box->Entry());
    });
    boxes.push_back(box);
  }
  return *boxes[number];
}

void DogBoxList::AfterFrame() {
  CanvasArea& content = *scrollArea->content;
  const Vector2 view = scrollArea->object->Get<CanvasArea>()->Size();
  const int count = int(entries.size()), across = std::max(columns, 1);
  const Vector2 needed = step * float((count + across - 1) / across) + padding * 2;
  const Vector2 size =
      columns ? Vector2{view.x, std::max(needed.y, view.y)} : Vector2{std::max(needed.x, view.x), view.y};
  if (size != content.GivenSize()) content.SetSize(size);

  // An entry keeps its box while it is in view, so that a press ends on the dog on which it began.
  const float scrolled = columns ? content.Position().y - padding.y : -content.Position().x - padding.x;
  const float length = columns ? step.y : step.x;
  const int first = std::max(int(scrolled / length), 0) * across;
  const int inView = (int((columns ? view.y : view.x) / length) + 2) * across;
  for (int index = first; index < first + inView; ++index) {
    const size_t number = size_t(index % inView);
    if (index >= count) {
      if (number < boxes.size()) boxes[number]->object->Deactivate();
      continue;
    }
    DogStorageBox& box = Box(number);
    KitPiece& piece = *box.object->Get<KitPiece>();
    box.object->Activate();
    box.object->Get<CanvasArea>()->SetPosition(PlaceOf(index));
    box.Show(entries[index]);
    piece.isSelected = entries[index] == selected;
    if (decorate) decorate(entries[index], piece);
  }
}
