/*
 * Composes each sign from the shapes of the header and saves it as a small picture in its final
 * colour. Add does this for every sign that is one shape in one colour, and the few basic shapes
 * at the top are turned or mirrored into their counterparts. The disc and its shade are painted
 * directly, since they need other sizes or a soft fall in opacity.
 */
#include "Shapes.h"

// The flat signs of the screens, in their final colours. Everything else that stands for something is a clay icon.

int main(int count, char** arguments) {
  const Album album(count, arguments);
  const auto Add = [&](const std::string& name, const Shape& shape, Color color = {0.36f, 0.22f, 0.3f}) {
    album.Add("Signs/" + name, Paint(128, 128, {-1, -1}, {1, 1}, [&](Brush& brush, Vector2 p) {
                // The sign's own colour at zero opacity lies behind it, so half-covered pixels at
                // the rim take on no foreign tint.
                brush.color = color * Color{1, 1, 1, 0};
                brush.Fill(shape(p), color);
              }));
  };

  const Shape minus = Stroke({{-0.55f, 0}, {0.55f, 0}}), plus = Together({minus, Turned(minus, 90)});
  const Shape right = Stroke({{-0.2f, 0.5f}, {0.3f, 0}, {-0.2f, -0.5f}}, 0.15f);
  const Shape up = Stroke({{-0.5f, -0.2f}, {0, 0.3f}, {0.5f, -0.2f}}, 0.15f);
  const Shape arrowUp =
      Together({Stroke({{0, -0.6f}, {0, 0.6f}}), Stroke({{-0.42f, 0.2f}, {0, 0.62f}, {0.42f, 0.2f}})});
  // Serves three signs, so a change here shows in all of them. Its corners go against the clock,
  // as Solid demands.
  const Shape triangle = Solid({{0, 0.5f}, {-0.52f, -0.42f}, {0.52f, -0.42f}});
  Add("Minus", minus);
  Add("Plus", plus);
  Add("Cross",
      Together({Stroke({{-0.42f, -0.42f}, {0.42f, 0.42f}}, 0.15f), Stroke({{-0.42f, 0.42f}, {0.42f, -0.42f}}, 0.15f)}));
  Add("Tick", Stroke({{-0.55f, 0}, {-0.15f, -0.42f}, {0.58f, 0.45f}}, 0.16f));
  Add("Right", right);
  Add("Left", Mirrored(right));
  Add("Up", up);
  Add("Down", Turned(up, 180));
  Add("Higher", arrowUp);
  Add("Lower", Turned(arrowUp, 180));
  Add("Upright", Together({ArrowUp(), Turned(ArrowUp(), 180)}));
  Add("Move", MoveArrows());
  Add("TurnRight", TurnArrow());
  Add("TurnLeft", Mirrored(TurnArrow()));
  Add("Pause",
      Together({Stroke({{-0.27f, -0.42f}, {-0.27f, 0.42f}}, 0.17f), Stroke({{0.27f, -0.42f}, {0.27f, 0.42f}}, 0.17f)}));
  Add("Play", Solid({{0.52f, 0}, {-0.32f, 0.5f}, {-0.32f, -0.5f}}));
  // The arc ends near (0.08, 0.25) and with its thickness reaches x = 0.18, just short of the
  // ball, which begins at 0.21.
  Add("Toss", Together({Arc({0.15f, -0.55f}, 0.8f, 180, 95, 0.1f), Oval({0.48f, 0.25f}, {0.27f, 0.27f})}));
  // The last point repeats the first to close the outline; a stroke leaves the inside empty.
  Add("Pencil",
      Stroke({{-0.6f, -0.6f}, {-0.52f, -0.16f}, {0.26f, 0.62f}, {0.62f, 0.26f}, {-0.16f, -0.52f}, {-0.6f, -0.6f}},
             0.09f));
  Add("Leave",
      Together({Stroke({{-0.1f, 0.6f}, {-0.58f, 0.6f}, {-0.58f, -0.6f}, {-0.1f, -0.6f}}, 0.1f),
                Stroke({{-0.1f, 0}, {0.65f, 0}}, 0.1f), Stroke({{0.35f, 0.32f}, {0.67f, 0}, {0.35f, -0.32f}}, 0.1f)}));
  // Solid adds 0.13 around its corners, so the body's top is at 0.27, below the lid's lower edge
  // at 0.35.
  Add("Bin", Together({Stroke({{-0.6f, 0.45f}, {0.6f, 0.45f}}, 0.1f), Stroke({{-0.15f, 0.64f}, {0.15f, 0.64f}}, 0.1f),
                       Solid({{0.35f, 0.14f}, {-0.35f, 0.14f}, {-0.27f, -0.58f}, {0.27f, -0.58f}})}));
  Add("Lock", Together({Oval({0, -0.24f}, {0.56f, 0.44f}, 5), Arc({0, 0.3f}, 0.31f, -20, 200, 0.1f)}));

  Add("More", triangle, {0.17f, 0.48f, 0.28f});
  Add("Less", Turned(triangle, 180), {0.75f, 0.22f, 0.18f});
  Add("Stamp",
      Together({Arc({}, 0.9f, 0, 360, 0.055f), Oval({0, -0.16f}, {0.26f, 0.28f}), Oval({0, -0.32f}, {0.38f, 0.2f}),
                Oval({-0.48f, 0.12f}, {0.13f, 0.17f}), Oval({0.48f, 0.12f}, {0.13f, 0.17f}),
                Oval({-0.18f, 0.4f}, {0.14f, 0.19f}), Oval({0.18f, 0.4f}, {0.14f, 0.19f})}),
      {0.72f, 0.31f, 0.25f});
  // The square from -1 to 1 is stretched over a picture four times as wide as high, so the circle
  // comes out as an oval.
  album.Add("Signs/Disc", Paint(512, 128, {-1, -1}, {1, 1}, [](Brush& brush, Vector2 p) {  // for ovals of any colour
              brush.color = {1, 1, 1, 0};
              brush.Fill(Disc(p, 0.98f), {1, 1, 1});
            }));
  album.Add("Signs/Shade",
            Paint(256, 64, {-1, -1}, {1, 1}, [](Brush& brush, Vector2 p) {  // below what stands on a disc
              // Falls from 1 in the middle to 0 at the rim; the corners, up to 1.41 away, are
              // clamped to 0.
              const float share = std::clamp(1 - p.Length(), 0.f, 1.f);
              // Eases in and out: a share of 0.5 stays 0.5, but 0.25 drops to about 0.16, so no
              // edge shows at the rim.
              brush.color = {1, 1, 1, share * share * (3 - 2 * share)};
            }));

  // The player's labels for dogs.
  Add("Star", [](Vector2 p) { return Star(p, 0.78f, 0.4f, 5); }, {0.94f, 0.7f, 0.28f});
  Add("Circle", Oval({}, {0.6f, 0.6f}), {0.89f, 0.39f, 0.36f});
  // The higher power bulges the oval into a square with round corners.
  Add("Square", Oval({}, {0.56f, 0.56f}, 6), {0.4f, 0.64f, 0.84f});
  Add("Oval", Oval({}, {0.72f, 0.42f}), {0.44f, 0.73f, 0.52f});
  Add("Diamond", Solid({{0, 0.6f}, {-0.44f, 0}, {0, -0.6f}, {0.44f, 0}}), {0.65f, 0.51f, 0.82f});
  Add("Triangle", triangle, {0.89f, 0.5f, 0.64f});
}
