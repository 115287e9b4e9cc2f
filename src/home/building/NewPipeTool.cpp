/*
 * Leads the player through the steps by giving each its own list of offers. SetPipeMode throws
 * away the old offers and marks and makes those of the new step; HandleInput compares the pointer
 * with them and hands a press on a valid one to Pick, which moves on to the next step. Whether
 * `start` has a value tells the first half of the work from the second, so it is set before the
 * mode changes to ENDING_ROOM. The last pick tries to build the pipe and then sets the sub mode.
 */
#include "engine/scene/Scene.h"
#include "engine/sound/Sound.h"
#include "home/building/BuildTool.h"
#include "home/building/ConstructionIndicator.h"
#include "home/rooms/RoomBase.h"
#include "home/rooms/WallBase.h"

COMPONENT(ConstructionIndicator)

/// Builds a pipe in four picks: a room, a connector of it, another room, a connector there. Each step marks what can be
/// picked and what cannot.
class NewPipeTool : public BuildTool {
 public:
  // The order matters: Instruction() uses the value as an index into its list of terms.
  enum class PipeMode { STARTING_ROOM, STARTING_WALL, ENDING_ROOM, ENDING_WALL };

  void Enter() override { SetPipeMode(PipeMode::STARTING_ROOM); }

  void Exit() override {
    ClearAllIndicators();
    // Enter does not clear this itself. A start left over would be marked at once and would turn
    // the next first room into an ending one.
    start.reset();
  }

  const char* Instruction() const override {
    static constexpr const char* terms[] = {"GUI/GUI_BUILD_INST_STARTROOM", "GUI/GUI_BUILD_INST_STARTWALL",
                                            "GUI/GUI_BUILD_INST_ENDROOM", "GUI/GUI_BUILD_INST_ENDWALL"};
    return terms[int(currentPipeMode)];
  }

  void HandleInput(const BuildPointer& pointer) override {
    // A copy, since Pick leads to SetPipeMode, which empties `offers` while the picked end is
    // still in use.
    std::optional<Offer> picked;
    // Runs through to the end even after a match, so that offers the pointer has left lose their
    // highlight. If several match, the last one counts.
    for (const Offer& offer : offers) {
      const bool isPointedAt = pointer.isInWorld && IsPointedAt(offer.end, pointer);
      offer.indicator->SetHighlighted(isPointedAt);
      if (isPointedAt) picked = offer;
    }
    if (!picked) return;
    if (!picked->isRefused) SetCursor(CursorController::CursorType::CLICKABLE);
    if (!pointer.isPressed) return;
    if (picked->isRefused) Refuse();
    else Pick(picked->end);
  }

 private:
  /// Something with a mark that says whether it can be picked now. Of a room, only the id counts.
  struct Offer {
    PipeEnd end;
    bool isRefused;
    Ref<ConstructionIndicator> indicator;
  };

  bool IsRoomStep() const {
    return currentPipeMode == PipeMode::STARTING_ROOM || currentPipeMode == PipeMode::ENDING_ROOM;
  }

  bool IsPointedAt(const PipeEnd& end, const BuildPointer& pointer) const {
    if (IsRoomStep()) return pointer.room == Construction().GetObjectForUID(end.roomID);
    // The pointer's cell is absolute while the pipe's is counted within the grid, so one is
    // converted before they are compared.
    return Construction().GetPipeCell(end) == ConstructionGrid::GetGridListCoordsForAbsoluteCoords(pointer.cell);
  }

  void Pick(const PipeEnd& picked) {
    Sound& sound = object->world.Get<Sound>();
    if (IsRoomStep()) {
      // Set before the mode changes, because OfferConnectors reads it during that change.
      chosenRoomID = picked.roomID;
      SetPipeMode(start ? PipeMode::ENDING_WALL : PipeMode::STARTING_WALL);
      sound.Play("build_pipe_select_room");
    } else if (!start) {
      start = picked;
      SetPipeMode(PipeMode::ENDING_ROOM);
      sound.Play("build_pipe_select_wall");
    } else if (Construction().BuildPipe(*start, picked)) {
      Construction().SetSubMode(subMode);
      sound.Play("build_pipe_complete");
    } else {
      // A connector that was offered as valid can still fail when the pipe is built. The player
      // then leaves this tool for the standard mode.
      Refuse();
      Construction().SetSubMode(ConstructionManager::SubMode::STANDARD);
    }
  }

