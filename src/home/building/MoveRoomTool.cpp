/*
 * Each call of HandleInput either drags the room in hand or looks for one to take hold of,
 * directly or by a drag that began on its decoration button. The construction manager knows which
 * room is lifted, and that decides between the two. A ghost stands in for the lifted room and
 * supplies the position at which it is put down. A drag ends by placing, returning or destroying
 * the room, and all three ways remove the ghost. The buttons are made anew when the layout changes
 * and when the tool is entered or left.
 */
#include "engine/canvas/PointerEvent.h"
#include "engine/scene/Scene.h"
#include "home/building/BuildTool.h"
#include "home/building/PipeMarks.h"
#include "home/building/RoomGhost.h"
#include "home/rooms/RoomBase.h"
#include "player/controls/MobileCtr.h"
#include "presentation/kit/KitPiece.h"

/// The button for decorating lies where one takes hold of a room: a drag that begins on it is meant for the room.
class RoomHandle : public Component {
 public:
  Ref<Object> room;
  std::optional<Vector2> draggedFrom;  // in the frame in which the drag begins: a quick one has no other

  // Keeps the point of the press, not the present one: the pointer may have travelled some way
  // before the movement counts as a drag. Other buttons and further fingers are ignored.
  void DragBegan(const PointerEvent& event) override {
    if (event.button == PointerButton::Primary && event.finger == 0) draggedFrom = event.pressedAt;
  }
  void AfterFrame() override { draggedFrom.reset(); }
};
COMPONENT(RoomHandle)

/// Lifts a room and puts it down elsewhere. While none is in hand, each has a button that leads to decorating it.
class MoveRoomTool : public BuildTool {
 public:
  void Created() override {
    Construction().layoutChanged.Listen(this, [this] { RenewDecorationButtons(); });
  }

  void Enter() override { RenewDecorationButtons(); }

  void Exit() override {
    // Comes before the buttons are renewed, since RenewDecorationButtons makes none while a room
    // is lifted.
    CancelDragRoom();
    Highlight(nullptr);
    RenewDecorationButtons();
  }

  void HandleInput(const BuildPointer& pointer) override {
    if (Construction().GetLiftedRoom()) return Drag(pointer);
    if (const Ref<RoomHandle> handle = DraggedHandle()) {
      BuildPointer start = pointer;
      // The grab is reckoned from the cell where the press fell, so that the way already travelled
      // counts as part of the drag.
      start.cell = BuildPointer::CellAt(object->world, *handle->draggedFrom);
      GrabRoom(handle->room, start);
      // A quick drag can begin and end in the same frame. The release would not be seen again, so
      // it is handled at once.
      if (pointer.isReleased) Drag(pointer);
      return;
    }
    Highlight(pointer.room, validHighlightMaterial);
    if (!pointer.room) return;
    SetCursor(CursorController::CursorType::GRABBABLE);
    if (pointer.isPressed) GrabRoom(pointer.room, pointer);
  }

 private:
  Ref<RoomHandle> DraggedHandle() const {
    if (const auto flags = MobileCtr::Instance(); flags && flags->IsPointerForCamera()) return nullptr;
    for (const Ref<Object>& button : buttonHolder->Children())
      if (const auto handle = button->Get<RoomHandle>(); handle->draggedFrom) return handle;
    return nullptr;
  }

  void GrabRoom(Ref<Object> grabbed, const BuildPointer& pointer) {
    static constexpr Vector3 outOfSight{0, 500, 0};
    const Ref<RoomBase> room = grabbed->Get<RoomBase>();
    // The ghost is built from this entry, so a room without one cannot be lifted.
    if (!room->associatedBuildableObject) return;
    Highlight(nullptr);
    // The fixed origin of the drag. A finger that presses cell 7 of a room standing at cell 5 gets
    // the offset 5 - 7 = -2, so the ghost starts at 7 - 2 = 5, where the room was. Without a
    // finger the offset is zero and the ghost goes to the pointer's own cell.
    grabbedAt = grabbed->Position();

    // Without it a mere tap would move the room, as a finger puts down when it lifts.
    grabOffset = pointer.isFinger ? ConstructionGrid::GetCoordsForPos(grabbedAt) - pointer.cell : GridCell();
    ghost->CreateRoomGhost(*room->associatedBuildableObject, room);
    // Must precede Follow, which asks for the lifted room to find its pipes.
    Construction().LiftRoom(grabbed, grabbedAt + outOfSight);
    Follow(pointer);
  }

