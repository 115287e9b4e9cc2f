#include "player/camera/FocusRange.h"

#include "core/space/BoundingBoxComponent.h"
#include "home/construction/ConstructionManager.h"
#include "home/rooms/RoomBase.h"

/// All rooms and pipes.
static std::vector<Box> PartsOf(const ConstructionManager& home) {
  std::vector<Box> parts;
  for (const Ref<Object>& room : home.GetAllRooms()) parts.push_back(room->Get<RoomBase>()->GetBBC()->CurrentBox());
  for (const CreatedPipe& pipe : home.GetAllPipes()) {
    if (pipe.pipePath.empty()) continue;
    Box way{ConstructionGrid::MiddleOf(pipe.pipePath.front())};
    for (const GridCell& cell : pipe.pipePath) way = way.Around({ConstructionGrid::MiddleOf(cell)});
    parts.push_back(way);
  }
  return parts;
}

Vector3 FocusRange::Nearest(Vector3 point, Vector3 margin, const ConstructionManager& home) {
  std::vector<Box> parts = PartsOf(home);
  for (Box& part : parts) part.half = part.half + margin;

  std::optional<Vector3> best;
  const auto Consider = [&](Vector3 low, Vector3 high) {
    const Vector3 inside = Most(low, Least(high, point));
    if (!best || (inside - point).Length() < (*best - point).Length()) best = inside;
  };
  for (size_t i = 0; i < parts.size(); ++i) {
    Consider(parts[i].Low(), parts[i].High());
    for (size_t other = 0; other < i; ++other) {
      const Box both = parts[i].Around(parts[other]);
      const Vector3 low = Most(parts[i].Low(), parts[other].Low()), high = Least(parts[i].High(), parts[other].High());
      if (low.y < high.y) Consider({both.Low().x, low.y, low.z}, {both.High().x, high.y, high.z});
      if (low.x < high.x) Consider({low.x, both.Low().y, low.z}, {high.x, both.High().y, high.z});
    }
  }
  return best.value_or(point);
}
