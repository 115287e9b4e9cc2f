#include "home/building/BuildTool.h"
#include "home/building/RoomGhost.h"

/// Puts up rooms of one kind, for as long as the player is allowed more.
class NewRoomTool : public BuildTool {
 public:
  void Enter() override {
    cellOfNewRoom.reset();
    if (const BuildableObject* type = Construction().GetCurrentBuildableObject()) ghost->CreateRoomGhost(*type);
  }
  void Exit() override { ghost->RemoveRoomGhost(); }
  const char* Instruction() const override { return "GUI/GUI_BUILD_INST_PLACEROOM"; }

  void HandleInput(const BuildPointer& pointer) override {
    if (!pointer.isInWorld) return ghost->HideRoomGhost();
    SetCursor(CursorController::CursorType::GRABBING2D);
    // The next room is not held against the one that has just been built, which would look refused.
    if (pointer.cell == cellOfNewRoom && !pointer.PutsDown()) return;
    cellOfNewRoom.reset();
    ghost->AttachRoomGhostToCell(pointer.cell);
    if (!pointer.PutsDown()) return;
    if (!ghost->CanPlaceRoomGhost()) return Refuse();
    const Vector3 position = *ghost->Position();
    ghost->HideRoomGhost();
    cellOfNewRoom = pointer.cell;
    Accept();
    Construction().CreateNewRoomAtPos(Construction().GetCurrentBuildableObject(), position);
  }

 private:
  Ref<RoomGhost> ghost;
  std::optional<GridCell> cellOfNewRoom;  // until the pointer has left it
  FIELDS_AND(BuildTool, ghost)
};
COMPONENT(NewRoomTool)
