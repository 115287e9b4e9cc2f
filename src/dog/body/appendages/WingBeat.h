#pragma once
#include "engine/scene/Component.h"

/// The rhythm that all wings of a dog beat in. It sits on the dog's root; the first wing adds it.
class WingBeat : public Component {
 public:
  /// Draws how long the next up stroke lasts, and the rest before it.
  void GenerateNextFlapUpTime(bool flutter);
  float GetFlapUpTime() const { return flapUpTime; }
  float GetFlapWaitTime() const { return flapWait; }

 private:
  float flapUpTime = 0.25f, flapWait = 0;  // seconds
};
