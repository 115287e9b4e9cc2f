/*
 * Redraws a quadratic Bezier curve between two objects after each frame, with a middle control
 * point that swings by a cosine. The points go straight into the Line on the same object, which
 * must be there.
 */
#include "dog/actions/floating/LevitationParabola.h"

#include "engine/drawing/flat/Line.h"
#include "engine/scene/Template.h"

COMPONENT(LevitationParabola)

void LevitationParabola::AfterFrame() {
  std::vector<Vector3>& points = object->Get<Line>()->points;
  // Clearing comes before the check, so the beam vanishes when either end is gone.
  points.clear();
  if (!t1 || !t2) return;
  currentCycleTimer += FrameSeconds() * lineSpeedMultiplier;
  const Vector3 from = t1->Position(), to = t2->Position(), way = to - from;
  const Vector3 aside = Vector3{way.y, -way.x, 0}.Normalized();  // as seen from the front
  // With a length of 10 and a cosine of 1 the control point lies 3.5 aside, and the middle of the
  // curve half as far, 1.75.
  const Vector3 bend = from + way * 0.5f + aside * (way.Length() * std::cos(currentCycleTimer) * maxBezierOffset);
  for (int i = 0; i < linePoints; ++i) {
    const float s = float(i) / float(linePoints);
    points.push_back(from * ((1 - s) * (1 - s)) + bend * (2 * s * (1 - s)) + to * (s * s));
  }
}
