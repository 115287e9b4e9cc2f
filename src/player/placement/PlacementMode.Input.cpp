// What the pointer and the keys do while a room is decorated.
#include "player/placement/PlacementMode.h"
#include "core/space/RaycastUtil.h"
#include "engine/drawing/Camera.h"
#include "engine/drawing/Drawing.h"
#include "engine/drawing/effects/Outline.h"
#include "engine/input/Input.h"
#include "home/dens/DogDen.h"
#include "home/rooms/RoomBase.h"
#include "player/controls/MobileCtr.h"
#include "player/cursor/CursorController.h"
#include "player/hud/GUIManagerPens.h"
#include "player/placement/ObjectPlacementManager.h"
#include "player/placement/PlaceableObject.h"
#include "player/placement/PlacementGhost.h"
#include "player/placement/PlacementOverlay.h"

using CursorType = CursorController::CursorType;

static void AskForCursor(CursorType type) {
  if (const auto cursor = GlobalIfAny<CursorController>()) cursor->SetCursor(type);
}

static void SetLookOf(Ref<Object> thing, PlaceableObjectState state) {
  if (const auto placeable = thing ? thing->Get<PlaceableObject>() : nullptr) placeable->SetState(state);
}

void PlacementMode::HandlePlacementModeInput() {
  if (!currentPlacementRoom) return Exit();
  const auto hud = GlobalIfAny<GUIManagerPens>();
  const bool isFree = !hud || (!hud->IsPopupLockActive() && hud->WasFreeAllFrame());
  if (isFree && object->world.Get<Input>().TakePress(Key::Escape)) return GoBackAMode();

  const Gesture gesture = isFree ? ReadGesture() : Gesture();
  if (ghost) HandleDragging(gesture);
  else if (currentSubMode != SubMode::IDLE && currentSubMode != SubMode::EDIT_SELECTED) HandlePointing(gesture);

  overlay->object->Activate(currentSubMode != SubMode::IDLE);
  if (currentSubMode == SubMode::IDLE) return;
  const bool showsGhost = ghost && ghost->object->IsActive();
  MarkAsCovered(showsGhost ? ghost->Covered() : std::vector<Ref<Object>>());
  overlay->Paint(*currentPlacementRoom, showsGhost ? ghost->Footprint() : std::vector<Cell>(),
                 showsGhost && ghost->Fits());
}

PlacementMode::Gesture PlacementMode::ReadGesture() {
  const Input& input = object->world.Get<Input>();
  const auto flags = MobileCtr::Instance();
  const bool isReleased = input.WasReleased(Key::MouseLeft);
  const bool isThere = !input.IsPointerFinger() || input.IsDown(Key::MouseLeft) || isReleased;
  const bool isInRoom =
      isThere && !RaycastUtil::GlobalGUICheck(object->world) && !(flags && flags->IsPointerForCamera());
  if (input.WasPressed(Key::MouseLeft)) wasPressedInRoom = isInRoom;
  const bool putsWhenLifted = std::exchange(isDraggingIn, isDraggingIn && !isReleased) || input.IsPointerFinger();
  if (!isInRoom || (input.IsPointerFinger() && !wasPressedInRoom)) return {};

  const bool isPressed = input.WasPressed(Key::MouseLeft);
  return {.isInRoom = true,
          .isPressed = isPressed,
          .isHeld = input.IsDown(Key::MouseLeft),
          .putsDown = putsWhenLifted ? isReleased : isPressed};
}

// --- with an empty hand

void PlacementMode::HandlePointing(const Gesture& gesture) {
  Info info = gesture.isInRoom ? ObjectUnderPointer(currentSubMode == SubMode::PRUNE) : nullptr;
  const bool isMeant = aim.IsMeant(object->world.Get<Input>(), info ? info->objectRef : nullptr);
  if (currentSubMode == SubMode::DESTROY && !isMeant) info = nullptr;
  Highlight(info ? info->objectRef : nullptr);
  if (!info) return;

  if (currentSubMode == SubMode::PRUNE) {
    AskForCursor(CursorType::CLICKABLE);
    if (!gesture.isHeld) return;
    ObjectPlacementManager::RemovePlantManually(info, *currentPlacementRoom);
    Play("placement_remove_plant");
  } else if (currentSubMode == SubMode::DESTROY) {
    AskForCursor(CursorType::CLICKABLE);
    if (gesture.putsDown) DestroyObject(info);
  } else if (MayBeLifted(*info->objectRef)) {
    AskForCursor(CursorType::GRABBABLE);
    if (!gesture.isPressed) return;
    Play("placement_grab_object");
    SelectObject(info);
    ghost->GrabAt(object->world.Get<Input>().Pointer());
  } else {
    AskForCursor(CursorType::LOCKED_CLICKABLE);
    if (gesture.isPressed) Play("placement_grab_object_failure");
  }
}

