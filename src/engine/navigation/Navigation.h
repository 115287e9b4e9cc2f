#pragma once
#include <map>

#include "engine/navigation/GroundMap.h"
#include "engine/scene/Ref.h"
#include "engine/scene/Service.h"

class GroundBuilder;
class NavigationShape;
class World;

/// Knows where bodies can stand and how they get from one point to another. The ground is what NavigationShapes leave
/// free. It stays as it was until a rebuild is asked for; then only the places that changed are built again.
class Navigation : public Service {
 public:
  explicit Navigation(World&) {}

  /// Bodies come in these sizes, small ones first. A body counts as the first that is not smaller, or as the last.
  static constexpr float bodyRadii[] = {0.25f, 0.5f, 0.75f, 1};

  /// The ground follows over the next frames. Any number of requests make one rebuild.
  void RequestRebuild() { isRequested = true; }
  /// The same before the next line, for who cannot wait.
  void RebuildNow();
  bool IsRebuilding() const { return isRequested || planned; }

  /// The nearest ground within reach.
  std::optional<Vector3> NearestPoint(Vector3 point, float reach, float bodyRadius = 0) const;
  /// The nearest point where the ground ends, for a point on it.
  std::optional<Vector3> NearestEdge(Vector3 point, float bodyRadius = 0) const;
  /// Both points should be on the ground for such a body, within 1 m. A path over a link has both its ends as corners.
  NavigationPath FindPath(Vector3 from, Vector3 to, float bodyRadius);
  /// Whether that path would be complete. Where it would not, this is a hundred times quicker than to look for it.
  bool IsPath(Vector3 from, Vector3 to, float bodyRadius);
  /// How many square metres of ground hang together there, links aside.
  float AreaAround(Vector3 point, float bodyRadius) const;

  /// Works at once. The answer is its handle.
  int AddLink(const NavigationLink& link);
  void RemoveLink(int handle);

  /// How often the ground of one place was built since the start.
  int BuildCount() const { return buildCount; }

  void AfterFrame() override;

 private:
  friend class NavigationShape;
  static constexpr size_t sizes = std::size(bodyRadii);

  /// A part of the world whose ground does not depend on any other.
  struct Place {
    uint64_t fingerprint;
    Box bounds;
    Vector3 origin;
    std::shared_ptr<GroundBuilder> builder;                 // until all sizes are built
    std::vector<std::shared_ptr<const GroundMesh>> meshes;  // by size
  };

  const GroundMap& MapFor(float bodyRadius) const;
  void UseNewLinks();
  void PlanPlaces();
  bool BuildNext();
  void UsePlanned();

  std::vector<Ref<NavigationShape>> shapes;
  std::vector<Place> places;
  std::optional<std::vector<Place>> planned;  // while a rebuild is under way
  bool isRequested = false;
  int buildCount = 0;

  std::map<int, NavigationLink> links;
  int lastHandle = 0;

  GroundMap maps[sizes];
  bool hasNewLinks = false;  // since the last path
};
