#include "engine/drawing/CosyRoom.h"

#include "engine/drawing/meshes/Shapes.h"

namespace {

/// Paints a picture from a function that answers the colour at a point, smoothed at the edges.
Picture Painted(int width, int height, const std::function<Color(Vector2)>& color) {
  Picture picture(width, height);
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x) {
      Color sum{0, 0, 0, 0};
      for (const Vector2 part : {Vector2{0.25f, 0.25f}, {0.75f, 0.25f}, {0.25f, 0.75f}, {0.75f, 0.75f}}) {
        const Color one = color({(float(x) + part.x) / float(width), (float(y) + part.y) / float(height)});
        sum = sum + one * Color{one.a, one.a, one.a, 1} * 0.25f;
      }
      const float scale = 255 / std::max(sum.a, 0.001f);
      picture.At(x, y) = {uint8_t(sum.r * scale), uint8_t(sum.g * scale), uint8_t(sum.b * scale), uint8_t(sum.a * 255)};
    }
  return picture;
}

bool IsIn(Vector2 point, Vector2 centre, Vector2 half) {
  const Vector2 away = point - centre;
  return away.x * away.x / (half.x * half.x) + away.y * away.y / (half.y * half.y) < 1;
}

/// Two large eyes. The label reaches 1.05 m to both sides of the nose and from -0.45 to 0.55 m.
Picture Eyes() {
  return Painted(512, 256, [](Vector2 at) -> Color {
    const Vector2 eye{std::abs(at.x * 2.1f - 1.05f) - 0.475f, at.y - 0.5f};
    const float side = at.x < 0.5f ? -1 : 1;
    if (IsIn(eye, {side * 0.05f, 0.07f}, {0.045f, 0.045f}) || IsIn(eye, {side * -0.06f, -0.06f}, {0.02f, 0.02f}))
      return {1, 0.99f, 0.97f, 1};
    if (IsIn(eye, {0, 0}, {0.135f, 0.155f})) {
      return IsIn(eye, {0, 0.035f}, {0.13f, 0.13f}) ? Color{0.2f, 0.13f, 0.19f, 1} : Color{0.48f, 0.32f, 0.38f, 1};
    }
    if (IsIn(eye, {0, 0}, {0.19f, 0.22f})) return {0.99f, 0.97f, 0.94f, 1};
    return {0.25f, 0.16f, 0.2f, IsIn(eye, {0, 0.015f}, {0.205f, 0.235f}) ? 1.f : 0.f};
  });
}

/// A smile. The label reaches 0.78 m to both sides and from -0.42 to -0.03 m.
Picture Mouth() {
  return Painted(512, 128, [](Vector2 at) -> Color {
    const float x = std::abs(at.x * 1.56f - 0.78f), y = at.y * 0.39f - 0.42f, lip = -0.262f + 0.55f * x * x;
    const bool isLine = (std::abs(y - lip) < 0.013f && x < 0.4f) || (x < 0.01f && y > lip && y < -0.14f);
    return {0.25f, 0.16f, 0.2f, isLine ? 1.f : 0.f};
  });
}

/// Stripes or dots for the left half of a coat.
Picture Coat(int kind, Color color) {
  return Painted(256, 128, [=](Vector2 at) -> Color {
    const float wave = std::sin(at.x * 60 + 1.5f * std::sin(at.y * 12.6f));
    const Vector2 cell{std::fmod(at.x * 12, 1.f) - 0.5f, std::fmod(at.y * 6, 1.f) - 0.5f};
    return {color.r, color.g, color.b, (kind % 2 ? wave > 0.3f : cell.Length() < 0.3f) ? 1.f : 0.f};
  });
}

Picture Planks() {
  return Painted(256, 256, [](Vector2 at) -> Color {
    const float row = std::floor(at.y * 4), along = at.x + row * 0.37f;
    const bool isGap = std::fmod(at.y * 4, 1.f) < 0.03f || std::fmod(along, 1.f) < 0.006f;
    const float tone = 0.03f * std::sin(row * 5 + std::floor(along) * 3);
    return isGap ? Color{0.72f, 0.50f, 0.35f, 1} : Color{0.88f + tone, 0.67f + tone, 0.47f + tone, 1};
  });
}

Picture Wallpaper() {
  return Painted(128, 128, [](Vector2 at) -> Color {
    const Vector2 leaf{std::abs(at.x - 0.5f), at.y - 0.5f};
    const bool isSprig =
        IsIn({leaf.x - leaf.y * 0.5f, leaf.y}, {0.06f, 0}, {0.045f, 0.1f}) || IsIn(at, {0.5f, 0.68f}, {0.03f, 0.03f});
    if (isSprig) return {0.99f, 0.97f, 0.86f, 1};
    return at.x < 0.5f ? Color{0.66f, 0.86f, 0.76f, 1} : Color{0.71f, 0.89f, 0.80f, 1};
  });
}

