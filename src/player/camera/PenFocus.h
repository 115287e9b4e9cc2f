#pragma once
#include "core/util/LockSet.h"
#include "engine/scene/Object.h"

class Camera;
class CameraDirector;
class MobileCtr;
class OrbitCamera;
class VirtualCamera;

/// Decides what the main camera, on which it sits, looks at: a room, a den's interior, something that it follows, or
/// the whole home while that is being built. Each view is a virtual camera. The player's moves change the focus, the
/// angles and the radius of these, never the main camera itself.
class PenFocus : public Component {
 public:
  /// The main camera's; none in a scene whose camera has none.
  static Ref<PenFocus> Of(World& world);

  // --- rooms and dens

  /// No room clears the focus.
  void SetLastFocusedRoom(Ref<Object> room, bool refocusAllowed = true, bool playSound = true);
  void SetLastFocusedRoom(uint64_t roomUID, bool refocusAllowed = true, bool playSound = true);
  void ClearLastFocusedRoom();
  void RefreshRoomFocus();
  /// Only when the player has moved away from it, or has zoomed out.
  void ReturnToRoom();
  void FocusOnDen(Ref<Object> den) { SetLastFocusedRoom(den); }
  void ClearDenFocus();

  /// None while it follows something or is zoomed out.
  Ref<Object> GetFocusedRoom() const;
  Ref<Object> GetLastFocusedRoom() const { return lastFocusedRoom; }
  /// The room in which what it follows is.
  Ref<Object> GetRoomForFocusedObject() const;
  Vector3 GetFocusPos() const;
  bool IsZoomedOut() const;
  bool IsCamModeExterior() const { return exteriorCamMode; }
  bool HasFocus() const { return followCam || penFocusCam; }

  // --- following

  void RequestFollowCam(Ref<Object> target, bool forceInDen = false);
  void ClearFollowCam(bool fromRoomFocus = false, bool playSounds = true, bool playPenFocusSound = true);
  void RequestCocoonHatchCam(Ref<Object> cocoon);
  bool FollowCamActive() const { return bool(currentFollowTarget); }
  Ref<Object> GetFollowTarget() const { return currentFollowTarget; }
  bool IsCameraFollowingObject(Ref<Object> obj) const;
  /// What a dog has in its mouth never counts as something that hides it.
  void OnObjectGrabbed(Ref<Object> dog, Ref<Object> grabbed);
  void OnObjectDropped(Ref<Object> dog);
  /// A dog has been moved that far, into an interior or out of it.
  void OnDogEnterDen(Ref<Object> dog, Vector3 delta);
  void OnDogExitDen(Ref<Object> dog, Vector3 delta);
  /// What it looks at has jumped.
  void SnapCamera(Vector3 delta);

  // --- other views

  void OnEnterConstructionMode(bool playSounds);
  void OnExitConstructionMode(bool playSounds);
  void EnableTutorialCam1();
  void DisableTutorialCams();
  /// Glides there. It shows only while no virtual camera is on, as those win.
  void RequestMoveToTarget(Vector3 position, Quaternion rotation, bool slerp);
  void RequestReturnToDefault() { RequestMoveToTarget(defaultPos, {}, true); }
  /// For views that are chosen by chance: at once, and to stay.
  void SetOrbitalRadius(float radius);
  bool autoSpin = false;  // the room camera circles by itself

  // --- what the player may do, and how

  /// Takes a lock, or gives it back.
  void SetInputAllowed(bool val, LockReason reason);
  bool IsInputAllowed() const { return !inputLocks.IsLocked(); }
  /// While anybody holds such a lock, the wheel does not move the camera.
  void LockScrolling() { ++scrollLocks; }
  void UnlockScrolling() { scrollLocks = std::max(scrollLocks - 1, 0); }
  bool IsScrollingLocked() const { return scrollLocks > 0; }
  /// Whether a room can be zoomed. The room is remembered, not focused.
  void EnableModularZoom(Ref<Object> room = nullptr);
  void DisableModularZoom() { modularZoomAllowed = false; }
  /// The button that has tossed something does not show the turning cursor at once.
  void EnableRotationIconBuffer() { currentRotationIconBuffer = rotationIconBufferTimer; }

  void UpdateXCamInversion(bool isInverted) { xAxisInverted = isInverted; }
  void UpdateYCamInversion(bool isInverted) { yAxisInverted = isInverted; }
  bool IsXCamInverted() const { return xAxisInverted; }
  bool IsYCamInverted() const { return yAxisInverted; }
  /// As a slider has it: 0 to 1.
  void SetCamSensitivity(float value);
  float GetCamSensitivity() const;
  void SetDefaultCamSensitivity() { camSensitivity = 1; }

  // --- blur

  void BlurBG();
  void UnblurBG();
  void BlurUI();
  void UnblurUI();
  bool IsBlurActive() const;

  void Created() override;
  void EachFrame() override;

