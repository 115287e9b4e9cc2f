#include "engine/navigation/GroundMap.h"

#include <algorithm>
#include <cmath>

// How far from the ground a path may start and end, and a link may hang.
static constexpr float reachOfEnds = 1;

void GroundMap::SetLinks(const std::vector<NavigationLink>& links, float bodyRadius) {
  exits.clear();
  exitsOf.assign(places.size(), {});
  leastCost = 1;
  for (const NavigationLink& link : links) {
    AddExit(link.start, link.end, link.cost, bodyRadius + reachOfEnds);
    if (link.isTwoWay) AddExit(link.end, link.start, link.cost, bodyRadius + reachOfEnds);
  }
  for (Exit& exit : exits) exit.onward.resize(exitsOf[exit.end.place].size());
}

void GroundMap::AddExit(Vector3 from, Vector3 to, float cost, float reach) {
  const std::optional<Spot> start = FindSpot(from, reach), end = FindSpot(to, reach);
  if (!start || !end) return;  // such a body does not get there
  leastCost = std::min(leastCost, cost);
  exitsOf[start->place].push_back(int(exits.size()));
  exits.push_back({from, to, *start, *end, cost * (to - from).Length()});
}

std::optional<GroundMap::Spot> GroundMap::FindSpot(Vector3 point, float reach) const {
  std::optional<Spot> nearest;
  for (size_t i = 0; i < places.size(); ++i) {
    const auto& [origin, bounds, mesh] = places[i];
    if (!bounds.Meets({point, {reach, reach, reach}})) continue;
    const std::optional<GroundMesh::Spot> spot = mesh->Nearest(point - origin, reach);
    if (!spot) continue;
    nearest = {i, *spot};
    reach = (PointOf(*nearest) - point).Length();
  }
  return nearest;
}

std::optional<Vector3> GroundMap::NearestPoint(Vector3 point, float reach) const {
  const std::optional<Spot> spot = FindSpot(point, reach);
  return spot ? std::optional(PointOf(*spot)) : std::nullopt;
}

std::optional<Vector3> GroundMap::NearestEdge(Vector3 point) const {
  const std::optional<Spot> spot = FindSpot(point, reachOfEnds);
  const std::optional<Vector3> edge = spot ? places[spot->place].mesh->NearestEdge(spot->on.point) : std::nullopt;
  return edge ? std::optional(places[spot->place].origin + *edge) : std::nullopt;
}

const GroundMesh::Way& GroundMap::Onward(Exit& exit, size_t way) const {
  std::optional<GroundMesh::Way>& known = exit.onward[way];
  const size_t place = exit.end.place;
  if (!known) known = places[place].mesh->FindWay(exit.end.on, exits[exitsOf[place][way]].start.on);
  return *known;
}

