/*
 * Joins rooms by pipes. Each end is a connector named by room UID, wall and label, and its cell is
 * worked out from where the room stands, so it moves along with the room. Building finds a way,
 * makes the body, marks the grid and opens both connectors, and destroying undoes this. Pipes
 * disturbed by a change of rooms are queued, and RebuildPipes gives them a new way and a new body
 * under the same UID.
 */
#include "home/construction/ConstructionManager.h"
#include "core/space/NavmeshHelper.h"
#include "home/construction/BuildableObject.h"
#include "home/construction/PipePathfinder.h"
#include "home/pipes/Pipe.h"
#include "home/rooms/RoomBase.h"
#include "home/rooms/WallBase.h"

// --- connectors

Ref<WallBase> ConstructionManager::WallOf(const PipeEnd& end) const {
  const Ref<RoomBase> room = GetRoomForUID(end.roomID);
  return room ? room->GetWallForDirection(end.wall) : nullptr;
}

// The room, the wall and the label must exist, as nothing is tested here. CanPlacePipeNode and
// LoadPipe look up the wall first.
GridCell ConstructionManager::GetPipeCell(const PipeEnd& end) const {
  const Ref<RoomBase> room = GetRoomForUID(end.roomID);
  const Vector3 reach = grid.GetInflatedSizeForRoom(room->GetFootprint().dimensions);
  return grid.GetStartingCoordsForRoom(room->object->Position(), reach) +
         WallOf(end)->GetStructureForLabel(end.label)->gridCellOffset;
}

// Looks one step out of the wall for another room that has a connector in exactly that cell on its
// opposite wall. With a step of (1,0,0), an end in cell (5,3,0) needs a partner in (6,3,0). The
// end's own room does not count.
std::optional<PipeEnd> ConstructionManager::FacingConnector(const PipeEnd& end) const {
  const GridCell outside = GetPipeCell(end) + OutwardStep(end.wall);
  const std::optional<uint64_t> neighbour = grid.RoomAt(outside);
  if (!neighbour || neighbour == end.roomID) return std::nullopt;
  PipeEnd facing{*neighbour, Opposite(end.wall)};
  for (const WallStateStructure& structure : WallOf(facing)->wallStateStructures) {
    facing.label = structure.label;
    if (GetPipeCell(facing) == outside) return facing;
  }
  return std::nullopt;
}

bool ConstructionManager::CanPlacePipeNode(const PipeEnd& end, bool isStart) const {
  const Ref<WallBase> wall = WallOf(end);
  if (!wall || !wall->CanExpand(end.label)) return false;
  // The cell in front is normally free. A start may also touch another room's connector, in which
  // case GetForcedNode answers the one end that is possible, provided it can expand.
  return grid.IsFree(GetPipeCell(end) + OutwardStep(end.wall)) || (isStart && FacingConnector(end));
}

std::optional<PipeEnd> ConstructionManager::GetForcedNode(const PipeEnd& start) const {
  const std::optional<PipeEnd> facing = FacingConnector(start);
  return facing && WallOf(*facing)->CanExpand(facing->label) ? facing : std::nullopt;
}

// A wall that is not found is passed over. ConfirmDestroyRoom relies on this: its room has already
// left the lists when its pipes are shut.
void ConstructionManager::SetConnectorsOpen(const CreatedPipe& pipe, bool isOpen) const {
  for (const PipeEnd& end : {pipe.end, pipe.start})
    if (const Ref<WallBase> wall = WallOf(end)) wall->SetWallState(end.label, !isOpen);
}

// --- building

std::vector<GridCell> ConstructionManager::GetPipePath(const PipeEnd& start, const PipeEnd& end) const {
  return PipePathfinder::GetPipePath(grid, GetPipeCell(start), GetPipeCell(end), start.roomID == end.roomID);
}

