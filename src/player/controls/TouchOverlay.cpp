/*
 * Switches the bars for fingers on and off each frame and marks which kind of drag is chosen,
 * judging by the pointer in use, what is being carried and whether construction is going on.
 */
#include "player/controls/TouchOverlay.h"

#include "engine/input/Input.h"
#include "home/construction/ConstructionManager.h"
#include "player/controls/MobileCtr.h"
#include "player/hand/ObjectGrabber.h"
#include "player/placement/PlacementMode.h"
#include "presentation/kit/KitPiece.h"

COMPONENT(TouchOverlay)

static bool IsFurnitureInHand() {
  const Ref<PlacementMode> decorating = PlacementMode::Current();
  return decorating && decorating->IsPlacingObject();
}

void TouchOverlay::EachFrame() {
  const Ref<MobileCtr> flags = MobileCtr::Instance();
  const auto grabber = GlobalIfAny<ObjectGrabber>();
  const auto construction = GlobalIfAny<ConstructionManager>();
  // Until all three exist, bars and buttons simply keep their last state.
  if (!flags || !grabber || !construction) return;
  const bool isTouch = object->world.Get<Input>().IsPointerFinger();
  camera->Activate(isTouch);
  carrying->Activate(isTouch && grabber->IsCarryingInEarnest());
  placing->Activate(isTouch && IsFurnitureInHand());
  move->isSelected = flags->CameraPanMode;
  turn->isSelected = flags->CameraRotateMode;
  turn->isUsable = !construction->IsInConstructionMode();  // which is seen from the front only
  // The hand counts as chosen whenever a drag would not go to the camera.
  hand->isSelected = !flags->IsPointerForCamera();
}
