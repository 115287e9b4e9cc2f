#pragma once
#include "engine/scene/Object.h"

class Renderer;
class RoomBase;

/// Hides the walls that stand between the camera, on which it sits, and each room, and the beams along them.
class FacingWallHider : public Component {
 public:
  static constexpr int order = 150;  // when the camera has moved
  void AfterFrame() override { CheckAllPenWallVisibility(); }
  void Disabled() override { ShowAll(); }

  void CheckAllPenWallVisibility();

 private:
  void ShowAll();
  void Refresh(RoomBase& room);
  void HidePipesBefore(const RoomBase& room);
  void Hide(Ref<Renderer> renderer);

  std::vector<Ref<Renderer>> disabledRenderers;
};
