/*
 * Turns a list of directions into a chain of pieces and tells where its ends are. SegmentsAlong
 * makes such a list from cells; CreatePipeSystem walks it, picks a template, sets the piece down
 * and tells its fly zone the ways in and out. Questions about the ends read the front and back of
 * createdSegments, so the pieces must have been made before.
 */
#include "home/pipes/Pipe.h"

#include "home/pipes/PipeFlyZone.h"
#include "home/pipes/PipePiece.h"
#include "home/pipes/PipeSizes.h"

COMPONENT(Pipe)

std::vector<PipeSegmentType> Pipe::SegmentsAlong(const std::vector<GridCell>& path, WallDirection startingWall) {
  using enum PipeSegmentType;
  // The cast needs both enums to give a direction the same number. The wall stands for the step
  // from path[0] to path[1], so the loop begins with the next one.
  std::vector<PipeSegmentType> found{PipeSegmentType(startingWall)};
  for (size_t i = 2; i < path.size(); ++i)
    for (const PipeSegmentType type : {Left, Right, Up, Down, Forward, Backward})
      if (DirectionOf(type) == (path[i] - path[i - 1]).ToVector()) found.push_back(type);
  // The last cell repeats the direction before it, so that the pipe ends straight: three cells
  // give the wall, one step and that step again.
  found.push_back(found.back());
  return found;
}

const Template& Pipe::GetPipeObjectForSegment(size_t index) const {
  if (index == 0 || index + 1 == segments.size()) return floorPortal;
  if (segments[index] != segments[index - 1]) return pipeJoint;
  // Left, Left, Left, Up, Up, Up becomes entrance, long pipe over two cells, elbow, base pipe,
  // entrance. The first condition keeps a long pipe from swallowing the last cell.
  return index + 2 < segments.size() && segments[index + 1] == segments[index] ? longPipe : basePipe;
}

/// Turns a piece's own y to `up`, and keeps its sides upright or level.
static Quaternion Upright(Vector3 up) {
  // The look direction must not be parallel to up, hence x for a piece that runs along z.
  return Quaternion::Looking(up.z == 0 ? Vector3{0, 0, 1} : Vector3{1, 0, 0}, up);
}

void Pipe::Begin() {
  if (createdSegments.empty()) CreatePipeSystem();
}

void Pipe::AddPipeSegment(PipeSegmentType newSegment) {
  segments.push_back(newSegment);
  CreatePipeSystem();
}

void Pipe::SetScaleFactor(float newScaleFactor) {
  scaleFactor = newScaleFactor;
  CreatePipeSystem();
}

void Pipe::SetFirstSegmentPaidFor() {
  if (std::exchange(firstSegmentCostCharged, true)) Log::Error("Already paid for the first segment.");
}

void Pipe::CreatePipeSystem() {
  if (segments.empty()) return Log::Error("Attempting to create a pipe system with zero segments.");
  object->SetLocalScale(Vector3{1, 1, 1} * scaleFactor);
  for (const Ref<PipePiece>& piece : std::exchange(createdSegments, {})) piece->object->RemoveNow();
  Vector3 place;
  for (size_t i = 0; i < segments.size();) {
    const Template& recipe = GetPipeObjectForSegment(i);
    const PipeSegmentType type = segments[i], previous = segments[i > 0 ? i - 1 : 0];
    const Vector3 out = DirectionOf(type), in = DirectionOf(previous);
    if (out == Vector3()) Log::Error("Invalid PipeSegmentType");
    const Ref<Object> made = object->world.Make(recipe, {}, object);
    // The y of an end piece points out of the pipe, so the first one is turned against the flow
    // from the start. An elbow's y points back to the piece before it.
    made->SetLocalPose({place, type != previous ? Quaternion::Looking(out, -in) : Upright(i == 0 ? -out : out)});

    const Ref<PipePiece> piece = made->Get<PipePiece>();
    piece->flyZone->segmentDir = type;
    piece->flyZone->prevSegmentDir = previous;
    // Assemble measures in world space, so the pose has to be set by now.
    piece->Assemble(i > 0);
    createdSegments.push_back(piece);
    const int cells = &recipe == &longPipe ? 2 : 1;
    place += out * (PipeSizes::step * float(cells));
    i += cells;
  }
  if (createdSegments.size() == 1) createdSegments[0]->exitTriggerCollider->object->Activate();
}

Ref<Collider> Pipe::GateAt(bool start) const {
  if (start) return createdSegments.front()->entryTriggerCollider;
  const PipePiece& last = *createdSegments.back();
  // A single piece serves as both ends, so its second gate is the exit trigger, which is activated
  // for that case alone.
  return createdSegments.size() == 1 ? last.exitTriggerCollider : last.entryTriggerCollider;
}

Vector3 Pipe::GetFirstSegmentCenter() const {
  return GetFirstSegment()->object->Position();
}

Vector3 Pipe::GetLastSegmentCenter() const {
  return GetLastSegment()->object->Position();
}

Vector3 Pipe::GetFirstSegmentEntranceCenter() const {
  return GetFirstSegment()->entranceCenter->Position();
}

Vector3 Pipe::GetLastSegmentEntranceCenter() const {
  return GetLastSegment()->entranceCenter->Position();
}
