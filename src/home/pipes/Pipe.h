#pragma once
#include "engine/scene/Template.h"
#include "engine/sound/PlayingSound.h"
#include "home/construction/GridCell.h"
#include "home/pipes/PipeSegmentType.h"
#include "home/rooms/WallDirection.h"

class Collider;
class PipePiece;

/// A pipe in the world. It stands in its first cell and puts itself together from pieces, one direction after the
/// other. Air flows through it, away from the mouth at which something came in last.
///
/// The home lays out its own. One that belongs to a level has its segments, and perhaps another size, from the data.
class Pipe : public Component {
 public:
  Template basePipe, longPipe, pipeJoint, floorPortal;  // one cell, two cells, an elbow, an entrance
  std::vector<PipeSegmentType> segments;                // the way out of each cell, from the start on
  float scaleFactor = 1;
  std::vector<Ref<PipePiece>> createdSegments;

  /// For a path of cells that leaves a room by that wall.
  static std::vector<PipeSegmentType> SegmentsAlong(const std::vector<GridCell>& path, WallDirection startingWall);
  /// Makes all pieces anew.
  virtual void CreatePipeSystem();
  void AddPipeSegment(PipeSegmentType newSegment);
  void SetScaleFactor(float newScaleFactor);
  bool FirstSegmentedPaidFor() const { return firstSegmentCostCharged; }
  void SetFirstSegmentPaidFor();

  /// Whether it flows from the start to the end.
  bool DefaultDirection() const { return dirRight; }
  void ReverseDirection() { dirRight = !dirRight; }
  // First and last as it flows now.
  Ref<PipePiece> GetFirstSegment() const { return dirRight ? createdSegments.front() : createdSegments.back(); }
  Ref<PipePiece> GetLastSegment() const { return dirRight ? createdSegments.back() : createdSegments.front(); }
  Vector3 GetFirstSegmentCenter() const;
  Vector3 GetLastSegmentCenter() const;
  // Just inside the rooms.
  Vector3 GetFirstSegmentEntranceCenter() const;
  Vector3 GetLastSegmentEntranceCenter() const;

  // --- what travels through it (Pipe.Traffic.cpp)

  /// A part of a dog or a thing has come in through that gate.
  void OnObjectInEntrance(Object& newObjectHit, Ref<Collider> gate);
  /// The stream moves it. Whatever came in by no gate was in here when the game was saved, and travels on.
  void OnObjectInStream(Object& root, bool movesAgainstIt);
  /// It is about to go: all that is in it is put into the nearest room.
  void Evacuate();
  static bool IsObjectBeingGrabbed(const Object& obj);

  void Begin() override;
  void EachFrame() override;

 private:
  struct Traveller {
    Ref<Object> root;
    Ref<Collider> gate;            // by which it came in
    PlayingSound loop, loopLayer;  // while it is in the mouth
    float layerVolume = 0;         // at full speed
    bool isInEntrance = true;
    float timeInOutlet = 0;  // seconds

    void Hush() const;
  };
  const Template& GetPipeObjectForSegment(size_t index) const;
  // As it flows now. A pipe of one piece has both on it.
  Ref<Collider> Inlet() const { return GateAt(dirRight); }
  Ref<Collider> Outlet() const { return GateAt(!dirRight); }
  Ref<Collider> GateAt(bool start) const;
  bool Meets(const Box& box) const;
  void WatchEntrance(Traveller& traveller, const Box& box) const;
  bool WaitsAgainstTheStream(const Traveller& traveller) const;
  bool IsHeldInOutlet(const Traveller& traveller) const;
  void OnObjectRemovedFromPipe(const Traveller& traveller) const;

  bool dirRight = true;
  bool firstSegmentCostCharged = false;
  float pipeExitVelocityMod = 0.4f;
  std::vector<Traveller> objectsInPipe;
  FIELDS(basePipe, longPipe, pipeJoint, floorPortal, segments, scaleFactor, dirRight, pipeExitVelocityMod)
};
