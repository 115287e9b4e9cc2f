/*
 * Builds a scrolling column with one row for each toy, and drops a toy when its row is used. Begin
 * makes the rows, hands each its template and a portrait taken from a short-lived model, and at
 * last fits the content to their height.
 */
#include "app/developer/playground/ToyList.h"

#include "engine/canvas/Image.h"
#include "engine/drawing/Drawing.h"
#include "engine/sound/Sound.h"

COMPONENT(ToyList)
COMPONENT(ToyRow)

/// What it looks like, taken of one that stands far from everything else.
static std::shared_ptr<Texture> PortraitOf(World& world, const Template& toy) {
  const Ref<Object> model = world.Make(toy, Vector3{0, 0, -1000});
  if (!model) return nullptr;
  // The model goes away on every way out, also when taking the portrait throws.
  const Finally tidy([&] { model->RemoveNow(); });
  return std::make_shared<Texture>(world.Get<Drawing>().Portray(*model, 160, 160, {0.3f, -0.6f, 1}));
}

void ToyList::Begin() {
  static constexpr float gap = 8;
  float top = gap;
  for (const Template& toy : toys) {
    const Ref<Object> line = object->world.Make(row, {}, content->object);
    const Ref<CanvasArea> area = line ? line->Get<CanvasArea>() : nullptr;
    if (!area) return;
    area->SetPosition({0, -top});
    // With rows 100 high the first sits at -8 and the second at -116, and two of them make the
    // content 224 high.
    top += area->Size().y + gap;
    if (const Ref<ToyRow> button = line->Get<ToyRow>()) button->toy = toy;
    if (const Ref<Object> frame = line->Find("Portrait"))
      if (const Ref<Image> image = frame->Get<Image>()) image->texture = PortraitOf(object->world, toy);
  }
  content->SetSize({content->GivenSize().x, top});
}

void ToyRow::Drop() {
  Random& random = object->world.random;
  // Somewhere at random above the room, so that toys dropped one after another seldom start inside
  // each other.
  const Ref<Object> fresh = object->world.Make(toy, Vector3{random.Between(-2, 4), 6.5f, random.Between(-2, 0)});
  if (fresh) object->world.Get<Sound>().PlayAt("button_down", fresh->Position());
}