  void Follow(const BuildPointer& pointer) {
    SetCursor(CursorController::CursorType::GRABBING2D);
    ghost->AttachRoomGhostToCell(pointer.cell + grabOffset);
    // The shift is the whole way from the origin, not the step since the last call.
    pipeMarks->DragCapsOf(Construction().GetLiftedRoom()->Get<RoomBase>()->GetUID(), *ghost->Position() - grabbedAt);
  }

  void Drag(const BuildPointer& pointer) {
    if (const auto flags = MobileCtr::Instance(); flags && flags->RemoveHeldObject) return DestroyDraggedRoom();
    // Outside the world the ghost is hidden and therefore cannot be placed, so putting down there
    // is refused.
    if (pointer.isInWorld) Follow(pointer);
    else ghost->HideRoomGhost();
    if (pointer.PutsDown() && ghost->CanPlaceRoomGhost()) return PlaceDraggedRoom();
    // After a refusal the room stays in hand, except that a lifted finger cannot go on dragging:
    // the next line then returns the room to its old place.
    if (pointer.PutsDown()) Refuse();
    if (pointer.isFinger && pointer.isReleased) CancelDragRoom();
  }

  void PlaceDraggedRoom() {
    Accept();
    // The position has to be read before the ghost is removed, which clears it.
    Construction().PlaceLiftedRoom(*ghost->Position());
    ghost->RemoveRoomGhost();
  }

  void CancelDragRoom() {
    Construction().ReturnLiftedRoom();
    ghost->RemoveRoomGhost();
  }

  void DestroyDraggedRoom() {
    Log::Info("销毁持有的对象物品");
    // Fetched before the cancel, because afterwards the room is no longer the lifted one.
    const Ref<Object> room = Construction().GetLiftedRoom();
    CancelDragRoom();
    Construction().DestroyRoom(room);
  }

  void RenewDecorationButtons() {
    for (const Ref<Object>& button : buttonHolder->Children()) button->Remove();
    if (Construction().GetSubMode() != subMode || Construction().GetLiftedRoom()) return;
    for (const uint64_t roomID : Construction().GetAllRoomIDsExplicitRef()) {
      const Ref<RoomBase> room = Construction().GetRoomForUID(roomID);
      const Vector3 centre = room->GetRoomCenter();
      const Ref<Object> button = object->world.Make(penDecorationButtonBlueprint, {}, buttonHolder);
      // Only x and y come from the room. The depth is the holder's, which puts all buttons on one
      // plane.
      button->SetPosition({centre.x, centre.y, buttonHolder->Position().z});
      button->Get<RoomHandle>()->room = room->object;
      button->GetBelow<KitPiece>()->OnClick(
          [roomID] { Construction().SetConstructionMode(ConstructionManager::CurrentMode::PLACEMENT, roomID); });
    }
  }

  Ref<RoomGhost> ghost;
  Ref<PipeMarks> pipeMarks;
  Ref<Object> buttonHolder;
  Template penDecorationButtonBlueprint;
  std::shared_ptr<Material> validHighlightMaterial;
  FIELDS_AND(BuildTool, ghost, pipeMarks, buttonHolder, penDecorationButtonBlueprint, validHighlightMaterial)

  Vector3 grabbedAt;
  GridCell grabOffset;
};
COMPONENT(MoveRoomTool)
