#pragma once
#include "engine/scene/Object.h"

class Renderer;
class RoomBase;
class WallBase;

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
  void HidePipesBefore(const WallBase& wall);
  void Hide(Ref<Renderer> renderer);

  Ref<Object> roomInView;
  std::vector<Ref<Renderer>> disabledRenderers;
};
