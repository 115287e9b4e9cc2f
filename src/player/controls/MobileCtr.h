#pragma once
#include "core/registry/Global.h"

/// What the player asks for in this frame, whether by key, mouse or the buttons that stand in for them on a touch
/// screen. PlayerControls raises and lowers the flags; everybody else only reads them.
class MobileCtr : public Component {
 public:
  static constexpr GlobalObject slot = GlobalObject::CONTROL_MANAGER;
  /// None in a scene without one.
  static Ref<MobileCtr> Instance() { return GlobalIfAny<MobileCtr>(); }

  // --- for one frame

  bool TossHeldObject = false, RemoveHeldObject = false;
  bool IncreaseHeldObjectScale = false, DecreaseHeldObjectScale = false;
  bool RotateHeldObjectRight = false, RotateHeldObjectLeft = false;
  bool BuildModeToggle = false;

  // --- while they are held

  bool DragModeVertical = false, DragUp = false, DragDown = false;
  /// A drag moves or turns the camera. Meanwhile the pointer does nothing else in the world.
  bool CameraPanMode = false, CameraRotateMode = false;
  bool IsPointerForCamera() const { return CameraPanMode || CameraRotateMode; }
  /// Who takes a tool or a thing wants to use it, and a finger has no other way to tell than the mode it chose before.
  static void TakePointerFromCamera() {
    const Ref<MobileCtr> flags = Instance();
    if (flags && !flags->isDraggingCamera) flags->CameraPanMode = flags->CameraRotateMode = false;
  }
  /// Such a drag is going on, and has gone that many pixels in this frame.
  bool isDraggingCamera = false;
  Vector2 cameraDrag;
  int CamForwardOrBack = 0;    // 1 forward, 2 back
  int CamTDLR = 0;             // 1 up, 2 down, 3 left, 4 right
  int CamRTD = 0, CamRLR = 0;  // turning: up and down, left and right as above
  int CamZoom = 0;             // 1 nearer, -1 farther

  bool isTouchDogMode = false;  // the hand pets

  // For buttons that tell a direction when they are pressed and 0 when they are let go.
  void OnCamMoveForwardOrBack(int a) { Steer(CameraPanMode, CamForwardOrBack, a); }
  void OnCamMoveCamTDLR(int a) { Steer(CameraPanMode, CamTDLR, a); }
  void OnCamRTD(int a) { Steer(CameraRotateMode, CamRTD, a); }
  void OnCamRLR(int a) { Steer(CameraRotateMode, CamRLR, a); }

 private:
  static void Steer(bool& mode, int& direction, int a) {
    mode = a > 0;
    direction = a;
  }
  FIELDS(CameraPanMode, CameraRotateMode, isTouchDogMode)
};
