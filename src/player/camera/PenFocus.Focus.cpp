// What the camera looks at: rooms, dens and things that it follows.
#include "player/camera/PenFocus.h"
#include "core/space/BoundingBoxComponent.h"
#include "dog/body/head/MouthController.h"
#include "engine/cameras/CameraCollision.h"
#include "engine/cameras/OrbitCamera.h"
#include "engine/scene/Scene.h"
#include "home/dens/DenInteriorManager.h"
#include "home/dens/DogDen.h"
#include "player/camera/FocusPlaces.h"
#include "player/hud/GUIManagerPens.h"

void PenFocus::SetLastFocusedRoom(Ref<Object> room, bool refocusAllowed, bool playSound) {
  if (room == lastFocusedRoom && !refocusAllowed && !HasLeftRoom()) return;
  if (room) SetRoomFocus(room, playSound);
  else ClearLastFocusedRoom();
}

void PenFocus::SetLastFocusedRoom(uint64_t roomUID, bool refocusAllowed, bool playSound) {
  SetLastFocusedRoom(FocusPlaces::RoomWithUID(roomUID), refocusAllowed, playSound);
}

void PenFocus::ClearLastFocusedRoom() {
  ClearPenFocus();
  lastFocusedRoom = nullptr;
}

void PenFocus::RefreshRoomFocus() {
  if (lastFocusedRoom) SetRoomFocus(lastFocusedRoom, false);
}

void PenFocus::ReturnToRoom() {
  if (lastFocusedRoom && HasLeftRoom()) SetRoomFocus(lastFocusedRoom, true);
}

void PenFocus::SetRoomFocus(Ref<Object> room, bool playSound) {
  if (room) lastFocusedRoom = room;
  const bool wasInDen = !exteriorCamMode;
  if (followCam) ClearFollowCam(true, false, false);
  if (!exteriorCamMode) SetModeDenExterior();
  SetBlend(wasInDen);
  penFocusCam = true;
  SetUpRoomCamera(room);
  if (playSound) Play("pen_focus");
}

void PenFocus::SetUpRoomCamera(Ref<Object> room) {
  const Ref<Object> interior = room && room->Get<DogDen>() ? DenInteriorManager::GetInteriorForDen(room) : nullptr;
  const Ref<Object> focus = FocusPlaces::CentredFocusOf(interior ? interior : room);
  if (!focus) return;
  if (interior) {
    SetModeDenInterior(interior);
    SetBlend(true);
  }
  currentFocusTransform = focus;
  focusWay = {};
  modularZoomAllowed = true;
  roomOrbits.SwitchTo(focus);
  if (!roomOrbits.current) return;
  roomOrbits.current->horizontal.value = defaultXAxisValue + focus->Rotation().Angles().y;  // a den's mouth is in front
  roomOrbits.current->vertical.value = defaultYAxisValue;
}

void PenFocus::ClearPenFocus() {
  penFocusCam = false;
  currentFocusTransform = nullptr;
  roomOrbits.SwitchOff();
}

/// Whether the player has moved on from the room that was focused last, or away from it.
bool PenFocus::HasLeftRoom() const {
  if (followCam || !exteriorCamMode || !currentFocusTransform) return false;
  const auto box = currentFocusTransform->Root().Get<BoundingBoxComponent>();
  return IsZoomedOut() || (box && !box->IsPointInsideBox(currentFocusTransform->Position()));
}

Ref<Object> PenFocus::GetFocusedRoom() const {
  return !currentFocusTransform || followCam || IsZoomedOut() ? nullptr : &currentFocusTransform->Root();
}

Ref<Object> PenFocus::GetRoomForFocusedObject() const {
  return FocusPlaces::RoomOf(currentFollowTarget);
}

Vector3 PenFocus::GetFocusPos() const {
  const Ref<Object> focus = currentFollowTarget ? currentFollowTarget : currentFocusTransform;
  return focus ? focus->Position() : Vector3{};
}

bool PenFocus::IsZoomedOut() const {
  return constructionMode || (!followCam && roomOrbits.targetRadius > focusZoomDepth);
}

// --- following

bool PenFocus::IsCameraFollowingObject(Ref<Object> obj) const {
  return obj && currentFollowTarget && &obj->Root() == &currentFollowTarget->Root();
}

