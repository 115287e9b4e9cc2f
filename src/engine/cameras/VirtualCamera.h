#pragma once
#include "engine/drawing/Camera.h"

/// A place to look from. It draws nothing itself; a CameraDirector takes the real camera there.
class VirtualCamera : public Component {
 public:
  VirtualCamera();
  ~VirtualCamera() override;

  int priority = 10;
  float fieldOfView = 60;
  float far = 0;  // how far the camera then sees; 0 leaves that as it is
  FIELDS(priority, fieldOfView, far)

  /// Added to its place by what shakes it, along its own axes.
  Pose tremor;

  void Enabled() override;

 private:
  friend class CameraDirector;
  static inline std::vector<VirtualCamera*> all;  // of all worlds; the one switched on last comes last
};

/// Sits on a camera and keeps it where the active virtual camera of the highest priority is; of equals, the one that
/// was switched on last. Without any, the camera stays where it is put.
class CameraDirector : public Component {
 public:
  float blend = 0.5f;             // seconds to go over to another one; 0 cuts
  bool ignoresTimeScale = false;  // so that the picture moves while the game stands still
  FIELDS(blend, ignoresTimeScale)

  Ref<VirtualCamera> Live() const { return live; }

  static constexpr int order = 100;  // after those that move virtual cameras
  void AfterFrame() override;

 private:
  Ref<VirtualCamera> Best() const;

  Ref<VirtualCamera> live;
  bool hasShownAny = false;
  Pose from;
  float fromFieldOfView = 60, passed = 0;
  float duration = 0;  // of the blend that began last
};
