#include "player/placement/PlacementMode.h"

#include "engine/canvas/Pointer.h"
#include "engine/input/Input.h"
#include "engine/scene/World.h"
#include "engine/sound/Sound.h"
#include "home/construction/ConstructionManager.h"
#include "home/dens/DogDen.h"
#include "home/rooms/RoomBase.h"
#include "player/controls/MobileCtr.h"
#include "player/hud/GUIManagerPens.h"
#include "player/placement/ObjectPlacementManager.h"
#include "player/placement/PlaceableObject.h"
#include "player/placement/PlacementGhost.h"
#include "player/placement/PlacementOverlay.h"
#include "presentation/terms/Terms.h"
#include "progression/tutorial/TutorialController.h"

COMPONENT(PlacementMode)

// --- what the home and the HUD ask of it

void ObjectPlacementManager::OnEnterPlacementMode(RoomBase& room, bool playSounds) {
  PlacementMode::Enter(room, playSounds);
}

void ObjectPlacementManager::OnExitPlacementMode() {
  if (const auto mode = PlacementMode::Current()) mode->Exit();
}

void ObjectPlacementManager::HandlePlacementModeInput() {
  if (const auto mode = PlacementMode::Current()) mode->HandlePlacementModeInput();
}

bool ObjectPlacementManager::IsInPlacementMode() {
  return bool(PlacementMode::Current());
}

void ObjectPlacementManager::ReturnToIdle() {
  if (const auto mode = PlacementMode::Current()) mode->SetSubMode(PlacementMode::SubMode::IDLE);
}

// --- coming and going

void PlacementMode::Enter(RoomBase& room, bool playSounds) {
  if (current) current->Exit();
  ObjectPlacementManager::InitializeGrids(room);
  current = room.object->world.Make(Template("player/placement/PlacementMode"))->Get<PlacementMode>();
  current->currentPlacementRoom = &room;
  if (playSounds) current->Play("placementModeEnter");
}

void PlacementMode::Exit() {
  LeaveSubMode();
  object->Remove();
}

void PlacementMode::Play(const char* sound) const {
  object->world.Get<Sound>().Play(sound);
}

void PlacementMode::LeaveSubMode() {
  Highlight(nullptr);
  MarkAsCovered({});
  if (currentSubMode == SubMode::MOVE_SELECTED) PutDownSelected(true);
  if (currentSubMode == SubMode::EDIT_SELECTED && currentlySelectedObject && currentlySelectedObject->objectRef)
    currentlySelectedObject->objectRef->Get<PlaceableObject>()->editEndEvents();
  currentlySelectedObject = nullptr;
  OnObjectPlaced = nullptr;
  if (!ghost) return;
  ghost->object->Remove();
  if (TutorialController::IsTutorialActive()) TutorialController::OnPlacementEnd();
}

void PlacementMode::SetSubMode(SubMode newMode) {
  LeaveSubMode();
  currentSubMode = newMode;
  MobileCtr::TakePointerFromCamera();
}

void PlacementMode::GoBackAMode() {
  if (currentSubMode != SubMode::IDLE) return SetSubMode(SubMode::IDLE);
  if (const auto construction = Global<ConstructionManager>())
    construction->SetConstructionMode(ConstructionManager::CurrentMode::CONSTRUCTION);
}

// --- things in hand

void PlacementMode::StartPlacing(const RoomCustomizationObject& entry, bool isPlant, Callback onObjectPlaced) {
  SetSubMode(SubMode::PLACE);
  ghost = PlacementGhost::OfNewThing(*currentPlacementRoom, entry, isPlant);
  OnObjectPlaced = std::move(onObjectPlaced);
  wasPressedInRoom = isDraggingIn = object->world.Get<Input>().IsDown(Key::MouseLeft);
  Play("placement_new_object_selected");
  if (TutorialController::IsTutorialActive()) TutorialController::OnPlacementStart(entry);
}

