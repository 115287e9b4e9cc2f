#include "engine/navigation/GroundMesh.h"

#include <recastnavigation/DetourNavMesh.h>
#include <recastnavigation/DetourNavMeshQuery.h>

#include <algorithm>

void GroundMesh::Free::operator()(dtNavMesh* mesh) const {
  dtFreeNavMesh(mesh);
}
void GroundMesh::Free::operator()(dtNavMeshQuery* query) const {
  dtFreeNavMeshQuery(query);
}

GroundMesh::GroundMesh(dtNavMesh* ready) : mesh(ready) {
  if (!mesh) return;
  query.reset(dtAllocNavMeshQuery());
  query->init(mesh.get(), 16);  // the search is ours and needs none of its nodes

  const dtMeshTile& tile = *const_cast<const dtNavMesh&>(*mesh).getTile(0);
  firstReference = mesh->getPolyRefBase(&tile);
  const auto CornerAt = [&](const dtPoly& polygon, int edge) {
    const float* corner = &tile.verts[3 * polygon.verts[edge % polygon.vertCount]];
    return Vector3{corner[0], corner[1], corner[2]};
  };
  for (int i = 0; i < tile.header->polyCount; ++i) {
    const dtPoly& polygon = tile.polys[i];
    bool isJoined[DT_VERTS_PER_POLYGON] = {};
    for (unsigned link = polygon.firstLink; link != DT_NULL_LINK; link = tile.links[link].next) {
      const int edge = tile.links[link].edge;
      isJoined[edge] = true;
      joins.push_back(
          {uint32_t(tile.links[link].ref - firstReference), {CornerAt(polygon, edge), CornerAt(polygon, edge + 1)}});
    }
    areas.push_back(0);
    for (int edge = 0; edge < polygon.vertCount; ++edge) {
      const Vector3 from = CornerAt(polygon, edge), to = CornerAt(polygon, edge + 1);
      if (!isJoined[edge]) edges.push_back({from, to});
      areas.back() += Cross(from, to).y / 2;
    }
    firstJoins.push_back(joins.size());
  }
  visits.resize(tile.header->polyCount);
  FindIslands();
}

void GroundMesh::FindIslands() {
  islands.assign(visits.size(), -1);
  for (uint32_t first = 0; first < islands.size(); ++first) {
    if (islands[first] != uint32_t(-1)) continue;
    islands[first] = first;
    row.assign({first});
    while (!row.empty()) {
      const uint32_t polygon = row.back();
      row.pop_back();
      for (uint32_t i = firstJoins[polygon]; i < firstJoins[polygon + 1]; ++i)
        if (std::exchange(islands[joins[i].polygon], first) != first) {
          row.push_back(joins[i].polygon);
          areas[first] += areas[joins[i].polygon];
        }
    }
  }
}

GroundMesh::~GroundMesh() = default;

std::optional<GroundMesh::Spot> GroundMesh::Nearest(Vector3 point, float reach) const {
  if (!query) return std::nullopt;
  static const dtQueryFilter everything;
  const Vector3 half{reach, reach, reach};
  dtPolyRef polygon = 0;
  Vector3 found;
  query->findNearestPoly(&point.x, &half.x, &everything, &polygon, &found.x);
  if (!polygon || (found - point).Length() > reach) return std::nullopt;
  return Spot{found, uint32_t(polygon - firstReference)};
}

std::optional<Vector3> GroundMesh::NearestEdge(Vector3 point) const {
  std::optional<Vector3> nearest;
  float distance = INFINITY;
  for (const Edge& edge : edges) {
    const Vector3 way = edge.to - edge.from;
    const float share = Dot(point - edge.from, way) / Dot(way, way);
    const Vector3 at = share <= 0 ? edge.from : share >= 1 ? edge.to : edge.from + way * share;
    const float far = (at - point).Length();
    if (far < distance) {
      nearest = at;
      distance = far;
    }
  }
  return nearest;
}

/// A search measures ways by where they cross edges, so it may take the longer one round a table. From the other end it
/// hardly errs as well.
GroundMesh::Way GroundMesh::FindWay(const Spot& start, const Spot& goal) const {
  Way way = FindWayOnce(start, goal);
  if (!way.isComplete) return way;
  Way back = FindWayOnce(goal, start);
  if (back.length >= way.length) return way;
  std::ranges::reverse(back.corners);
  return back;
}

GroundMesh::Way GroundMesh::FindWayOnce(const Spot& start, const Spot& goal) const {
  const uint32_t last = Search(start, goal);
  Way way{.isComplete = last == goal.polygon};
  row.clear();
  for (uint32_t polygon = last;; polygon = visits[polygon].from) {
    row.push_back(firstReference + polygon);
    if (polygon == start.polygon) break;
  }
  std::ranges::reverse(row);

  Vector3 end = goal.point;
  if (!way.isComplete) query->closestPointOnPoly(row.back(), &goal.point.x, &end.x, nullptr);
  static constexpr int most = 128;
  Vector3 corners[most];
  int count = 0;
  query->findStraightPath(&start.point.x, &end.x, row.data(), int(row.size()), &corners->x, nullptr, nullptr, &count,
                          most);
  way.corners.assign(corners, corners + count);
  if (count == 1) way.corners.push_back(end);
  for (int i = 1; i < count; ++i) way.length += (corners[i] - corners[i - 1]).Length();
  return way;
}

/// Where the straight way from a point to a goal passes the line of an edge, or the end of the edge nearest to that.
Vector3 GroundMesh::Crossing(const Edge& edge, Vector3 point, Vector3 goal) {
  const Vector3 along = edge.to - edge.from, way = goal - point, away = edge.from - point;
  const float turn = along.x * way.z - along.z * way.x;
  const float share = std::abs(turn) > 1e-6f ? (away.z * way.x - away.x * way.z) / turn : 0.5f;
  return edge.from + along * std::clamp(share, 0.f, 1.f);
}

/// A* over the polygons. Answers that of the goal, or the one nearest to it that can be reached.
uint32_t GroundMesh::Search(const Spot& start, const Spot& goal) const {
  ++searchNumber;
  open.clear();
  uint32_t best = start.polygon;
  float bestDistance = INFINITY;
  const auto IsLater = [](const Open& a, const Open& b) { return a.estimate > b.estimate; };
  const auto Reach = [&](uint32_t polygon, uint32_t from, Vector3 point, float cost) {
    Visit& visit = visits[polygon];
    if (visit.search == searchNumber && (visit.isDone || visit.cost <= cost)) return;
    visit = {searchNumber, from, point, cost, false};
    const float distance = (goal.point - point).Length();
    if (distance < bestDistance) {
      best = polygon;
      bestDistance = distance;
    }
    open.push_back({cost + distance, polygon});
    std::ranges::push_heap(open, IsLater);
  };

  Reach(start.polygon, start.polygon, start.point, 0);
  while (!open.empty()) {
    std::ranges::pop_heap(open, IsLater);
    const uint32_t polygon = open.back().polygon;
    open.pop_back();
    if (polygon == goal.polygon) return polygon;
    const Visit visit = visits[polygon];
    if (std::exchange(visits[polygon].isDone, true)) continue;
    for (uint32_t i = firstJoins[polygon]; i < firstJoins[polygon + 1]; ++i) {
      const Vector3 door = Crossing(joins[i].edge, visit.point, goal.point);
      Reach(joins[i].polygon, polygon, door, visit.cost + (door - visit.point).Length());
    }
  }
  return best;
}