  // --- what is offered

  void SetPipeMode(PipeMode newPipeMode) {
    currentPipeMode = newPipeMode;
    ClearAllIndicators();
    // Clearing has removed this mark along with the others, so it is put back at each step that
    // follows the choice of a start.
    if (start) Mark(startingPipeCellIndicator, PlaceOf(*start));
    if (IsRoomStep()) OfferRooms();
    else OfferConnectors();
  }

  // Once there is a start, the manager may name a single connector as the only possible end. Empty
  // means that the choice is free.
  std::optional<PipeEnd> ForcedEnd() const { return start ? Construction().GetForcedNode(*start) : std::nullopt; }

  bool CanPick(const PipeEnd& end) const {
    // A forced end is accepted without asking CanPlacePipeNode, and it rules out all others.
    if (const std::optional<PipeEnd> forced = ForcedEnd()) return end == forced;
    // While no start is chosen, the comparison with the empty optional is true for every end, so
    // the manager alone decides. Its second argument is true only while the start is being picked.
    return end != start && Construction().CanPlacePipeNode(end, !start);
  }

  void OfferRooms() {
    for (const uint64_t roomID : Construction().GetAllRoomIDsExplicitRef()) {
      const Vector3 place = Construction().GetObjectForUID(roomID)->Position();
      // A room is refused when none of its connectors can be picked. That includes a room without
      // connectors, as none_of is true for an empty list.
      const bool isRefused =
          std::ranges::none_of(ConnectorsOf(roomID), [&](const PipeEnd& end) { return CanPick(end); });
      offers.push_back({{roomID}, isRefused, Mark(isRefused ? roomInvalidIndicator : roomValidIndicator, place)});
    }
  }

  void OfferConnectors() {
    for (const PipeEnd& end : ConnectorsOf(chosenRoomID)) {
      const bool isRefused = !CanPick(end);
      // With a forced end, the other connectors get no mark at all: of four in the forced room,
      // one is shown. With a free choice the unusable ones are marked as invalid, except for the
      // start, which already has a mark of its own.
      if (isRefused && (ForcedEnd() || end == start)) continue;
      offers.push_back({end, isRefused, Mark(isRefused ? cellInvalidIndicator : cellValidIndicator, PlaceOf(end))});
    }
  }

  // Gives one end for each structure of a wall that can become a door. Two such walls with three
  // and two structures give five ends; other walls add none.
  static std::vector<PipeEnd> ConnectorsOf(uint64_t roomID) {
    std::vector<PipeEnd> all;
    for (const Ref<WallBase>& wall : Construction().GetRoomForUID(roomID)->allWalls)
      for (const WallStateStructure& structure : wall->wallStateStructures)
        if (wall->canBecomeDoor) all.push_back({roomID, wall->wallDirection, structure.label});
    return all;
  }

  static Vector3 PlaceOf(const PipeEnd& end) { return ConstructionGrid::MiddleOf(Construction().GetPipeCell(end)); }

  Ref<ConstructionIndicator> Mark(const Template& recipe, Vector3 place) {
    const Ref<Object> mark = object->world.Make(recipe, {}, indicatorHolder);
    mark->SetPosition({place.x, place.y, indicatorHolder->Position().z});
    return mark->Get<ConstructionIndicator>();
  }

  void ClearAllIndicators() {
    // The offers refer to indicators on the marks removed below, so both go together.
    offers.clear();
    for (const Ref<Object>& mark : indicatorHolder->Children()) mark->Remove();
  }

  Ref<Object> indicatorHolder;
  Template roomValidIndicator, roomInvalidIndicator, cellValidIndicator, cellInvalidIndicator;
  Template startingPipeCellIndicator;
  PipeMode currentPipeMode = PipeMode::STARTING_ROOM;
  FIELDS_AND(BuildTool, indicatorHolder, roomValidIndicator, roomInvalidIndicator, cellValidIndicator,
             cellInvalidIndicator, startingPipeCellIndicator, currentPipeMode)

  uint64_t chosenRoomID = 0;
  std::optional<PipeEnd> start;
  std::vector<Offer> offers;
};
COMPONENT(NewPipeTool)