std::shared_ptr<Material> Plain(Color color, float gloss = 0.35f) {
  const auto material = std::make_shared<Material>();
  material->color = color;
  material->gloss = gloss;
  return material;
}

std::shared_ptr<Material> Label(Picture picture, bool repeats) {
  const auto material = Plain({}, 0.55f);
  material->texture = std::make_shared<Texture>(std::move(picture));
  material->repeats = repeats;
  return material;
}

constexpr Color coats[] = {{0.97f, 0.83f, 0.62f}, {0.55f, 0.83f, 0.84f}, {0.93f, 0.66f, 0.66f},
                           {0.75f, 0.66f, 0.90f}, {0.62f, 0.84f, 0.62f}, {0.98f, 0.78f, 0.44f}};
constexpr Color limbs[] = {{0.99f, 0.93f, 0.82f}, {0.52f, 0.70f, 0.90f}, {0.98f, 0.82f, 0.78f},
                           {0.85f, 0.80f, 0.95f}, {0.95f, 0.93f, 0.80f}, {0.90f, 0.62f, 0.45f}};
constexpr Color marks[] = {{0.56f, 0.34f, 0.32f}, {0.76f, 0.33f, 0.38f}, {0.55f, 0.40f, 0.62f},
                           {0.45f, 0.36f, 0.66f}, {0.42f, 0.50f, 0.36f}, {0.48f, 0.30f, 0.30f}};

}  // namespace

CosyRoom::CosyRoom(World& world, int count) : world(world) {
  camera = world.Make("Camera")->Add<Camera>();
  camera->isMain = true;
  camera->fieldOfView = 20;
  const Vector3 place{0, 4.4f, -20};
  camera->object->SetWorldPose({place, Quaternion::Looking(Vector3{0, 2.75f, 0} - place)});
  Furnish();
  static constexpr struct {
    Vector3 place;
    float heading;
  } places[] = {{{-4.4f, 0, -1.2f}, 200}, {{-1.3f, 0, -0.4f}, 215}, {{1.7f, 0, -1.2f}, 325}, {{4.9f, 0, -0.6f}, 340}};
  for (int i = 0; i < count; ++i) {
    const auto& [at, heading] = places[i % 4];
    const int row = i / 4;
    AddCreature(count <= 4 ? at
                           : Vector3{-6.6f + 3.3f * float(i % 5), 0, 1.6f - 1.2f * float(i / 5)} +
                                 Vector3{float(row % 2) * 0.8f, 0, 0},
                heading + float(i * 7 % 30), i);
  }
  Move(0);
}

Ref<MeshRenderer> CosyRoom::Put(const std::string& model, Vector3 place, float heading, float size,
                                Ref<Object> parent) {
  const Ref<Object> object = world.Make(model, parent);
  object->SetLocalPose({place, Quaternion::About({0, 1, 0}, heading), {size, size, size}});
  const Ref<MeshRenderer> renderer = object->Add<MeshRenderer>();
  renderer->mesh = Mesh::Load("Models/" + model);
  return renderer;
}

void CosyRoom::Furnish() {
  const auto Slab = [&](Vector3 place, Vector3 half, Picture picture, float tile) {
    const Ref<MeshRenderer> slab = world.Make("Slab")->Add<MeshRenderer>();
    slab->object->SetPosition(place);
    slab->mesh = std::make_shared<Mesh>(Shapes::RoundBox(half, 0));
    slab->materials = {Label(std::move(picture), true)};
    slab->materials[0]->gloss = 0.3f;
    slab->materials[0]->tile = tile;
    slab->castsShadows = false;
  };
  Slab({0, -0.5f, -4}, {9, 0.5f, 7.5f}, Planks(), 3.2f);
  Slab({0, 7.5f, 3.4f}, {9, 8, 0.4f}, Wallpaper(), 1.5f);
  Put("Room/Skirting", {});
  Put("Room/Rug", {0.6f, 0, -0.9f})->object->SetLocalScale({1.25f, 1, 0.8f});
  Put("Room/Window", {-2.2f, 3.9f, 2.95f});
  Put("Room/Shelf", {2, 3.7f, 2.65f});
  Put("Room/Frame", {2.1f, 5.3f, 2.94f});
  Put("Room/Pipe", {5.6f, 2.2f, 3});
  Put("Room/Armchair", {1.9f, 0, 1.7f}, 9, 1.15f);
  Put("Room/Lamp", {-0.3f, 0, 2.2f}, 0, 1.15f);
  Put("Room/Plant", {-5.9f, 0, 2.1f}, 20, 1.2f);
  Put("Room/Dispenser", {4, 0, 1.9f}, 14);
  Put("Room/Bowl", {6.4f, 0, -0.9f});
  Put("Toys/Ball", {-2.6f, 0, -1.9f});
  Put("Toys/Bone", {3.5f, 0.07f, -2.1f}, -30);
  Put("Toys/Duck", {-6.9f, 0, -0.4f}, 30);
}

