// How the player moves the camera. All of it goes by real time, or by the pointer's travel.
#include "player/camera/PenFocus.h"
#include "core/space/RaycastUtil.h"
#include "engine/cameras/OrbitCamera.h"
#include "engine/canvas/Pointer.h"
#include "engine/input/Input.h"
#include "engine/scene/Scene.h"
#include "home/construction/ConstructionManager.h"
#include "home/rooms/RoomBase.h"
#include "persistence/settings/GameControls.h"
#include "player/camera/FocusRange.h"
#include "player/controls/MobileCtr.h"
#include "player/cursor/CursorController.h"
#include "player/hand/ObjectGrabber.h"

static void ShowCameraCursor(CursorController::CursorType type) {
  if (const auto cursor = GlobalIfAny<CursorController>()) cursor->SetCursor(type);
}

static float Between(int value, int more, int less) {
  return float((value == more) - (value == less));
}

static Vector3 ClampToBox(Vector3 point, const Box& box) {
  return Most(box.Low(), Least(box.High(), point));
}

/// What of a way is gone in that time, so that each move eases in and out. The rest is left.
static Vector3 PartOfWay(Vector3& way, float seconds) {
  const Vector3 before = way;
  way = way * std::exp(-12 * seconds);
  return before - way;
}

void PenFocus::MoveByHand(const MobileCtr& flags) {
  static constexpr float turnButtonSpeed = 400;  // pixels a second, as if they were dragged
  using enum CursorController::CursorType;
  currentRotationIconBuffer = std::max(currentRotationIconBuffer - FrameSeconds(), 0.f);
  const Vector3 keys = MoveButtonVector(flags), dragged = DraggedWay(flags);
  if (!followCam) {
    const Vector3 right = object->Rotation() * Vector3{1, 0, 0}, up{0, 1, 0};
    MoveFocus((right * keys.x + up * keys.y + Cross(right, up) * keys.z) * keySpeedXZ,
              IsInputAllowed() ? dragged : Vector3{});
  }
  if (!IsInputAllowed()) return;

  if (flags.isDraggingCamera && flags.CameraPanMode) {
    ShowCameraCursor(followCam ? CAMERA_DRAG_LOCKED : CAMERA_DRAG);
  } else if (flags.isDraggingCamera && flags.CameraRotateMode) {
    if (currentRotationIconBuffer <= 0) ShowCameraCursor(CAMERA_ROTATE);
    Turn(flags.cameraDrag);
  }
  const Vector2 turning{Between(flags.CamRLR, 4, 3), Between(flags.CamRTD, 1, 2)};
  if (turning != Vector2{}) Turn(turning * turnButtonSpeed * object->world.clock.realFrame);

  Orbits& orbits = ActiveOrbits();
  static constexpr float moment = 0.005f;  // in which a button goes a part of a notch
  const float notch = followCam       ? orbits.zoomSpeed * moment * GameControls::scrollDeltaMultiplier
                      : IsZoomedOut() ? modularZoomDepth
                                      : focusedZoomDepth;
  float nearer = ZoomRequest(flags, notch, orbits.zoomSpeed);
  if (followCam) nearer += keys.z * orbits.zoomSpeed;
  const auto hand = GlobalIfAny<ObjectGrabber>();
  if (nearer == 0 || (!followCam && !modularZoomAllowed) || (hand && hand->IsHoldingObject())) return;
  if (hand) hand->DeactivateIndicator();
  orbits.Zoom(-nearer);
}

void PenFocus::MoveConstructionCamera(const MobileCtr& flags) {
  const Vector3 keys = MoveButtonVector(flags), dragged = DraggedWay(flags);
  if (!constructionCamA || !IsInputAllowed()) return;
  Object& view = *constructionCamA->object;
  const Vector3 now = view.Position() + dragged;
  const Vector3 wanted = now + constructionWay + Vector3{keys.x, keys.z, 0} * keySpeedXZConstruction;
  const Vector3 allowed = ClampToBox(wanted, {{}, camBoundsConstruction});
  constructionWay = Vector3{allowed.x, allowed.y, view.Position().z} - now;
  view.SetPosition(now + PartOfWay(constructionWay, object->world.clock.realFrame));

  const float nearer = ZoomRequest(flags, focusedZoomDepth, roomOrbits.zoomSpeed);
  constructionSizeTarget = std::clamp(constructionSizeTarget - nearer, minConstructionSize, maxConstructionSize);
  camera->size = Mix(constructionSizeTarget, camera->size, std::exp(-12 * object->world.clock.realFrame));
}