/// Looks for the cheapest row of links. The ways between them are found once and kept.
NavigationPath GroundMap::FindPath(Vector3 from, Vector3 to) const {
  const std::optional<Spot> start = FindSpot(from, reachOfEnds), goal = FindSpot(to, reachOfEnds);
  if (!start || !to.IsFinite()) return {};

  // To be at the start is like having come through one more link.
  const int first = int(exits.size());
  exits.push_back({from, PointOf(*start), *start, *start, 0});
  exits.back().onward.resize(exitsOf[start->place].size());
  for (Exit& exit : exits) exit.reachedAt = INFINITY;
  exits[first].reachedAt = 0;

  struct Open {
    float cost;
    int exit;
    bool operator<(const Open& other) const { return cost > other.cost; }  // the cheapest is the heap's first
  };
  static std::vector<Open> open;
  open.assign({{0, first}});

  const Vector3 target = goal ? PointOf(*goal) : to;
  GroundMesh::Way lastWay;
  int lastExit = -1;
  float leastTotal = INFINITY, nearest = INFINITY;
  const auto TryGoal = [&](int index) {
    const Exit& here = exits[index];
    const Place& place = places[here.end.place];
    const bool isThere = goal && here.end.place == goal->place;
    if (!isThere && index != first) return;
    GroundMesh::Way way = place.mesh->FindWay(here.end.on, isThere ? goal->on : GroundMesh::Spot{to - place.origin});
    const float total = way.isComplete ? here.reachedAt + way.length : INFINITY;
    const float distance = (place.origin + way.corners.back() - target).Length();
    if (total > leastTotal || (total == INFINITY && distance >= nearest)) return;
    leastTotal = total;
    nearest = distance;
    lastExit = index;
    lastWay = std::move(way);
  };
  const auto TryNextLinks = [&](int index) {
    Exit& here = exits[index];
    const std::vector<int>& near = exitsOf[here.end.place];
    for (size_t i = 0; i < near.size(); ++i) {
      Exit& next = exits[near[i]];
      const float least = here.reachedAt + (next.start.on.point - here.end.on.point).Length() + next.cost;
      if (least >= next.reachedAt || least + (target - next.to).Length() * leastCost >= leastTotal) continue;
      const GroundMesh::Way& way = Onward(here, i);
      const float total = here.reachedAt + way.length + next.cost;
      if (!way.isComplete || total >= next.reachedAt) continue;
      next.reachedAt = total;
      next.before = index;
      next.way = int(i);
      open.push_back({total, near[i]});
      std::ranges::push_heap(open, std::less());
    }
  };
  while (!open.empty() && open.front().cost < leastTotal) {
    std::ranges::pop_heap(open, std::less());
    const auto [cost, index] = open.back();
    open.pop_back();
    if (cost > exits[index].reachedAt) continue;  // a cheaper way there was found since
    TryGoal(index);
    TryNextLinks(index);
  }

  NavigationPath path{CornersTo(lastExit), leastTotal < INFINITY};
  AddCorners(exits[lastExit].end.place, lastWay, path.corners);
  exits.pop_back();
  return path;
}

bool GroundMap::IsPath(Vector3 from, Vector3 to) const {
  const std::optional<Spot> start = FindSpot(from, reachOfEnds), goal = FindSpot(to, reachOfEnds);
  if (!start || !goal) return false;
  const auto IsWay = [&](const Spot& a, const Spot& b) {
    return a.place == b.place && places[a.place].mesh->IsWay(a.on, b.on);
  };
  std::vector<const Spot*> reached{&*start};
  std::vector<bool> isUsed(exits.size());
  for (size_t i = 0; i < reached.size(); ++i) {
    const Spot& here = *reached[i];
    if (IsWay(here, *goal)) return true;
    for (const int exit : exitsOf[here.place]) {
      if (isUsed[exit] || !IsWay(here, exits[exit].start)) continue;
      isUsed[exit] = true;
      reached.push_back(&exits[exit].end);
    }
  }
  return false;
}

float GroundMap::AreaAround(Vector3 point) const {
  const std::optional<Spot> spot = FindSpot(point, reachOfEnds);
  return spot ? places[spot->place].mesh->AreaAround(spot->on) : 0;
}

/// Adds a way to a path that has already come to its first corner, or that begins with it.
void GroundMap::AddCorners(size_t place, const GroundMesh::Way& way, std::vector<Vector3>& corners) const {
  for (size_t i = corners.empty() ? 0 : 1; i < way.corners.size(); ++i)
    corners.push_back(places[place].origin + way.corners[i]);
}

/// All corners up to the far end of an exit.
std::vector<Vector3> GroundMap::CornersTo(int exit) const {
  const Exit& last = exits[exit];
  if (last.before < 0) return {};
  std::vector<Vector3> corners = CornersTo(last.before);
  const Exit& before = exits[last.before];
  AddCorners(before.end.place, *before.onward[last.way], corners);
  // The link's own ends: the ground for large bodies may not reach them.
  corners.back() = last.from;
  corners.push_back(last.to);
  return corners;
}