 private:
  /// Two cameras that take turns, so that each new view blends in from the old one.
  struct Orbits {
    Ref<OrbitCamera> current, other;
    int lowPriority = 0, highPriority = 0;
    float minRadius = 1, maxRadius = 100;
    float smoothingSpeed = 250;  // the most that the radius changes in a second
    float zoomSpeed = 50;        // metres a second, by a button
    FIELDS(current, other, lowPriority, highPriority, minRadius, maxRadius, smoothingSpeed, zoomSpeed)

    float defaultRadius = 0, radius = 0, targetRadius = 0;
    void Prepare();
    void SwitchTo(Ref<Object> target);
    void SwitchOff();
    void Zoom(float metresFarther);
    void EaseRadius(float seconds);
  };

  Orbits& ActiveOrbits() { return followCam ? followOrbits : roomOrbits; }
  void SetRoomFocus(Ref<Object> room, bool playSound);
  void SetUpRoomCamera(Ref<Object> room);
  void ClearPenFocus();
  bool HasLeftRoom() const;
  void LeaveLastRoom();
  void SetModeDenInterior(Ref<Object> interior = nullptr, std::optional<Vector3> delta = {});
  void SetModeDenExterior(std::optional<Vector3> delta = {});
  void SetFarClip(float far);
  void IgnoreTag(const std::string& tag);
  void SetBlend(bool isCut);
  void Play(const char* sound) const;

  void MoveByHand(const MobileCtr& flags);
  void MoveConstructionCamera(const MobileCtr& flags);
  Vector3 MoveButtonVector(const MobileCtr& flags);
  Vector3 DraggedWay(const MobileCtr& flags);
  void MoveFocus(Vector3 byKeys, Vector3 dragged);
  Vector3 NearestAllowedFocus(Vector3 point) const;
  void FocusOnRoomAround(Vector3 point);
  void Turn(Vector2 pixels);
  float ZoomRequest(const MobileCtr& flags, float notchMetres, float buttonSpeed) const;
  Routine MoveRoutine(Pose target, bool slerp);
  Routine BreedingCenterGlideRoutine();

  Orbits roomOrbits, followOrbits;
  Ref<VirtualCamera> constructionCamA, tutorialCam1;
  int constructionCamLowPriority = 0, constructionCamHighPriority = 25;
  Color constructionBGColor{0, 1, 1, 1};
  Vector3 defaultPos{0, 0, -75}, startingConstructionPos{0, 0, -60};
  float constructionSize = 40, minConstructionSize = 20, maxConstructionSize = 90;  // half the height that it sees
  float interiorCameraFarClipPos = 125, exteriorCameraFarClipPos = 500;
  float defaultBlend = 0.25f, targetTime = 0.5f;  // seconds
  float defaultXAxisValue = 0, defaultYAxisValue = 0.5f;
  float autoXAxisSpinVal = 2.5f;  // degrees a second
  float keySpeedXZ = 30, keySpeedXZConstruction = 100, movementKeyCurveTimer = 0.05f;
  Vector3 homeMargin;  // how far outside of the home the focus may be, at the usual zoom
  Vector3 camBounds{150, 150, 150}, camBoundsInterior{10, 10, 10}, camBoundsConstruction{100, 100, 100};
  float modularZoomDepth = 10, focusedZoomDepth = 5;  // of a notch of the wheel: zoomed out, and near
  float focusZoomDepth = 43;                          // farther away it counts as zoomed out
  float rotationIconBufferTimer = 0.25f;

  Ref<Camera> camera;
  Ref<CameraDirector> director;
  bool exteriorCamMode = true, constructionMode = false, followCam = false, penFocusCam = true;
  Ref<Object> currentFollowTarget, currentFocusTransform, lastFocusedRoom;
  Vector3 interiorCamCenterPos;
  Vector3 focusWay, constructionWay;  // that the focus and the construction camera still have to go
  LockSet inputLocks;
  int scrollLocks = 0;
  bool modularZoomAllowed = true;
  bool xAxisInverted = true, yAxisInverted = true;
  float camSensitivity = 1;
  float movementKeyDownTimer = 0, currentRotationIconBuffer = 0, constructionSizeTarget = 0;
  std::optional<float> dragDepth;  // how far away what the pointer drags is
  Running move;

  FIELDS(roomOrbits, followOrbits, constructionCamA, tutorialCam1, constructionCamLowPriority,
         constructionCamHighPriority, constructionBGColor, defaultPos, startingConstructionPos, constructionSize,
         minConstructionSize, maxConstructionSize, interiorCameraFarClipPos, exteriorCameraFarClipPos, defaultBlend,
         targetTime, defaultXAxisValue, defaultYAxisValue, autoXAxisSpinVal, keySpeedXZ, keySpeedXZConstruction,
         movementKeyCurveTimer, homeMargin, camBounds, camBoundsInterior, camBoundsConstruction, modularZoomDepth,
         focusedZoomDepth, focusZoomDepth, rotationIconBufferTimer, followCam)
};