void PenFocus::RequestFollowCam(Ref<Object> target, bool forceInDen) {
  if (!target || IsCameraFollowingObject(target) || FocusPlaces::IsHidden(target->Root())) return;
  if (const auto hud = GlobalIfAny<GUIManagerPens>()) hud->LeaveBuildMode();
  Play("dogFocusEnter");
  const Ref<OrbitCamera> before = ActiveOrbits().current;
  followCam = true;
  currentFollowTarget = target;
  followOrbits.SwitchTo(target);
  if (before && followOrbits.current) {  // from the side from which the player was looking
    followOrbits.current->horizontal.value = before->horizontal.value;
    followOrbits.current->vertical.value = before->vertical.value;
  }
  const auto mouth = target->Root().Get<MouthController>();
  const Ref<Object> held = mouth ? mouth->GetCarriedObject() : nullptr;
  if (held) Log::Info("添加忽略的tag" + held->Root().tag);
  IgnoreTag(held ? held->Root().tag : "");
  const bool isInDen = forceInDen || FocusPlaces::DenOccupiedBy(target->Root());
  SetBlend(isInDen == exteriorCamMode);
  if (isInDen && exteriorCamMode) SetModeDenInterior();
  else if (!isInDen && !exteriorCamMode) SetModeDenExterior();
}

void PenFocus::ClearFollowCam(bool fromRoomFocus, bool playSounds, bool playPenFocusSound) {
  if (followCam && playSounds) Play("dogFocusExit");
  const Ref<Object> target = std::exchange(currentFollowTarget, nullptr);
  followCam = false;
  followOrbits.SwitchOff();
  if (fromRoomFocus) return;
  if (exteriorCamMode) {
    Ref<Object> room = FocusPlaces::RoomOf(target);
    if (!room) room = lastFocusedRoom ? lastFocusedRoom : FocusPlaces::RoomWithUID(0);
    SetRoomFocus(room, playPenFocusSound);
  } else if (const Ref<Object> den = target ? FocusPlaces::DenOccupiedBy(target->Root()) : nullptr) {
    FocusOnDen(den);
  } else {
    ClearDenFocus();
  }
}

void PenFocus::RequestCocoonHatchCam(Ref<Object> cocoon) {
  FocusPlaces::Select(cocoon);
  RequestFollowCam(FocusPlaces::FollowPointOf(cocoon));
  if (followCam) SetOrbitalRadius(followOrbits.defaultRadius * 1.25f);
}

void PenFocus::OnObjectGrabbed(Ref<Object> dog, Ref<Object> grabbed) {
  if (!IsCameraFollowingObject(dog)) return;
  Log::Info("添加忽略掉tag 222：" + grabbed->Root().tag);
  IgnoreTag(grabbed->Root().tag);
}

void PenFocus::OnObjectDropped(Ref<Object> dog) {
  if (IsCameraFollowingObject(dog)) IgnoreTag("");
}

void PenFocus::IgnoreTag(const std::string& tag) {
  if (const auto collision = followOrbits.current ? followOrbits.current->object->Get<CameraCollision>() : nullptr)
    collision->ignoredTag = tag;
}

void PenFocus::SnapCamera(Vector3 delta) {
  if (const Ref<OrbitCamera> orbit = ActiveOrbits().current) orbit->Warp(delta);
}

// --- dens

void PenFocus::OnDogEnterDen(Ref<Object> dog, Vector3 delta) {
  if (IsCameraFollowingObject(dog)) SetModeDenInterior(nullptr, delta);
}

void PenFocus::OnDogExitDen(Ref<Object> dog, Vector3 delta) {
  if (IsCameraFollowingObject(dog)) SetModeDenExterior(delta);
}

void PenFocus::ClearDenFocus() {
  if (followCam) ClearFollowCam();
  if (exteriorCamMode && currentFocusTransform) return;
  const Ref<Object> room = FocusPlaces::RoomOf(lastFocusedRoom);
  if (room) return SetRoomFocus(room, true);
  SetModeDenExterior();
  ClearLastFocusedRoom();
}

void PenFocus::SetModeDenInterior(Ref<Object> interior, std::optional<Vector3> delta) {
  exteriorCamMode = false;
  camera->clear = Camera::Clear::Color;
  camera->background = {0, 0, 0, 1};
  SetFarClip(interiorCameraFarClipPos);
  if (delta) SnapCamera(*delta);
  if (const Ref<Object> focus = FocusPlaces::CentredFocusOf(interior)) interiorCamCenterPos = focus->Position();
  if (const auto hud = GlobalIfAny<GUIManagerPens>()) hud->OnEnterDenInterior();
  Play("denFocusEnter");
}

void PenFocus::SetModeDenExterior(std::optional<Vector3> delta) {
  if (!std::exchange(exteriorCamMode, true)) Play("denFocusExit");
  camera->clear = Camera::Clear::Sky;
  SetFarClip(exteriorCameraFarClipPos);
  if (delta) SnapCamera(*delta);
  if (const auto hud = GlobalIfAny<GUIManagerPens>()) hud->OnExitDenInterior();
}

void PenFocus::SetFarClip(float far) {
  for (const Ref<OrbitCamera>& orbit : {roomOrbits.current, roomOrbits.other, followOrbits.current, followOrbits.other})
    if (orbit) orbit->far = far;
}
