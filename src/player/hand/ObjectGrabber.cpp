#include "player/hand/ObjectGrabber.h"

#include "core/space/RaycastUtil.h"
#include "core/util/Tags.h"
#include "dog/registry/labels/DogIndicatorController.h"
#include "engine/canvas/Pointer.h"
#include "engine/drawing/Drawing.h"
#include "engine/drawing/meshes/MeshRenderer.h"
#include "engine/input/Input.h"
#include "engine/scene/Scene.h"
#include "home/construction/BuildObjectInfo.h"
#include "home/pipes/PipePiece.h"
#include "home/rooms/RoomBase.h"
#include "persistence/scenes/SceneManagerBase.h"
#include "player/controls/MobileCtr.h"
#include "player/cursor/CursorController.h"
#include "player/hand/Carrier.h"
#include "player/hand/DropMarker.h"
#include "player/ring/ObjectIndicatorManager.h"

COMPONENT(ObjectGrabber)

void ObjectGrabber::Created() {
  carrier = object->world.Make(carrierBlueprint)->Get<Carrier>();
  marker = object->world.Make(markerBlueprint)->Get<DropMarker>();
}

void ObjectGrabber::EachFrame() {
  click.Measure(object->world.clock.realFrame);
  if (!DragEnabled()) return;
  const Ref<MobileCtr> flags = MobileCtr::Instance();
  if (!flags) return;  // nobody plays in this scene
  if (!carryingObject && !carryingInventoryObject) {
    distractionTimer = distractionTimerMin;
    return HoverAndPress();
  }
  carrier->GatherInput();
  const auto cursor = GlobalIfAny<CursorController>();
  if (cursor && !object->world.Get<Pointer>().IsOverInterface())
    cursor->SetCursor(CursorController::CursorType::GRABBING);
  if (carryingInventoryObject) return;
  FollowFinger(GetGrabbedObject());
  if (flags->TossHeldObject) Toss();
  else if (flags->RemoveHeldObject) RemoveCarried();
  else DistractNearbyDogs();
}

void ObjectGrabber::EachStep() {
  if (!DragEnabled() || !carryingObject) return;
  if (!carrier->Carried()) return DropObject();
  if (carryingInventoryObject && !carrier->Carried()->IsActive()) return;  // until the finger is back
  if (CurrentDogSelectionCallback) return;
  if (!carryingInventoryObject) carrier->DragObjectSmart();
  else if (const std::optional<Vector3> floor = FloorUnderPointer()) carrier->DragAbove(*floor);
  if (!IsValidClick()) ShowWhereItLands();
}

void ObjectGrabber::AfterFrame() {
  if (!DragEnabled()) return;
  if (carryingInventoryObject) return PlaceHeldItem();
  CheckRelease();
  if (CurrentDogSelectionCallback) ChooseDog();
}

void ObjectGrabber::DisableGrabber(LockReason reason) {
  if (!dragLocks.Add(reason)) return Log::Error("尝试添加锁定原因: " + NameOf(reason) + " 但它已经存在。");
  if (!carryingInventoryObject) DropObject();  // an item that is not placed yet would be left lying about
  RemoveHighlight();
  RemoveHighlight(true);
  DeactivateIndicator();
}

void ObjectGrabber::DeactivateIndicator() {
  if (const auto indicators = GlobalIfAny<ObjectIndicatorManager>()) indicators->CloseContextMenu();
}

bool ObjectGrabber::IsInBreedingCenter() {
  const auto scene = GlobalIfAny<SceneManagerBase>();
  return scene && scene->currentGameMode == GameMode::BREEDING;
}

/// Whether it is of a room that is but a ghost, or of a wall or a pipe that the camera looks through.
static bool IsSeenThrough(const Object& part) {
  if (const auto built = part.GetAbove<BuildObjectInfo>(); built && !built->CanHighlight()) return true;
  if (part.layer != Layers::stageLayer) return false;
  const auto pipe = part.GetAbove<PipePiece>();
  const auto looks = pipe ? pipe->object->GetBelow<MeshRenderer>(Include::All) : part.Get<MeshRenderer>();
  return looks && !looks->IsEnabled();
}

std::optional<Hit> ObjectGrabber::CastAt(Vector2 point) const {
  World& world = object->world;
  const Ref<Camera> camera = world.Get<Drawing>().MainCamera();
  if (!camera) return std::nullopt;
  const Camera::Ray ray = camera->RayThrough(point);
  Hit hits[100];
  const size_t count = RaycastUtil::DogGrabberCastAllNonAlloc(world, ray.from, ray.direction, raycastDist, hits);
  std::optional<Hit> nearest;
  for (const Hit& hit : std::span(hits, count)) {
    if (!IsSeenThrough(*hit.object) && (!nearest || hit.distance < nearest->distance)) nearest = hit;
  }
  return nearest;
}

std::optional<Hit> ObjectGrabber::CastUnderPointer() const {
  const Input& input = object->world.Get<Input>();
  const std::optional<Hit> exact = CastAt(input.Pointer());
  const bool chooses = CurrentDogSelectionCallback && input.WasReleased(Key::MouseLeft);
  const bool mayMiss = input.IsPointerFinger() && (chooses || input.WasPressed(Key::MouseLeft));
  if (!exact || !mayMiss || !exact->object->Root().Get<RoomBase>()) return exact;

  static constexpr int directions = 12;
  const float pointSize = std::min(input.windowSize.x, input.windowSize.y) / 360;  // as phones count them
  for (const float reach : {7, 14}) {
    for (int i = 0; i < directions; ++i) {
      const float turn = 2 * pi * float(i) / directions;
      const auto beside = CastAt(input.Pointer() + Vector2{std::cos(turn), std::sin(turn)} * (reach * pointSize));
      if (beside && IsTagDraggable(beside->object->Root().tag)) return beside;
    }
  }
  return exact;
}

void ObjectGrabber::ReportMouseOver(Ref<Object> obj) {
  if (const auto indicators = GlobalIfAny<ObjectIndicatorManager>()) indicators->ReportMouseOver(obj);
  if (const auto label = obj->Get<DogIndicatorController>()) label->ReportMouseOver();
}

void ObjectGrabber::ReportMouseOff(Ref<Object> obj) {
  if (const auto indicators = GlobalIfAny<ObjectIndicatorManager>()) indicators->ReportMouseOff(obj);
  if (const auto label = obj->Get<DogIndicatorController>()) label->ReportMouseOff();
}
