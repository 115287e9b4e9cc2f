#include "dog/registry/portraits/DogPortrait.h"

#include "dog/body/head/FaceController.h"
#include "engine/drawing/Drawing.h"
#include "engine/drawing/flat/Sprite.h"

/// The square that holds all heads with their ears and horns, as seen along `direction`.
static Drawing::CloseUp FitHeads(const FaceController& face, Vector3 direction) {
  const Quaternion turn = Quaternion::Looking(direction);
  std::optional<Box> seen;
  for (const DogHead& head : face.GetAllDogHeads())
    for (const Ref<Renderer>& part : head.headHolder->GetAllBelow<Renderer>()) {
      const std::optional<Box> bounds = part->Bounds();
      if (!bounds) continue;
      const Box turned{turn.Inverse() * bounds->centre,
                       {bounds->Reach(turn * Vector3{1, 0, 0}), bounds->Reach(turn * Vector3{0, 1, 0}), 0}};
      seen = seen ? seen->Around(turned) : turned;
    }
  if (!seen) return {face.object->Position(), 3};
  // Bounds are boxes and heads are round; those of heads that look aside are much too large.
  const float snugness = face.GetNumberOfDogHeads() > 1 ? 0.68f : 0.96f;
  return {turn * seen->centre, snugness * std::max(seen->half.x, seen->half.y)};
}

/// Each pixel is the mean of a square of pixels, which count as much as they cover.
static Picture Shrunk(const Picture& picture, int size) {
  const int step = picture.width / size;
  Picture small(size, size);
  for (int y = 0; y < size; ++y)
    for (int x = 0; x < size; ++x) {
      int r = 0, g = 0, b = 0, a = 0;
      for (int i = 0; i < step * step; ++i) {
        const Pixel pixel = picture.At(x * step + i % step, y * step + i / step);
        r += pixel.r * pixel.a;
        g += pixel.g * pixel.a;
        b += pixel.b * pixel.a;
        a += pixel.a;
      }
      if (a) small.At(x, y) = {uint8_t(r / a), uint8_t(g / a), uint8_t(b / a), uint8_t(a / (step * step))};
    }
  return small;
}

DogPortrait DogPortrait::Of(Object& dog) {
  const Vector3 direction = dog.Rotation() * Vector3{0.8f, -0.1f, 0.6f}.Normalized();
  const Drawing::CloseUp heads = FitHeads(*dog.Get<FaceController>(), direction);
  Picture picture = dog.world.Get<Drawing>().Portray(dog, largeSize, largeSize, direction, heads);
  return {picture.pixels.empty() ? nullptr : std::make_shared<Texture>(std::move(picture))};
}

SaveableThumbSet DogPortrait::Save() const {
  if (!large) return {};
  return {SerializableSprite(Sprite{.texture = std::make_shared<Texture>(Shrunk(large->Pixels(), smallSize))})};
}

std::shared_ptr<Texture> LoadPortrait(const std::optional<SaveableThumbSet>& record) {
  return record && !record->IsEmpty() ? record->defaultPortrait->Load().texture : nullptr;
}
