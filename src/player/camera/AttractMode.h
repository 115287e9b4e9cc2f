#pragma once
#include "engine/scene/Object.h"

class PenFocus;

/// While the player only wants to watch, it lets the camera, on which it sits, wander among the rooms and the dogs.
class AttractMode : public Component {
 public:
  float camSwitchMin = 10, camSwitchMax = 30;  // seconds
  float minRoomRadius = 20, maxRoomRadius = 50, minFollowRadius = 8, maxFollowRadius = 15;
  FIELDS(camSwitchMin, camSwitchMax, minRoomRadius, maxRoomRadius, minFollowRadius, maxFollowRadius)

  void EachFrame() override;

 private:
  void FollowRandomDog(PenFocus& focus);
  void FocusRandomRoom(PenFocus& focus);

  float currentCamSwitchTimer = 0;
};
