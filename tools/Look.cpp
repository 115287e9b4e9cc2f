// Draws the test room without a display and saves it: tool_Look FILE.png [1280x720 [creatures [Low|Medium|High [all]]]]
// "all" adds what the game shows around things: particles, lines, outlines, a portrait, a blurred background.
#include "engine/drawing/CosyRoom.cpp"
#include "engine/drawing/Drawing.h"
#include "engine/drawing/effects/Outline.h"
#include "engine/drawing/effects/Particles.h"
#include "engine/drawing/flat/Line.h"
#include "engine/drawing/flat/Sprite.h"
#include "engine/input/Window.h"

// Makes an emitter that throws its particles from a place in a direction. It loops, so that it is
// still at work when the picture is taken.
static Ref<Particles> Throw(World& world, Vector3 place, Vector3 way) {
  const Ref<Particles> particles = world.Make("Particles")->Add<Particles>();
  particles->object->SetPosition(place);
  particles->object->SetRotation(Quaternion::Looking(way));
  particles->loops = true;
  return particles;
}

static void Decorate(World& world, CosyRoom& room) {
  const Ref<Particles> steam = Throw(world, {4, 2.9f, 1.7f}, {0, 1, 0});
  steam->rate = 14;
  steam->lifetime = {1.5f, 2.5f};
  steam->speed = {0.4f, 0.8f};
  steam->size = {0.4f, 0.7f};
  steam->core = 0;
  steam->colors = {{1, 0.98f, 0.95f, 0.5f}};
  // Opacity begins and ends at 0, so that no puff pops up or vanishes suddenly.
  steam->fade.keys = {{0, {1, 1, 1, 0}}, {0.3f, {1, 1, 1, 1}}, {1, {1, 1, 1, 0}}};
  steam->growth.keys = {{0, 0.4f}, {1, 1.6f}};

  const Ref<Particles> confetti = Throw(world, {-1, 2, -2}, {0, 1, -0.1f});
  confetti->rate = 60;
  confetti->speed = {4, 7};
  confetti->lifetime = {1.5f, 1.5f};
  confetti->gravity = 0.25f;
  confetti->drag = 1;
  confetti->tumbles = true;
  confetti->size = {0.1f, 0.17f};
  confetti->spin = {-400, 400};
  confetti->colors = {
      {0.98f, 0.62f, 0.55f, 1}, {0.99f, 0.84f, 0.45f, 1}, {0.55f, 0.80f, 0.86f, 1}, {0.72f, 0.65f, 0.9f, 1}};

  const Ref<Line> beam = world.Make("Beam")->Add<Line>();
  // Half a sine wave over 31 points: the beam starts at height 1.6, reaches 3.2 at the middle
  // point, where share is 0.5, and comes down to 1.6 again.
  for (int i = 0; i <= 30; ++i) {
    const float share = float(i) / 30;
    beam->points.push_back({-4.4f + 6.1f * share, 1.6f + 1.6f * std::sin(share * pi), -2.2f});
  }
  beam->startWidth = 0.22f;
  beam->endWidth = 0.06f;
  beam->startColor = {1, 0.85f, 0.5f, 0.9f};
  beam->endColor = {1, 0.6f, 0.6f, 0.4f};

  room.creatures[1]->Add<Outline>()->Show({1, 0.97f, 0.75f, 1});

  Drawing& drawing = world.Get<Drawing>();
  const Ref<SpriteRenderer> portrait = world.Make("Portrait")->Add<SpriteRenderer>();
  portrait->sprite.texture = std::make_shared<Texture>(drawing.Portray(*room.creatures[2], 256, 256, {0.3f, -0.2f, 1}));
  // 256 pixels at 200 per metre make a portrait 1.28 metres wide.
  portrait->sprite.pixelsPerMetre = 200;
  portrait->object->SetPosition({2.1f, 5.3f, 2.7f});
}

int main(int count, char** words) {
  int width = 1280, height = 720;
  // What can't be read keeps its default: "800" alone gives 800x720.
  if (count > 2) std::sscanf(words[2], "%dx%d", &width, &height);
  const Window window({.width = width, .height = height, .isInMemory = true});
  World world;
  CosyRoom room(world, count > 3 ? std::atoi(words[3]) : 4);
  // Tall pictures get a wider view, so that the sides of the room are not cut off. 1280x720 stays
  // at 20 degrees, while 720x1280 gets 0.9 * 1.78 = 1.6 times as much, 32.
  room.camera->fieldOfView = 20 * std::max(1.f, 0.9f * float(height) / float(width));
  Drawing& drawing = world.Get<Drawing>();
  drawing.quality = count > 4 ? ValueOf<Quality>(words[4]).value_or(Quality::High) : Quality::High;
  if (count > 5) {
    Decorate(world, room);
    // Any fifth argument brings the decoration; the word itself only sets the camera. "all" closes
    // the aperture, and "near" leaves it at 1 and sets the focus to 19.
    room.camera->aperture = std::string_view(words[5]) == "all" ? 0 : 1;
    room.camera->focus = std::string_view(words[5]) == "near" ? 19 : 0;
    // Two seconds pass undrawn, in 100 steps of 0.02, so that the particles have spread before the
    // picture. Drawing has to be on again for the tick that follows, whose picture is saved.
    drawing.isOn = false;
    for (int i = 0; i < 100; ++i) world.Tick(0.02f);
    drawing.isOn = true;
  }
  world.Tick(0.02f);
  return drawing.ScreenPicture().WritePng(count > 1 ? words[1] : "look.png") ? 0 : 1;
}