/// Dogs and toys may be in the way, and so may the walls that the camera looks through: none of them counts.
PlacementMode::Info PlacementMode::ObjectUnderPointer(bool forPlants) const {
  World& world = object->world;
  const Ref<Camera> camera = world.Get<Drawing>().MainCamera();
  if (!camera) return nullptr;
  const auto [from, direction] = camera->RayThrough(world.Get<Input>().Pointer());
  static std::vector<Hit> results(1000);
  const size_t count = RaycastUtil::GoodRaycastAllNonAlloc(world, from, direction, results);

  Info nearest;
  float least = INFINITY;
  for (const Hit& hit : std::span(results).first(count)) {
    const Info info = currentPlacementRoom->GetPlacedObjectInfoForObject(&hit.object->Root(), forPlants);
    if (!info || hit.distance >= least) continue;
    nearest = info;
    least = hit.distance;
  }
  return nearest;
}

bool PlacementMode::MayBeLifted(const Object& thing) const {
  const auto placeable = thing.Get<PlaceableObject>();
  const auto den = thing.Get<DogDen>();
  return placeable && placeable->canBeMoved && (!placeable->isDen || (den && den->CanBeMovedManually()));
}

void PlacementMode::Highlight(Ref<Object> thing) {
  if (const Ref<Object> before = std::exchange(currentlyHighlightedObject, thing); before && before != thing) {
    SetLookOf(before, PlaceableObjectState::DEFAULT);
    if (const auto outline = before->Get<Outline>()) outline->Hide();
  }
  if (!thing) return;
  const bool isSelecting = currentSubMode == SubMode::SELECT;
  if (isSelecting && !MayBeLifted(*thing)) return SetLookOf(thing, PlaceableObjectState::INVALID_PLACEMENT);
  SetLookOf(thing, isSelecting ? PlaceableObjectState::SELECTED_FOR_MOVE : PlaceableObjectState::SELECTED_FOR_DELETE);
  thing->GetOrAdd<Outline>()->Show(outlineColor);
}

// --- with something in hand

void PlacementMode::HandleDragging(const Gesture& gesture) {
  const Input& input = object->world.Get<Input>();
  CheckScaleAndRotation();
  if (gesture.isInRoom) {
    ghost->FollowPointer(input.Pointer());
    AskForCursor(CursorType::GRABBING2D);
  }
  // A finger must see what its buttons do. Over what it has just put down, its blush would look like a refusal.
  if (ghost->copyCell != ghost->activeGridCell) ghost->copyCell.reset();
  ghost->object->Activate((gesture.isInRoom || input.IsPointerFinger()) && !ghost->copyCell);
  ghost->Show();

  const auto flags = MobileCtr::Instance();
  const bool isMoving = currentSubMode == SubMode::MOVE_SELECTED;
  if (flags && flags->RemoveHeldObject) {
    DestroyObject(currentlySelectedObject);
    if (ghost) SetSubMode(isMoving ? SubMode::SELECT : SubMode::IDLE);
  } else if (gesture.putsDown && ghost->Fits()) {
    Play("place_object");
    if (!isMoving) return PlaceCopy();
    PutDownSelected(false);
    SetSubMode(SubMode::SELECT);
  }
}

void PlacementMode::CheckScaleAndRotation() {
  const auto flags = MobileCtr::Instance();
  if (!flags || ghost->isPlant) return;
  if (flags->IncreaseHeldObjectScale || flags->DecreaseHeldObjectScale) {
    Play("placement_rotate_object");
    if (ghost->Scale(flags->IncreaseHeldObjectScale)) Play(flags->IncreaseHeldObjectScale ? "scale_up" : "scale_down");
  }
  if (flags->RotateHeldObjectRight || flags->RotateHeldObjectLeft) {
    Play("placement_rotate_object");
    ghost->Turn(flags->RotateHeldObjectRight);
  }
}

void PlacementMode::PlaceCopy() {
  RoomBase& room = *currentPlacementRoom;
  ghost->copyCell = ghost->activeGridCell;
  if (ghost->isPlant) {
    ObjectPlacementManager::PlacePlant(room, *ghost->entry, ghost->PlantCell(), nullptr, true);
  } else {
    ObjectPlacementManager::PlaceObjectManually(room, *ghost->entry, ghost->activeGridCell, ghost->rotationValue, false,
                                                ghost->currentScaleValue);
    object->world.Make(objectPlacementParticles, ghost->object->Position());
  }
  if (const Callback placed = OnObjectPlaced) placed();  // which may end the placing
}

void PlacementMode::MarkAsCovered(std::vector<Ref<Object>> things) {
  for (const Ref<Object>& thing : coveredObjects)
    if (std::ranges::count(things, thing) == 0) SetLookOf(thing, PlaceableObjectState::DEFAULT);
  coveredObjects = std::move(things);
  for (const Ref<Object>& thing : coveredObjects) SetLookOf(thing, PlaceableObjectState::SELECTED_FOR_DELETE);
}
