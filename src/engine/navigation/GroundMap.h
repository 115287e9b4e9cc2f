#pragma once
#include "engine/navigation/GroundMesh.h"

/// Corners to walk by, the first one at the start. Empty when the start is not on the ground; when it is not complete,
/// it only comes as near to the goal as it can get.
struct NavigationPath {
  std::vector<Vector3> corners;
  bool isComplete = false;
};

/// A way between two points that the ground itself does not join: a pipe, a stair, a portal.
struct NavigationLink {
  Vector3 start, end;
  bool isTwoWay = true;
  float cost = 1;  // of each metre between the ends, where a metre of ground costs 1
};

/// All ground for bodies of one size: separate places, however far apart, and the links between them.
class GroundMap {
 public:
  struct Place {
    Vector3 origin;
    Box bounds;  // in the world
    std::shared_ptr<const GroundMesh> mesh;
  };

  void SetPlaces(std::vector<Place> newPlaces) { places = std::move(newPlaces); }
  void SetLinks(const std::vector<NavigationLink>& links, float bodyRadius);

  std::optional<Vector3> NearestPoint(Vector3 point, float reach) const;
  std::optional<Vector3> NearestEdge(Vector3 point) const;
  NavigationPath FindPath(Vector3 from, Vector3 to) const;
  bool IsPath(Vector3 from, Vector3 to) const;
  float AreaAround(Vector3 point) const;

 private:
  struct Spot {
    size_t place;
    GroundMesh::Spot on;  // as seen from the place's origin
  };
  /// One direction of a link, and what the last search found out about it.
  struct Exit {
    Vector3 from, to;
    Spot start, end;
    float cost;
    std::vector<std::optional<GroundMesh::Way>> onward;  // to each exit of the place where it ends, once asked for

    float reachedAt = 0;  // the cost of having come through it
    int before = -1;      // the exit before it
    int way = 0;          // and which of its ways onward leads here
  };

  std::optional<Spot> FindSpot(Vector3 point, float reach) const;
  Vector3 PointOf(const Spot& spot) const { return places[spot.place].origin + spot.on.point; }
  void AddExit(Vector3 from, Vector3 to, float cost, float reach);
  const GroundMesh::Way& Onward(Exit& exit, size_t way) const;
  void AddCorners(size_t place, const GroundMesh::Way& way, std::vector<Vector3>& corners) const;
  std::vector<Vector3> CornersTo(int exit) const;

  std::vector<Place> places;
  mutable std::vector<Exit> exits;
  std::vector<std::vector<int>> exitsOf;  // by place
  float leastCost = 1;                    // of a metre, anywhere
};