// The path must hold at least one cell. Adding the pipe to createdPipes and telling the navmesh is
// left to the callers, since a rebuilt pipe is already in the list.
void ConstructionManager::MakePipeBody(CreatedPipe& pipe, std::optional<uint64_t> existingUID) {
  pipe.pipeRef = object->world.Make(standardPipe->blueprintObject, grid.MiddleOf(pipe.pipePath.front()));
  pipe.UID = IndexObject(pipe.pipeRef, standardPipe, existingUID);
  const Ref<Pipe> body = pipe.pipeRef->Get<Pipe>();
  body->segments = Pipe::SegmentsAlong(pipe.pipePath, pipe.start.wall);
  body->CreatePipeSystem();
  grid.MarkGridForPipePath(pipe.pipePath, pipe.UID);
  SetConnectorsOpen(pipe, true);
}

std::optional<uint64_t> ConstructionManager::BuildPipe(const PipeEnd& start, const PipeEnd& end) {
  CreatedPipe pipe{.start = start, .end = end, .pipePath = GetPipePath(start, end)};
  if (pipe.pipePath.empty()) return std::nullopt;
  MakePipeBody(pipe, std::nullopt);
  createdPipes.push_back(pipe);
  if (const auto navmesh = GlobalIfAny<NavmeshHelper>()) navmesh->AddPortalForPipe(pipe);
  layoutChanged();
  return pipe.UID;
}

void ConstructionManager::ShutPipe(const CreatedPipe& pipe) const {
  // A pipe that LiftRoom has shut is inactive, so shutting it again before it is destroyed or
  // rebuilt does nothing.
  if (!pipe.pipeRef->IsActive()) return;
  if (const auto navmesh = GlobalIfAny<NavmeshHelper>()) navmesh->RemovePortalForPipe(pipe.pipeRef);
  SetConnectorsOpen(pipe, false);
  pipe.pipeRef->Get<Pipe>()->Evacuate();
  pipe.pipeRef->Deactivate();
}

void ConstructionManager::DestroyPipe(uint64_t pipeID, bool playSound) {
  const auto pipe = std::ranges::find(createdPipes, pipeID, &CreatedPipe::UID);
  if (pipe == createdPipes.end()) return;
  ShutPipe(*pipe);
  pipe->pipeRef->Remove();
  grid.ClearGridForPipePath(pipe->pipePath, pipeID);
  // Comes after the last use of the iterator, which erasing makes invalid.
  createdPipes.erase(pipe);
  RebuildNavigation();
  if (playSound) PlaySound("build_delete");
  layoutChanged();
}

// --- finding new ways

void ConstructionManager::QueueForRebuild(const std::vector<uint64_t>& pipeIDs) {
  for (const uint64_t pipeID : pipeIDs)
    if (!std::ranges::count(pipesToRebuild, pipeID)) pipesToRebuild.push_back(pipeID);
}

void ConstructionManager::RebuildPipes() {
  if (pipesToRebuild.empty()) return;
  std::vector<CreatedPipe> rebuilt;
  // The queue is emptied before the loop, so whatever is queued while it runs waits for the next
  // call.
  for (const uint64_t pipeID : std::exchange(pipesToRebuild, {})) {
    const auto pipe = std::ranges::find(createdPipes, pipeID, &CreatedPipe::UID);
    // A pipe may have been destroyed since it was queued.
    if (pipe == createdPipes.end()) continue;
    // Its own marks go first, or the pipe would stand in its own way. Pipes further back in the
    // queue keep theirs until their turn.
    grid.ClearGridForPipePath(pipe->pipePath, pipeID);
    pipe->pipePath = GetPipePath(pipe->start, pipe->end);
    if (pipe->pipePath.empty()) {
      notice("GUI/GUI_MESSAGE_AREABLOCKED");
      DestroyPipe(pipeID, true);
      continue;
    }
    ShutPipe(*pipe);
    pipe->pipeRef->Remove();
    MakePipeBody(*pipe, pipeID);
    // Copied once the new body exists. Pointers into createdPipes would not do, as DestroyPipe may
    // erase from it later in this loop.
    rebuilt.push_back(*pipe);
  }
  if (const auto navmesh = GlobalIfAny<NavmeshHelper>()) navmesh->AddPortalsForPipes(rebuilt);
  layoutChanged();
}
