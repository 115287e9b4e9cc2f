#include "app/developer/State.h"

#include <algorithm>
#include <charconv>

#include "engine/canvas/Canvas.h"
#include "engine/canvas/CanvasArea.h"
#include "engine/drawing/Drawing.h"

Ref<Object> FindAnywhere(const World& world, const std::string& path) {
  const size_t slash = path.find('/');
  const Ref<Object> first = world.Find(path.substr(0, slash));
  return first && slash != path.npos ? first->Find(path.substr(slash + 1)) : first;
}

std::optional<std::string> ReadField(const Object& object, const std::string& field) {
  Data state = Data::Parse(Template::Of(object).ToJson(), object.name);
  const Vector3 position = object.Position();
  Data& place = *std::ranges::find(state.items, "position", &Data::name);
  place.items = ToData(TypeOf<Vector3>(), &position).items;

  const Data* found = &state;
  for (size_t begin = 0; found && begin <= field.size();) {
    const size_t end = std::min(field.find('.', begin), field.size());
    const std::string_view word = std::string_view(field).substr(begin, end - begin);
    size_t index = 0;
    const bool isIndex = std::from_chars(word.data(), word.data() + word.size(), index).ec == std::errc();
    const Data* component = begin == 0 ? found->Find("components")->Find(word) : nullptr;
    if (isIndex) found = index < found->items.size() ? &found->items[index] : nullptr;
    else found = component ? component : found->Find(word);
    begin = end + 1;
  }
  if (!found) return std::nullopt;
  return found->kind == Data::Kind::Text ? found->text : found->ToJson();
}

std::optional<Vector2> PlaceOnScreen(World& world, const Object& object) {
  const Drawing& drawing = world.Get<Drawing>();
  const Vector2 size = drawing.ScreenSize();
  const Ref<Canvas> canvas = object.GetAbove<Canvas>();
  const Ref<Renderer> look = canvas ? canvas : object.GetBelow<Renderer>();
  Vector3 place = object.Position();
  if (const Ref<CanvasArea> area = object.Get<CanvasArea>()) place = Mix(area->Corners()[0], area->Corners()[2], 0.5f);
  const auto Share = [&](Vector3 pixel) -> std::optional<Vector2> {
    if (pixel.z < 0 || !Rect{{}, size}.Contains({pixel.x, pixel.y})) return std::nullopt;
    return Vector2{pixel.x / size.x, pixel.y / size.y};
  };
  if (look && look->isOnScreen) return Share(place);
  for (const Ref<Camera>& camera : drawing.WindowCameras()) {
    if (canvas && canvas->camera ? canvas->camera != camera : !(camera->layers >> object.layer & 1)) continue;
    if (const std::optional<Vector2> share = Share(camera->WorldToScreen(place))) return share;
  }
  return std::nullopt;
}

uint64_t StateHash(const World& world) {
  uint64_t hash = 0xcbf29ce484222325;  // FNV-1a
  for (const Ref<Object>& object : world.TopObjects())
    for (const char letter : Template::Of(*object).ToJson()) hash = (hash ^ uint8_t(letter)) * 0x100000001b3;
  return hash;
}
