#include <array>

#include "Brush.h"

// The flat signs of the screens, in their final colours. Everything else that stands for something is a clay icon.

using Shape = std::function<float(Vector2)>;  // the distance to it, in a square from -1 to 1

static constexpr float pen = 0.13f;

static Shape Stroke(std::vector<Vector2> points, float radius = pen) {
  return [=](Vector2 p) {
    float nearest = 9;
    for (size_t i = 1; i < points.size(); ++i) nearest = std::min(nearest, Line(p, points[i - 1], points[i], radius));
    return nearest;
  };
}

static Shape Together(std::vector<Shape> shapes) {
  return [=](Vector2 p) {
    float nearest = 9;
    for (const Shape& shape : shapes) nearest = std::min(nearest, shape(p));
    return nearest;
  };
}

static Shape Turned(Shape shape, float degrees) {
  return [=](Vector2 p) { return shape(Turn(p, degrees)); };
}

static Shape Mirrored(Shape shape) {
  return [=](Vector2 p) { return shape({-p.x, p.y}); };
}

/// Filled, with round corners; the points go against the clock and bulge nowhere inwards.
static Shape Solid(std::vector<Vector2> points) {
  points.push_back(points.front());
  return [=, edge = Stroke(points)](Vector2 p) {
    for (size_t i = 1; i < points.size(); ++i) {
      const Vector2 side = points[i] - points[i - 1], to = p - points[i - 1];
      if (side.x * to.y < side.y * to.x) return edge(p);
    }
    return -1.f;
  };
}

static Shape Arc(Vector2 centre, float radius, float fromDegrees, float toDegrees, float thickness = pen) {
  std::vector<Vector2> points;
  for (int i = 0; i <= 24; ++i) {
    const float angle = Mix(fromDegrees, toDegrees, float(i) / 24) * pi / 180;
    points.push_back(centre + Vector2{std::cos(angle), std::sin(angle)} * radius);
  }
  return Stroke(points, thickness);
}

static Shape Oval(Vector2 centre, Vector2 radius, float power = 2) {
  return [=](Vector2 p) { return Disc(p - centre, radius, power); };
}