/// To the right, up and forward, times the seconds for which the buttons have acted at full speed in this frame.
Vector3 PenFocus::MoveButtonVector(const MobileCtr& flags) {
  const Vector3 direction{Between(flags.CamTDLR, 4, 3), Between(flags.CamTDLR, 1, 2),
                          Between(flags.CamForwardOrBack, 1, 2)};
  if (direction == Vector3{} || !IsInputAllowed()) {
    movementKeyDownTimer = 0;
    return {};
  }
  const auto CoveredBy = [ramp = movementKeyCurveTimer](float t) { return t < ramp ? t * t / ramp / 2 : t - ramp / 2; };
  const float before = CoveredBy(movementKeyDownTimer);
  movementKeyDownTimer += object->world.clock.realFrame;
  return direction * (CoveredBy(movementKeyDownTimer) - before);
}

/// How far the camera has to go in this frame, so that what the pointer has taken hold of stays under it.
Vector3 PenFocus::DraggedWay(const MobileCtr& flags) {
  if (!flags.isDraggingCamera || !flags.CameraPanMode) {
    dragDepth.reset();
    return {};
  }
  const Vector2 now = object->world.Get<Input>().Pointer(), before = now - flags.cameraDrag;
  if (!dragDepth) {
    const Camera::Ray ray = camera->RayThrough(before);
    Hit hits[32];
    const size_t count = RaycastUtil::StageRaycastAllNonAlloc(object->world, ray.from, ray.direction, 500, hits);
    const auto held = RaycastUtil::GetClosestHitIgnoringObjects({hits, count}, ray.from);
    dragDepth = camera->WorldToScreen(held ? held->point : GetFocusPos()).z;
  }
  return camera->ScreenToWorld({before.x, before.y, *dragDepth}) - camera->ScreenToWorld({now.x, now.y, *dragDepth});
}

/// What is dragged stays under the pointer. All else eases in and out, also the way back from where it may not stay.
void PenFocus::MoveFocus(Vector3 byKeys, Vector3 dragged) {
  if (!currentFocusTransform) return;
  const Vector3 now = currentFocusTransform->Position() + dragged;
  focusWay = NearestAllowedFocus(now + focusWay + byKeys) - now;
  if (focusWay.Length() < 0.001f && dragged == Vector3{}) return;
  const Vector3 next = now + PartOfWay(focusWay, object->world.clock.realFrame);
  currentFocusTransform->SetPosition(next);
  if (exteriorCamMode) FocusOnRoomAround(next);
}

Vector3 PenFocus::NearestAllowedFocus(Vector3 point) const {
  if (!exteriorCamMode) return ClampToBox(point, {interiorCamCenterPos, camBoundsInterior});
  const auto construction = GlobalIfAny<ConstructionManager>();
  const Vector3 margin = homeMargin * (roomOrbits.radius / roomOrbits.defaultRadius);
  return ClampToBox(construction ? FocusRange::Nearest(point, margin, *construction) : point, {{}, camBounds});
}

/// The view has wandered into another room, which is the focused one from now on. Nothing moves by that.
void PenFocus::FocusOnRoomAround(Vector3 point) {
  const auto construction = GlobalIfAny<ConstructionManager>();
  if (!construction || !construction->IsInStandardMode()) return;
  const std::optional<uint64_t> uid = construction->GetRoomUIDForPosition(point);
  const Ref<RoomBase> room = uid ? construction->GetRoomForUID(*uid) : nullptr;
  if (!room || room->object == lastFocusedRoom) return;
  lastFocusedRoom = room->object;
  currentFocusTransform = room->focusTransform;
  currentFocusTransform->SetPosition(point);
  roomOrbits.current->Watch(currentFocusTransform);
}

void PenFocus::Turn(Vector2 pixels) {
  const Ref<OrbitCamera> orbit = ActiveOrbits().current;
  if (!orbit) return;
  const Vector2 window = object->world.Get<Input>().windowSize;
  orbit->horizontal.isInverted = xAxisInverted;
  orbit->vertical.isInverted = yAxisInverted;
  orbit->Turn(Vector2{pixels.x / window.x, pixels.y / window.y} * camSensitivity);
}

/// How many metres nearer the wheel and the zoom buttons ask for in this frame.
float PenFocus::ZoomRequest(const MobileCtr& flags, float notchMetres, float buttonSpeed) const {
  World& world = object->world;
  const bool isWheelFree = !IsScrollingLocked() && !world.Get<Pointer>().IsOverInterface();
  const float notches = isWheelFree ? GameControls::Zoom(world.Get<Input>().Axis("Mouse ScrollWheel")) * 10 : 0;
  return notches * notchMetres + float(flags.CamZoom) * buttonSpeed * world.clock.realFrame;
}
