#pragma once
#include "engine/scene/Object.h"

class BoundingBoxComponent;

/// Lines in the world that show developers what the game works with. They vanish by themselves: after some game
/// seconds, or with 0 when they have been in one picture.
struct DebugUtil {
  static constexpr Color red{1, 0, 0}, white{1, 1, 1}, blue{0, 0, 1};

  /// The points of one line that runs along all edges of a box and never turns straight back.
  static std::vector<Vector3> StrokeAlongEdges(const Box& box);
  /// The same for three rings round a capsule, or round a ball, which has no spine.
  static std::vector<Vector3> StrokeAround(Vector3 centre, float radius, Vector3 halfSpine = {});

  static void DrawLine(World& world, std::vector<Vector3> points, Color color, float duration);
  static void DrawBox(World& world, const Box& box, Color color = red, float duration = 0);
  /// Measures the box anew and shows it for a while.
  static void DrawBox(BoundingBoxComponent& box);
};
