/*
 * Switches the home between standard, construction and placement mode, and between the sub-modes
 * of construction. SetConstructionMode leaves the old mode completely before it enters the new
 * one, and sets the hand and the music in between. A sub-mode exists only within construction
 * mode, and SetSubMode turns any other request into NONE. Once a frame the queued pipes get their
 * new ways, and placement mode gets its input.
 */
#include "home/construction/ConstructionManager.h"
#include "home/construction/BuildableObject.h"
#include "home/rooms/RoomBase.h"
#include "home/rooms/WallBase.h"
#include "player/camera/PenFocus.h"
#include "player/controls/MobileCtr.h"
#include "player/hand/ObjectGrabber.h"
#include "player/hud/GUIManagerPens.h"
#include "player/placement/ObjectPlacementManager.h"
#include "presentation/audio/MusicPlaylistController.h"
#include "presentation/audio/SFXOverlord.h"

void ConstructionManager::InitializeConstructionManager() {
  if (constructionHolderBlueprint) object->world.Make(constructionHolderBlueprint, Vector3{});
  SetConstructionMode(CurrentMode::STANDARD, std::nullopt, false, false);
  Log::Info("当前模式:" + NameOf(currentMode));
}

void ConstructionManager::EachFrame() {
  // Pipes are queued during the frame and worked off together here, so a pipe touched by several
  // changes is searched for only once.
  RebuildPipes();
  if (IsInPlacementMode()) ObjectPlacementManager::HandlePlacementModeInput();
}

// --- modes

void ConstructionManager::SetConstructionMode(CurrentMode newMode, std::optional<uint64_t> roomUID, bool playEntrySound,
                                              bool playExitSound) {
  const Ref<RoomBase> room = roomUID ? GetRoomForUID(*roomUID) : nullptr;
  // Refused before anything is left, so the current mode goes on undisturbed.
  if (newMode == CurrentMode::PLACEMENT && !room) return Log::Error("There is no room to decorate.");

  // Whoever is told on the way out finds the home in play.
  const CurrentMode oldMode = std::exchange(currentMode, CurrentMode::STANDARD);
  if (oldMode == CurrentMode::PLACEMENT) ObjectPlacementManager::OnExitPlacementMode();
  if (oldMode == CurrentMode::CONSTRUCTION) OnExitConstructionMode(playExitSound);

  currentMode = newMode;
  if (const auto hand = GlobalIfAny<ObjectGrabber>()) {
    // The manager's own lock is lifted first and set again only if the new mode is not the
    // standard one.
    hand->EnableGrabber(LockReason::CONSTRUCTION_MANAGER);
    if (!IsInStandardMode()) hand->DisableGrabber(LockReason::CONSTRUCTION_MANAGER);
  }
  if (const auto music = object->world.Get<SFXOverlord>().playlistController) {
    // Setting standard mode while it already holds leaves the music alone. Placement always asks
    // for its music, construction only if the entry sound is wanted.
    if (IsInStandardMode() && oldMode != newMode) music->OnExitPlacementBuildingMode();
    else if (IsInPlacementMode() || (IsInConstructionMode() && playEntrySound)) music->OnEnterPlacementBuildingMode();
  }
  if (IsInConstructionMode()) OnEnterConstructionMode(playEntrySound);
  else if (IsInPlacementMode()) OnEnterPlacementMode(*room);
  else if (const auto GUI = GlobalIfAny<GUIManagerPens>()) GUI->OnPlayMode();
}

void ConstructionManager::OnEnterConstructionMode(bool playSounds) {
  if (playSounds && subMode == SubMode::NONE) PlaySound("buildModeEnter");
  if (const auto GUI = GlobalIfAny<GUIManagerPens>()) GUI->OnBuildMode();
  if (const auto camera = PenFocus::Of(object->world)) camera->OnEnterConstructionMode(playSounds);
  SetSubMode(SubMode::STANDARD);
}

void ConstructionManager::OnExitConstructionMode(bool playSounds) {
  // Asked before the sub-mode is reset, because after SetSubMode this condition could no longer
  // hold.
  if (playSounds && subMode != SubMode::NONE) PlaySound("playModeEnter");
  SetSubMode(SubMode::NONE);
  if (const auto camera = PenFocus::Of(object->world)) camera->OnExitConstructionMode(playSounds);
}

void ConstructionManager::OnEnterPlacementMode(RoomBase& room) {
  ObjectPlacementManager::OnEnterPlacementMode(room, true);
  lastFocusedRoom = room.object;
  if (const auto camera = PenFocus::Of(object->world)) camera->SetLastFocusedRoom(room.object, true, false);
  if (const auto GUI = GlobalIfAny<GUIManagerPens>()) GUI->OnPlacementMode();
}

// Relies on currentMode being set already, which is why SetConstructionMode changes it before it
// calls OnEnterConstructionMode. The listeners are told even if the sub-mode stays the same.
void ConstructionManager::SetSubMode(SubMode newSubMode) {
  const SubMode oldSubMode = std::exchange(subMode, IsInConstructionMode() ? newSubMode : SubMode::NONE);
  if (const auto camera = PenFocus::Of(object->world)) {
    if (subMode == SubMode::NEW_ROOM_SELECTION) camera->BlurBG();
    else if (oldSubMode == SubMode::NEW_ROOM_SELECTION) camera->UnblurBG();
  }
  MobileCtr::TakePointerFromCamera();
  subModeEntered(subMode);
}

void ConstructionManager::BuildSpecificRoom(const BuildableObject* roomToBuild) {
  if (!roomToBuild || roomToBuild->buildCategory != BuildCategory::PEN || !CanPlaceMoreRooms()) return;
  // Set before the sub-mode changes, so that listeners of subModeEntered already find the chosen
  // room.
  currentBuildableObject = roomToBuild;
  SetSubMode(SubMode::NEW_ROOM_BUILDING);
}

// --- the camera

void ConstructionManager::FocusRoom(Ref<Object> room, bool playSound) {
  lastFocusedRoom = room;
  if (const auto camera = PenFocus::Of(object->world)) camera->SetLastFocusedRoom(room, true, playSound);
}

// An object fades only if it belongs to a room and the wall found for it allows fading. Null gives
// false.
bool ConstructionManager::ShouldObjectFadeOut(Ref<Object> obj) {
  const Ref<WallBase> wall = IsRoom(obj) ? obj->GetAbove<WallBase>() : nullptr;
  return wall && wall->canFade;
}
