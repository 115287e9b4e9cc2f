#pragma once
#include <memory>
#include <optional>
#include <vector>

#include "engine/base/Geometry.h"

class dtNavMesh;
class dtNavMeshQuery;

/// Where the middle of a body of one size can be on the ground of one place: convex polygons and how they join. All
/// points are as seen from the place's origin.
class GroundMesh {
 public:
  struct Spot {
    Vector3 point;
    uint32_t polygon = -1;  // that holds it, when it is on the ground
  };
  /// A way without corners leads nowhere. One that is not complete ends as near to its goal as it can get.
  struct Way {
    std::vector<Vector3> corners;  // both ends included
    float length = 0;
    bool isComplete = false;
  };

  explicit GroundMesh(dtNavMesh* mesh);  // takes it over; null for a place without ground
  ~GroundMesh();

  std::optional<Spot> Nearest(Vector3 point, float reach) const;
  /// The nearest point where the ground ends; equal for all points that are nearest to the same corner.
  std::optional<Vector3> NearestEdge(Vector3 point) const;
  Way FindWay(const Spot& start, const Spot& goal) const;
  /// Whether there is a complete one. Quick, where a search would look at all polygons before it gives up.
  bool IsWay(const Spot& start, const Spot& goal) const { return islands[start.polygon] == islands[goal.polygon]; }
  /// How much ground there is a way to, in square metres.
  float AreaAround(const Spot& spot) const { return areas[islands[spot.polygon]]; }

 private:
  struct Free {
    void operator()(dtNavMesh* mesh) const;
    void operator()(dtNavMeshQuery* query) const;
  };
  struct Edge {
    Vector3 from, to;
  };
  struct Join {
    uint32_t polygon;
    Edge edge;  // between the two
  };
  /// What a search knows of a polygon.
  struct Visit {
    uint32_t search = 0;  // in which the rest was written
    uint32_t from;
    Vector3 point;  // where it was entered
    float cost;
    bool isDone;
  };
  struct Open {
    float estimate;
    uint32_t polygon;
  };

  static Vector3 Crossing(const Edge& edge, Vector3 point, Vector3 goal);
  void FindIslands();
  Way FindWayOnce(const Spot& start, const Spot& goal) const;
  uint32_t Search(const Spot& start, const Spot& goal) const;

  std::unique_ptr<dtNavMesh, Free> mesh;
  std::unique_ptr<dtNavMeshQuery, Free> query;
  uint32_t firstReference = 0;  // of polygon 0 in `mesh`; the others are counted on

  std::vector<uint32_t> firstJoins{0};  // by polygon, and one past the end
  std::vector<Join> joins;
  std::vector<Edge> edges;        // where the ground ends
  std::vector<uint32_t> islands;  // by polygon: the first of all that hang together
  std::vector<float> areas;       // by polygon; that of an island's first is the whole island's

  // Kept between searches, so that they allocate nothing.
  mutable std::vector<Visit> visits;  // by polygon
  mutable uint32_t searchNumber = 0;
  mutable std::vector<Open> open;
  mutable std::vector<uint32_t> row;
};
