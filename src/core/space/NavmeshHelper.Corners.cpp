// Where a path goes round something: so that the dog's legs and heads get by, too.
#include "core/space/NavmeshHelper.h"
#include "engine/navigation/Navigation.h"
#ifdef DEVELOPER
#include "core/developer/DebugUtil.h"
#endif

/// Grazing a corner does not count as going round it.
static bool IsStraightWay(Navigation& ground, Vector3 from, Vector3 to, float bodyRadius) {
  const NavigationPath way = ground.FindPath(from, to, bodyRadius);
  const Vector3 flat{1, 0, 1}, ahead = ((to - from) * flat).Normalized();
  return way.isComplete && std::ranges::all_of(way.corners, [&](Vector3 corner) {
           return Cross((corner - from) * flat, ahead).Length() <= 0.15f;
         });
}

/// Pushes corners outwards, as far as the ground is wide enough, so that dogs take them in a bow. Where it is not, a
/// corner still keeps its `berth` from what it leads round, if it can: the legs of a wide dog would catch there. A
/// corner stays where it is if either of its new stretches would cut another obstacle.
std::vector<PathPosition> NavmeshHelper::SmoothPath(const std::vector<PathPosition>& path, float bodyRadius,
                                                    float berth) const {
  static constexpr float longestPush = 2;
  std::vector<PathPosition> smooth = path;
  for (size_t i = 1; i + 1 < path.size(); ++i) {
    const Vector3 from = path[i - 1].position, corner = path[i].position, to = path[i + 1].position;
    if (IsAtPortal(path, i)) continue;
    const auto MoveTo = [&](Vector3 place) {
      place.y = corner.y;
      if (IsStraightWay(Ground(), smooth[i - 1].position, place, bodyRadius) &&
          IsStraightWay(Ground(), place, to, bodyRadius))
        smooth[i] = {place};
    };
    if (const auto wide = berth > bodyRadius ? Ground().NearestPoint(corner, berth, berth) : std::nullopt)
      MoveTo(*wide);
    const Vector3 outward = ((corner - from).Normalized() + (corner - to).Normalized()).Normalized();
    const float push = std::min(((corner - from).Length() + (to - corner).Length()) * 0.25f, longestPush);
    const Vector3 pushed = corner + outward * push;
    if (!Ground().NearestPoint(pushed, 0.1f, bodyRadius)) continue;
    // Where another edge is the nearest one, the push has led past an obstacle or up to a wall.
    const auto edge = Ground().NearestEdge(corner, bodyRadius), newEdge = Ground().NearestEdge(pushed, bodyRadius);
    if (!edge || !newEdge || (*edge - *newEdge).Length() >= 1e-5f) continue;
    MoveTo(pushed);
#ifdef DEVELOPER
    if (debugVis) DebugUtil::DrawLine(object->world, {corner, pushed}, DebugUtil::red, 10);
#endif
  }
#ifdef DEVELOPER
  if (debugVis) {
    std::vector<Vector3> corners;
    for (const PathPosition& node : path) corners.push_back(node.position);
    DebugUtil::DrawLine(object->world, std::move(corners), DebugUtil::white, 10);
  }
#endif
  return smooth;
}

/// Moves corners away from what is nearest to them, until they have their berth or something else is as near.
void NavmeshHelper::KeepToTheMiddle(std::vector<PathPosition>& path, float bodyRadius, float berth) const {
  static constexpr float step = 0.1f, farthest = 2;
  const auto FromEdge = [&](Vector3 place) {
    return (place - Ground().NearestEdge(place).value_or(place)) * Vector3{1, 0, 1};
  };
  for (size_t i = 1; i + 1 < path.size(); ++i) {
    Vector3 place = path[i].position;
    if (IsAtPortal(path, i)) continue;
    for (float moved = 0; moved < farthest; moved += step) {
      const Vector3 away = FromEdge(place), next = place + away.Normalized() * step;
      // The ground ends where the smallest body would touch.
      const bool isClear = away.Length() + Navigation::bodyRadii[0] >= berth;
      if (isClear || FromEdge(next).Length() <= away.Length()) break;
      place = next;
    }
    if (IsStraightWay(Ground(), path[i - 1].position, place, bodyRadius) &&
        IsStraightWay(Ground(), place, path[i + 1].position, bodyRadius))
      path[i] = {place};
  }
}