void CosyRoom::AddCreature(Vector3 place, float heading, int kind) {
  static const std::shared_ptr<Material> eyes = Label(Eyes(), false), mouth = Label(Mouth(), false);
  const int palette = kind % 6;
  const auto coat = Plain(coats[palette]), limb = Plain(limbs[palette]), mark = Plain(marks[palette], 0.6f);
  Creature creature{.root = world.Make("Creature"), .phase = float(kind) * 1.7f};
  creature.root->SetWorldPose({place, Quaternion::About({0, 1, 0}, heading), {0.72f, 0.72f, 0.72f}});

  const Ref<Object> trunk = world.Make("Trunk", creature.root);
  trunk->SetLocalPosition({0, 1, 0});
  Put("Dog/Body", {}, 0, 1, trunk)->materials = {coat, Label(Coat(kind, coats[(palette + 2) % 6]), true)};
  Put("Dog/Neck", {-0.66f, 0.16f, 0}, 0, 1, trunk)->materials = {limb};
  const Ref<MeshRenderer> head = Put("Dog/Head", {-1.15f, 0.88f, 0}, 0, 1.34f, trunk);
  head->materials = {limb, eyes, mouth};
  creature.head = head->object;
  Put("Dog/Noses/TypeA", {-0.68f, -0.075f, 0}, 0, 1.12f, head->object)->materials = {mark};
  for (const float side : {-1.f, 1.f}) {
    const Ref<MeshRenderer> ear = Put("Dog/Ears/TypeA", {0.08f, 0.40f, 0.30f * side}, 0, 1, head->object);
    ear->materials = {mark};
    ear->object->SetLocalRotation(Quaternion::FromAngles({22 * side, 0, -6}));
    ear->object->SetLocalScale({1.12f, 1.12f, 1.12f * side});
  }
  const Ref<MeshRenderer> tail = Put("Dog/Tails/Stiff", {0.9f, 0.2f, 0}, 0, 1, trunk);
  tail->materials = {coat};
  creature.tail = tail->object;

  for (int i = 0; i < 4; ++i) {
    Limb& leg = creature.limbs[i];
    leg = {.phase = float(i == 1 || i == 2) * pi, .girth = 1.3f, .isFront = i < 2};
    const Ref<MeshRenderer> skin =
        Put("Dog/Leg", {leg.isFront ? -0.6f : 0.6f, 0.96f, i % 2 ? 0.28f : -0.28f}, 0, 1, creature.root);
    skin->materials = {limb};
    for (size_t bone = 0; bone < 4; ++bone)
      leg.bones[bone] = world.Make(skin->mesh->Data().bones[bone].name, skin->object);
  }
  moving.push_back(creature);
  creatures.push_back(creature.root);
}

/// Sets the bones end to end, as jointed bodies would hang.
void CosyRoom::Bend(Limb& limb, float swing) {
  const float knee = limb.isFront ? -6 : 9, lift = 0.8f * std::min(swing, 0.f);
  const float turns[] = {swing, knee, lift - 2 * knee, knee - swing - lift};  // paws stay level
  const std::vector<MeshData::Bone>& rest = Mesh::Load("Models/Dog/Leg")->Data().bones;
  Quaternion facing;
  Vector3 tip = rest[0].from;
  for (size_t i = 0; i < 4; ++i) {
    facing = facing * Quaternion::About({0, 0, 1}, turns[i]);
    const Vector3 size = i < 3 ? Vector3{limb.girth, 1, limb.girth} : Vector3{1.2f, 1.2f, 1.2f};
    limb.bones[i]->SetLocalPose({tip, facing, size});
    tip += facing * (size * (rest[i].to - rest[i].from));
  }
}

void CosyRoom::Move(float time) {
  for (Creature& creature : moving) {
    const float now = time * 5 + creature.phase;
    for (Limb& limb : creature.limbs) Bend(limb, 18 * std::sin(now + limb.phase));
    creature.head->SetLocalRotation(Quaternion::FromAngles({3 * std::sin(now), 25 * std::sin(now * 0.3f), 0}));
    creature.tail->SetLocalRotation(Quaternion::FromAngles({25 * std::sin(now * 2), 0, 0}));
  }
}