int main(int count, char** arguments) {
  const Album album(count, arguments);
  const auto Add = [&](const std::string& name, const Shape& shape, Color color = {0.36f, 0.22f, 0.3f}) {
    album.Add("Signs/" + name, Paint(128, 128, {-1, -1}, {1, 1}, [&](Brush& brush, Vector2 p) {
                brush.color = color * Color{1, 1, 1, 0};
                brush.Fill(shape(p), color);
              }));
  };

  const Shape minus = Stroke({{-0.55f, 0}, {0.55f, 0}}), plus = Together({minus, Turned(minus, 90)});
  const Shape right = Stroke({{-0.2f, 0.5f}, {0.3f, 0}, {-0.2f, -0.5f}}, 0.15f);
  const Shape up = Stroke({{-0.5f, -0.2f}, {0, 0.3f}, {0.5f, -0.2f}}, 0.15f);
  const Shape arrowUp =
      Together({Stroke({{0, -0.6f}, {0, 0.6f}}), Stroke({{-0.42f, 0.2f}, {0, 0.62f}, {0.42f, 0.2f}})});
  const Shape spoke =
      Together({Stroke({{0, 0}, {0, 0.75f}}, 0.09f), Stroke({{-0.24f, 0.52f}, {0, 0.78f}, {0.24f, 0.52f}}, 0.09f)});
  const Shape move = Together({spoke, Turned(spoke, 90), Turned(spoke, 180), Turned(spoke, 270)});
  const Shape turn =
      Together({Arc({}, 0.56f, 40, 320, 0.11f), Stroke({{0.12f, 0.3f}, {0.54f, 0.3f}, {0.54f, 0.72f}}, 0.11f)});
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
  Add("Upright", Together({spoke, Turned(spoke, 180)}));
  Add("Move", move);
  Add("TurnRight", turn);
  Add("TurnLeft", Mirrored(turn));
  Add("Pause",
      Together({Stroke({{-0.27f, -0.42f}, {-0.27f, 0.42f}}, 0.17f), Stroke({{0.27f, -0.42f}, {0.27f, 0.42f}}, 0.17f)}));
  Add("Play", Solid({{0.52f, 0}, {-0.32f, 0.5f}, {-0.32f, -0.5f}}));
  Add("Toss", Together({Arc({0.15f, -0.55f}, 0.8f, 180, 95, 0.1f), Oval({0.48f, 0.25f}, {0.27f, 0.27f})}));
  Add("Pencil",
      Stroke({{-0.6f, -0.6f}, {-0.52f, -0.16f}, {0.26f, 0.62f}, {0.62f, 0.26f}, {-0.16f, -0.52f}, {-0.6f, -0.6f}},
             0.09f));
  Add("Leave",
      Together({Stroke({{-0.1f, 0.6f}, {-0.58f, 0.6f}, {-0.58f, -0.6f}, {-0.1f, -0.6f}}, 0.1f),
                Stroke({{-0.1f, 0}, {0.65f, 0}}, 0.1f), Stroke({{0.35f, 0.32f}, {0.67f, 0}, {0.35f, -0.32f}}, 0.1f)}));
  Add("Bin", Together({Stroke({{-0.6f, 0.45f}, {0.6f, 0.45f}}, 0.1f), Stroke({{-0.15f, 0.64f}, {0.15f, 0.64f}}, 0.1f),
                       Solid({{0.35f, 0.14f}, {-0.35f, 0.14f}, {-0.27f, -0.58f}, {0.27f, -0.58f}})}));
  Add("Dots",
      Together({Oval({-0.52f, 0}, {0.17f, 0.17f}), Oval({}, {0.17f, 0.17f}), Oval({0.52f, 0}, {0.17f, 0.17f})}));
  Add("Lock", Together({Oval({0, -0.24f}, {0.56f, 0.44f}, 5), Arc({0, 0.3f}, 0.31f, -20, 200, 0.1f)}));

  Add("More", triangle, {0.17f, 0.48f, 0.28f});
  Add("Less", Turned(triangle, 180), {0.75f, 0.22f, 0.18f});
  Add("Stamp",
      Together({Arc({}, 0.9f, 0, 360, 0.055f), Oval({0, -0.16f}, {0.26f, 0.28f}), Oval({0, -0.32f}, {0.38f, 0.2f}),
                Oval({-0.48f, 0.12f}, {0.13f, 0.17f}), Oval({0.48f, 0.12f}, {0.13f, 0.17f}),
                Oval({-0.18f, 0.4f}, {0.14f, 0.19f}), Oval({0.18f, 0.4f}, {0.14f, 0.19f})}),
      {0.72f, 0.31f, 0.25f});
  album.Add("Signs/Disc", Paint(512, 128, {-1, -1}, {1, 1}, [](Brush& brush, Vector2 p) {  // for ovals of any colour
              brush.color = {1, 1, 1, 0};
              brush.Fill(Disc(p, 0.98f), {1, 1, 1});
            }));

  // The player's labels for dogs.
  Add("Star", [](Vector2 p) { return Star(p, 0.78f, 0.4f, 5); }, {0.94f, 0.7f, 0.28f});
  Add("Circle", Oval({}, {0.6f, 0.6f}), {0.89f, 0.39f, 0.36f});
  Add("Square", Oval({}, {0.56f, 0.56f}, 6), {0.4f, 0.64f, 0.84f});
  Add("Oval", Oval({}, {0.72f, 0.42f}), {0.44f, 0.73f, 0.52f});
  Add("Diamond", Solid({{0, 0.6f}, {-0.44f, 0}, {0, -0.6f}, {0.44f, 0}}), {0.65f, 0.51f, 0.82f});
  Add("Triangle", triangle, {0.89f, 0.5f, 0.64f});

  // The looks of the mouse pointer, which points with the picture's middle. A rim of ink sets them off from anything.
  const auto AddCursor = [&](const std::string& name, const Shape& shape, Vector2 tip = {},
                             Color color = {1, 0.99f, 0.97f}) {
    album.Add("Cursors/" + name, Paint(64, 64, {-1.8f, -1.8f}, {1.8f, 1.8f}, [&](Brush& brush, Vector2 p) {
                const Color ink{0.36f, 0.22f, 0.3f};
                brush.color = ink * Color{1, 1, 1, 0};
                brush.Fill(shape(p + tip) - 0.1f, ink);
                brush.Fill(shape(p + tip), color);
              }));
  };
  const auto Hand = [](std::array<float, 4> fingerTips, float thumbTip) {
    std::vector<Shape> parts{Oval({0.05f, -0.33f}, {0.5f, 0.45f}, 3), Stroke({{-0.3f, -0.5f}, {thumbTip, -0.12f}})};
    for (size_t i = 0; i < fingerTips.size(); ++i) {
      const float x = -0.36f + 0.27f * float(i);
      parts.push_back(Stroke({{x, -0.2f}, {x, fingerTips[i]}}, 0.1f));
    }
    return Together(parts);
  };
  const Shape hand = Hand({0.56f, 0.68f, 0.6f, 0.42f}, -0.74f);
  AddCursor("Hand", hand);
  AddCursor("Pet", Turned(hand, 25), {}, {0.96f, 0.69f, 0.64f});
  AddCursor("Fist", Hand({0.2f, 0.24f, 0.22f, 0.14f}, -0.54f));
  AddCursor("Finger", Hand({0.7f, 0.22f, 0.18f, 0.12f}, -0.68f), {-0.36f, 0.76f});
  AddCursor("Locked", Together({Arc({}, 0.5f, 0, 360, 0.09f), Stroke({{-0.33f, 0.33f}, {0.33f, -0.33f}}, 0.09f)}));
  AddCursor("Move", move);
  AddCursor("Turn", turn);
  AddCursor("Text", Together({Stroke({{0, -0.55f}, {0, 0.55f}}, 0.05f), Stroke({{-0.2f, 0.55f}, {0.2f, 0.55f}}, 0.05f),
                              Stroke({{-0.2f, -0.55f}, {0.2f, -0.55f}}, 0.05f)}));
  AddCursor("Wind",
            Together({Stroke({{-0.7f, 0.15f}, {0.3f, 0.15f}}, 0.07f), Arc({0.3f, 0.42f}, 0.27f, -90, 160, 0.07f),
                      Stroke({{-0.5f, -0.2f}, {0.5f, -0.2f}}, 0.07f), Arc({0.5f, -0.44f}, 0.24f, 90, -160, 0.07f)}),
            {}, {0.64f, 0.8f, 0.89f});
}
