// Holding an item from the toy box, of which the player puts down one after the other.
#include "player/hand/ObjectGrabber.h"
#include "core/objects/OOBDestroy.h"
#include "core/objects/ObjectUtil.h"
#include "core/objects/RegisterTaggedObject.h"
#include "core/registry/ObjectRegistration.h"
#include "core/space/RaycastUtil.h"
#include "engine/canvas/Pointer.h"
#include "engine/drawing/Drawing.h"
#include "engine/input/Input.h"
#include "engine/physics/Body.h"
#include "engine/scene/Scene.h"
#include "home/DogHome.h"
#include "home/construction/BuildObjectInfo.h"
#include "home/rooms/RoomBase.h"
#include "player/camera/PenFocus.h"
#include "player/controls/MobileCtr.h"
#include "player/hand/Carrier.h"
#include "player/hand/DropMarker.h"
#include "player/placement/ObjectPlacementManager.h"

void ObjectGrabber::HoldObjectForPlacement(const InventoryItem* item, PlaceObjectCallback place,
                                           PlacementEndCallback end) {
  if (carryingInventoryObject) return;
  if (PlacementCallback) Log::Error("PlacementCallback being double set");
  PlacementCallback = std::move(place);
  PlacementOverCallback = std::move(end);
  DropObject();
  carryingInventoryObject = true;
  MobileCtr::TakePointerFromCamera();
  const Ref<PenFocus> focus = PenFocus::Of(object->world);
  Ref<Object> room = focus ? focus->GetFocusedRoom() : nullptr;
  if (!room && focus) room = focus->GetRoomForFocusedObject();
  if (!room) return Log::Error("Not currently focusing on a room! Cannot place an object.");

  placementRoom = room->Get<RoomBase>();
  const Vector3 centre = DogHome::GetRoomCenter(room);
  const Ref<Object> held = Global<DogHome>()->TrySpawnItem(item, centre, room->Get<BuildObjectInfo>()->GetUID(), false);
  if (!held) return;
  ObjectRegistration::registryRef->AddRegisteredComponents(held, false);
  if (const auto registration = held->Get<RegisterTaggedObject>()) {
    registration->SetSafeDestroy(false);
    registration->Disable();  // it is still in the toy box, so no dog may snatch it and no game save it
  }
  ObjectUtil::RemoveAllComponents<OOBDestroy>(held);
  if (const auto body = held->GetBelow<Body>()) PickupObject(body->object, ObjectUtil::GetObjCenter(held));
  else held->Remove();
  isDraggingIn = object->world.Get<Input>().IsDown(Key::MouseLeft);
  needsMouseUp = !isDraggingIn;  // the finger that chose the item lifts in this very frame
}

void ObjectGrabber::StopHoldingObjectForPlacement() {
  PlacementCallback = nullptr;
  PlacementOverCallback = nullptr;
  if (!std::exchange(carryingInventoryObject, false)) return;
  const Ref<Object> held = GetGrabbedObject();
  LetGo();
  if (held) held->Remove();
}

/// Where an item that is put down is meant to come to lie. On a wall the pointer shows the foot of it.
std::optional<Vector3> ObjectGrabber::FloorUnderPointer() const {
  const Ref<Camera> camera = object->world.Get<Drawing>().MainCamera();
  if (!camera || !placementRoom) return std::nullopt;
  const auto [from, direction] = camera->RayThrough(object->world.Get<Input>().Pointer());
  Hit hits[64];
  const size_t count = RaycastUtil::StageRaycastAllNonAlloc(object->world, from, direction, raycastDist, hits);
  const auto shown = RaycastUtil::GetClosestHitIgnoringObjects({hits, count}, from);
  if (!shown) return std::nullopt;
  const GridProperties floor = ObjectPlacementManager::GetGridProperties(*placementRoom);
  const Vector3 half{floor.extent.x / 2, 0, floor.extent.y / 2};
  return Most(floor.origin - half, Least(floor.origin + half, shown->point));
}

void ObjectGrabber::PlaceHeldItem() {
  Input& input = object->world.Get<Input>();
  if (input.TakePress(Key::Space) || input.TakePress(Key::Escape)) {
    if (const PlacementEndCallback end = PlacementOverCallback) end();
    return;
  }
  const Ref<MobileCtr> flags = MobileCtr::Instance();
  const Ref<Object> held = GetGrabbedObject();
  if (held && (!input.IsPointerFinger() || input.WasPressed(Key::MouseLeft))) held->Activate();
  const bool isReleased = input.WasReleased(Key::MouseLeft), endsDrag = isDraggingIn && isReleased;
  if (input.WasPressed(Key::MouseLeft) || endsDrag)
    needsMouseUp = object->world.Get<Pointer>().IsOverInterface() || (flags && flags->IsPointerForCamera());
  // A finger has to touch the screen to move the item, so it puts one down when it is lifted.
  const bool puts = input.IsPointerFinger() ? isReleased : endsDrag || input.WasPressed(Key::MouseLeft);
  if (endsDrag) isDraggingIn = false;
  const Ref<Body> body = carrier->Carried();
  if (!puts || needsMouseUp || !body) return;
  const std::optional<Vector3> floor = FloorUnderPointer();  // where the item may not have got to yet
  if (const PlaceObjectCallback place = PlacementCallback)
    place(floor ? carrier->PlaceAbove(*floor) : body->Position(), body->Rotation(), held);
  if (!carryingInventoryObject || !input.IsPointerFinger()) return;
  held->Deactivate();  // it would hang over the one that was put down until the finger is back
  marker->Hide();
  RemoveLocationHighlight();
}
