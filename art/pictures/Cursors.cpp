/*
 * Builds each pointer as a distance function from strokes, arcs and ovals, then paints it twice:
 * grown, as a dark rim, and at its true size in its colour. The hands come from one recipe that
 * differs only in how far the fingers and thumb reach.
 */
#include <array>

#include "Shapes.h"

// The looks of the mouse pointer, which points with the picture's middle. A rim of ink sets them off from anything.

static Shape Hand(std::array<float, 4> fingerTips, float thumbTip) {
  std::vector<Shape> parts{Oval({0.05f, -0.33f}, {0.5f, 0.45f}, 3), Stroke({{-0.3f, -0.5f}, {thumbTip, -0.12f}})};
  for (size_t i = 0; i < fingerTips.size(); ++i) {
    // The fingers stand at -0.36, -0.09, 0.18 and 0.45; the first is the one next to the thumb.
    const float x = -0.36f + 0.27f * float(i);
    parts.push_back(Stroke({{x, -0.2f}, {x, fingerTips[i]}}, 0.1f));
  }
  return Together(parts);
}

int main(int count, char** arguments) {
  const Album album(count, arguments);
  const auto Add = [&](const std::string& name, const Shape& shape, Vector2 tip = {}, Color color = {1, 0.99f, 0.97f}) {
    album.Add("Cursors/" + name, Paint(64, 64, {-1.8f, -1.8f}, {1.8f, 1.8f}, [&](Brush& brush, Vector2 p) {
                const Color ink{0.36f, 0.22f, 0.3f};
                // Places that no shape touches stay transparent but hold the rim's colour, so no
                // other tint shows at the edges.
                brush.color = ink * Color{1, 1, 1, 0};
                // Adding tip moves that point of the shape to the picture's middle. The rim of 0.1
                // is about 1.8 pixels, as 64 pixels span 3.6 units.
                brush.Fill(shape(p + tip) - 0.1f, ink);
                brush.Fill(shape(p + tip), color);
              }));
  };
  const Shape hand = Hand({0.56f, 0.68f, 0.6f, 0.42f}, -0.74f);
  Add("Hand", hand);
  Add("Pet", Turned(hand, 25), {}, {0.96f, 0.69f, 0.64f});
  Add("Fist", Hand({0.2f, 0.24f, 0.22f, 0.14f}, -0.54f));
  // The tip has the x of the first finger and lies just beyond its end at 0.7, so that the
  // fingertip does the pointing.
  Add("Finger", Hand({0.7f, 0.22f, 0.18f, 0.12f}, -0.68f), {-0.36f, 0.76f});
  Add("Locked", Together({Arc({}, 0.5f, 0, 360, 0.09f), Stroke({{-0.33f, 0.33f}, {0.33f, -0.33f}}, 0.09f)}));
  Add("Move", MoveArrows());
  Add("Turn", TurnArrow());
  Add("Text", Together({Stroke({{0, -0.55f}, {0, 0.55f}}, 0.05f), Stroke({{-0.2f, 0.55f}, {0.2f, 0.55f}}, 0.05f),
                        Stroke({{-0.2f, -0.55f}, {0.2f, -0.55f}}, 0.05f)}));
  Add("Wind",
      Together({Stroke({{-0.7f, 0.15f}, {0.3f, 0.15f}}, 0.07f), Arc({0.3f, 0.42f}, 0.27f, -90, 160, 0.07f),
                Stroke({{-0.5f, -0.2f}, {0.5f, -0.2f}}, 0.07f), Arc({0.5f, -0.44f}, 0.24f, 90, -160, 0.07f)}),
      {}, {0.64f, 0.8f, 0.89f});
}
