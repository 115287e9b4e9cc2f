#include "home/building/BuildTool.h"
#include "home/building/RoomGhost.h"

/// Puts up rooms of one kind, for as long as the player is allowed more.
class NewRoomTool : public BuildTool {
 public:
  void Enter() override {
    if (const BuildableObject* type = Construction().GetCurrentBuildableObject()) ghost->CreateRoomGhost(*type);
  }
  void Exit() override { ghost->RemoveRoomGhost(); }
  const char* Instruction() const override { return "GUI/GUI_BUILD_INST_PLACEROOM"; }

  void HandleInput(const BuildPointer& pointer) override {
    if (!pointer.isInWorld) return ghost->HideRoomGhost();
    SetCursor(CursorController::CursorType::GRABBING2D);
    ghost->AttachRoomGhostToCell(pointer.cell);
    if (!pointer.PutsDown()) return;
    if (!ghost->CanPlaceRoomGhost()) return Refuse();
    const Vector3 position = *ghost->Position();
    ghost->HideRoomGhost();
    Construction().CreateNewRoomAtPos(Construction().GetCurrentBuildableObject(), position);
  }

 private:
  Ref<RoomGhost> ghost;
  FIELDS_AND(BuildTool, ghost)
};
COMPONENT(NewRoomTool)
