/*
 * Finds what the pointer is over, a pipe arrow or a whole room, highlights it and on a press sends
 * the camera to the room in question. The arrow is settled first, because a room is considered
 * only when no arrow is found. The two highlighted things are kept between frames, and the press
 * acts on them. When picking is not allowed, an empty pointer goes the same way and so clears both
 * highlights.
 */
#include "core/space/RaycastUtil.h"
#include "engine/drawing/effects/Outline.h"
#include "engine/sound/Sound.h"
#include "home/building/BuildTool.h"
#include "home/building/PipeMarks.h"
#include "home/rooms/WallBase.h"
#include "player/camera/PenFocus.h"
#include "player/controls/MobileCtr.h"
#include "player/hand/ObjectGrabber.h"
#include "player/hud/GUIManagerPens.h"

/// Lets the player send the camera to another room while he plays: by a click on that room from afar, or on the mouth
/// of a pipe that leads there.
class RoomFocusPicker : public Component {
 public:
  void EachFrame() override {
    const Ref<ConstructionManager> construction = Global<ConstructionManager>();
    const Ref<PenFocus> camera = PenFocus::Of(object->world);
    const bool mayPick = camera && construction->IsInStandardMode() && IsPointerIdle();
    // The lines below count on an empty pointer being neither in the world nor over a room. That
    // also keeps them from using a camera that is not there.
    const BuildPointer pointer = mayPick ? BuildPointer::Read(object->world) : BuildPointer();
    const bool looksForArrows = pointer.isInWorld && !camera->FollowCamActive() && !construction->GetAllPipes().empty();
    HighlightArrow(looksForArrows ? ArrowOn(pointer.ray) : nullptr);
    HighlightRoomForFocus(pointer.room && !mousedOverFocusNode && camera->IsZoomedOut() ? pointer.room : nullptr);
    if (!mousedOverFocusNode && !roomToFocus) return;

    if (const auto cursor = GlobalIfAny<CursorController>()) cursor->SetCursor(CursorController::CursorType::CLICKABLE);
    if (!pointer.isPressed) return;
    // Asks the hand to wait, so that it does not act on the same press.
    if (const auto hand = GlobalIfAny<ObjectGrabber>()) hand->RequestFrameWait();
    // A room and an arrow are not highlighted together, so without a room it must be the arrow
    // that was pressed.
    if (roomToFocus) return construction->FocusRoom(roomToFocus, true);
    object->world.Get<Sound>().Play("pipe_arrow_focus");
    construction->FocusRoom(mousedOverFocusNode->roomToFocus, false);
  }

  static constexpr int order = -10;  // before the hand, which would take the press for one on the floor

 private:
  static bool IsPointerIdle() {
    const auto hand = GlobalIfAny<ObjectGrabber>();
    const auto GUI = GlobalIfAny<GUIManagerPens>();
    const auto flags = MobileCtr::Instance();
    // Each of the three blocks picking only if it exists; a missing hand, GUI or set of flags does
    // not.
    return !(hand && (hand->IsHoldingOrHighlightingObject() || hand->carryingInventoryObject)) &&
           !(GUI && !GUI->GetGUIInteractiveStatus()) && !(flags && flags->isTouchDogMode);
  }

  Ref<PipeFocusArrow> ArrowOn(const Camera::Ray& ray) const {
    // Room for 100 hits in one cast.
    Hit results[100];
    const size_t count = RaycastUtil::BuildNodeCastAllNonAlloc(object->world, ray.from, ray.direction,
                                                               BuildPointer::raycastDist, results);
    // Front walls are dropped from the hits, since otherwise they would be nearer than the arrows
    // behind them.
    const auto IsSeenThrough = [](const Hit& hit) {
      const Ref<WallBase> wall = hit.object->GetAbove<WallBase>();
      return wall && wall->wallDirection == WallDirection::FRONT;
    };
    // remove_if moves the kept hits to the front and returns their end, so the span covers just
    // these.
    const std::span<const Hit> seen(results, std::remove_if(results, results + count, IsSeenThrough));
    const auto nearest = RaycastUtil::GetClosestHitIgnoringObjects(seen, ray.from, {}, false, true);
    // The arrow counts only if it is the nearest hit left. Its z axis points out of the room: with
    // outward (1, 0, 0), a ray along (0.6, 0, 0.8) gives 0.6 and is accepted, while one along
    // (-0.6, 0, 0.8) comes from outside and is not.
    const auto arrow = nearest ? nearest->object->Get<PipeFocusArrow>() : nullptr;
    // From outside of the room, neither the wall nor the pipe is to be seen.
    return arrow && Dot(arrow->object->Rotation() * Vector3{0, 0, 1}, ray.direction) > 0 ? arrow : nullptr;
  }

  void HighlightArrow(Ref<PipeFocusArrow> arrow) {
    // Without this, the outline would be shown anew in each frame.
    if (arrow == mousedOverFocusNode) return;
    if (mousedOverFocusNode) mousedOverFocusNode->SetHighlighted(false);
    if (arrow) arrow->SetHighlighted(true);
    mousedOverFocusNode = arrow;
  }

  void HighlightRoomForFocus(Ref<Object> room) {
    if (room == roomToFocus) return;
    // The outline is sure to have been added, as a room gets here only after being highlighted
    // below.
    if (roomToFocus) roomToFocus->Get<Outline>()->Hide();
    if (room) room->GetOrAdd<Outline>()->Show(roomFocusColor);
    roomToFocus = room;
  }

  Color roomFocusColor{0, 1, 1, 1};
  FIELDS(roomFocusColor)

  Ref<Object> roomToFocus;
  Ref<PipeFocusArrow> mousedOverFocusNode;
};
COMPONENT(RoomFocusPicker)