void PlacementMode::SelectObject(const Info& info, SubMode mode) {
  if (!info || !info->objectRef) return Log::Error("Attempting to move the selected object but none exists.");
  SetSubMode(mode);
  currentlySelectedObject = info;
  if (mode == SubMode::EDIT_SELECTED) return info->objectRef->Get<PlaceableObject>()->editStartEvents();
  ObjectPlacementManager::LiftObject(info, *currentPlacementRoom);
  ghost = PlacementGhost::OfPlacedThing(*currentPlacementRoom, *info);
  if (TutorialController::IsTutorialActive()) TutorialController::OnPlacementStart(*info->customizationRef);
}

void PlacementMode::PutDownSelected(bool whereItWas) {
  const Info info = std::exchange(currentlySelectedObject, nullptr);
  if (!info || !info->objectRef) return;
  if (!currentPlacementRoom) return info->objectRef->Remove();
  RoomBase& room = *currentPlacementRoom;
  if (whereItWas) ObjectPlacementManager::PutDownObject(info, room, info->gridPos, info->rotationValue, info->scale);
  else
    ObjectPlacementManager::PutDownObject(info, room, ghost->activeGridCell, ghost->rotationValue,
                                          ghost->currentScaleValue);
  object->world.Make(objectPlacementParticles, info->objectRef->Position());
}

// --- removing

void PlacementMode::DestroyObject(Info info) {
  if (!info || !info->objectRef) return;
  if (info->objectRef->Get<DogDen>()) ShowDestructionPopupForDen(info);
  else FinalizeDestroy(info);
}

void PlacementMode::FinalizeDestroy(const Info& info) {
  if (!info->objectRef || !currentPlacementRoom) return;
  Play("placement_destroy_object");
  object->world.Make(objectDestructionParticles, (ghost ? ghost->object : &*info->objectRef)->Position());
  ObjectPlacementManager::RemoveObjectManually(info, *currentPlacementRoom);
  object->world.Get<Pointer>().EndDoubleClick();
}

void PlacementMode::ShowDestructionPopupForDen(const Info& info) {
  SetSubMode(SubMode::SELECT);
  const auto hud = GlobalIfAny<GUIManagerPens>();
  if (!hud) return;
  const Ref<PlacementMode> self = this;
  const auto ConfirmDestruction = [self, info] {
    if (!self) return;
    self->FinalizeDestroy(info);
    self->SetSubMode(SubMode::DESTROY);
  };
  const auto CancelDestruction = [self] {
    if (self) self->SetSubMode(SubMode::SELECT);
  };
  const char* body = info->objectRef->Get<DogDen>()->IsCompleted() ? "GUI/ GUI_PLCMNT_DENWARNING_BODY"
                                                                   : "GUI/ GUI_PLCMNT_DIRTPATCHWARNING_BODY";
  hud->RequestGenericPopup(TextOfTerm("GUI/ GUI_PLCMNT_DENWARNING_HEADER"), TextOfTerm(body), ConfirmDestruction,
                           CancelDestruction, false);
}

// --- the whole room

void PlacementMode::ApplyCarpetToRoom(const RoomCustomizationObject& carpet) {
  currentPlacementRoom->ApplyCarpet(&carpet);
  Play("place_carpet");
}

void PlacementMode::ApplyWallpaperToRoom(const RoomCustomizationObject& wallpaper) {
  currentPlacementRoom->ApplyWallpaper(&wallpaper);
  Play("place_wallpaper");
}

void PlacementMode::ShowMassCleanPopup() {
  const auto ConfirmMassClean = [room = currentPlacementRoom] {
    if (room) room->MassClean();
  };
  if (const auto hud = GlobalIfAny<GUIManagerPens>())
    hud->RequestGenericPopup(TextOfTerm("GUI/ GUI_PLCMNT_CLEANINGHEADER"), TextOfTerm("GUI/GUI_PLCMNT_CLEANINGBODY"),
                             ConfirmMassClean, {}, true);
}
