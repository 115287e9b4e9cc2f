#pragma once
#include <span>

#include "core/registry/Global.h"
#include "dog/body/walking/PathPosition.h"
#include "engine/scene/Object.h"
#include "home/construction/CreatedPipe.h"

class Navigation;

/// Answers how a dog walks to a point: over the floors of rooms, through pipes, and into and out of dens.
///
/// Whoever builds, moves or removes something that dogs walk on or around calls Rebuild. Such calls come in bursts, so
/// the ground follows only every few seconds, unless somebody needs a path before.
class NavmeshHelper : public Component {
 public:
  static constexpr GlobalObject slot = GlobalObject::NAVMESH_HELPER;

  bool debugVis = false;  // shows developers each path for a while, and where its corners are pushed to
  FIELDS(debugVis)

  void Rebuild() { rebuildRequested = true; }
  void RebuildImmediate();

  /// The corners to walk by, the first one at the dog; none when it cannot get there. On the way through a pipe stands
  /// the middle of the segment where the dog goes in, and a den's entrance is marked where the dog goes in or out. It
  /// is the widest way that is not much longer than the shortest. A dog that keeps hanging on something there
  /// `needsRoom`: it gets the widest of all. One that is shut in or starves may get a way through furniture, straight
  /// over the floors; one that has starved for long gets no other to food.
  std::vector<PathPosition> GetPath(Ref<Object> dog, Vector3 dest, bool needsRoom = false,
                                    bool mayLeadThroughFurniture = true);
  /// The same to a thing that is used at some point of it. What stands, lies or hangs over something that dogs walk
  /// around has no floor of its own; the path then ends beside it, where nothing stands between the mouth and the
  /// point.
  std::vector<PathPosition> GetPathToThing(Ref<Object> dog, Object& thing, Vector3 point, bool needsRoom = false);

  /// The ground at most half a metre from a point.
  std::optional<Vector3> IsPointOnNavmesh(Vector3 point) const;
  /// The ground below a point or near it. With `raycast` the two must see each other, unless the point is on the ground
  /// already.
  std::optional<Vector3> GetNearestPointOnNavmesh(Vector3 point, bool raycast) const;
  bool CanCastToPoint(Vector3 start, Vector3 end) const;

  // --- Ways that are no ground

  /// A pipe that has an opening above can only be left there; with two of them it is no way for dogs.
  void AddPortalForPipe(const CreatedPipe& createdPipeRef) { AddPortalsForPipes({&createdPipeRef, 1}); }
  /// The ground is built once for all of them.
  void AddPortalsForPipes(std::span<const CreatedPipe> createdPipes);
  void RemovePortalForPipe(Ref<Object> pipeRef);
  /// The den must have its interior.
  void AddPortalForDen(Ref<Object> den);
  void RemovePortalForDenUID(uint64_t denUID);

  void AfterFrame() override;
  void Removed() override;

 private:
  /// An end of a pipe at which dogs go in.
  struct Entrance {
    Vector3 node;      // where they stand before
    Vector3 inside;    // straight ahead, in the pipe's segment there
    Vector3 otherEnd;  // where they come out
  };
  struct PipePortal {
    uint64_t pipeUID;
    CreatedPipe pipe;
    std::optional<int> link = {};
    std::vector<Entrance> entrances = {};
  };
  struct DenPortal {
    uint64_t denUID;
    Ref<Object> den;
    Vector3 interior, exterior = {};
    std::optional<int> link = {};
  };
  Navigation& Ground() const;
  std::optional<Vector3> StartOfPath(Vector3 chest) const;
  std::vector<Vector3> WayOutOfGap(Vector3 start, Vector3 goal, float bodyRadius) const;
  bool IsShutIn(Vector3 start, Vector3 goal, float bodyRadius) const;
  std::vector<PathPosition> PathOverBareFloors(Vector3 chest, Vector3 dest) const;
  Ref<Object> RoomAround(Vector3 point) const;
  std::vector<Vector3> GroundBeside(Object& thing, Vector3 point, Vector3 floor, float bodyRadius,
                                    float mouthHeight) const;
  void LinkPipe(const CreatedPipe& pipe);
  void UpdateLink(PipePortal& portal);
  void UpdateLink(DenPortal& portal);
  Vector3 PlaceBefore(Object& den) const;
  Entrance EntranceAtMouth(Vector3 mouth, Vector3 inside) const;
  static bool IsSame(Vector3 a, Vector3 b);
  const Entrance* EntranceAt(Vector3 point, const PathPosition* next) const;
  bool IsAtPortal(const std::vector<PathPosition>& path, size_t corner) const;
  const DenPortal* DenAt(Vector3 point) const;
  const DenPortal* DenBetween(Vector3 from, Vector3 to) const;
  const DenPortal* DenAround(Vector3 point) const;

  std::vector<PathPosition> SmoothPath(const std::vector<PathPosition>& path, float bodyRadius, float berth) const;
  void KeepToTheMiddle(std::vector<PathPosition>& path, float bodyRadius, float berth) const;
  std::vector<PathPosition> InsertPipeNodes(const std::vector<PathPosition>& path) const;
  std::vector<PathPosition> InsertDenNodes(std::vector<PathPosition> path) const;

  bool rebuildRequested = false;
  float currentTimer = 0;  // seconds until the ground may be built again
  // In the order in which they came. Each has its own portals, so two at one point do not disturb each other.
  std::vector<PipePortal> pipes;
  std::vector<DenPortal> dens;
};
