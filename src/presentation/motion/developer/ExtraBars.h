#pragma once
#include "presentation/gui/developer/UICoreBase.h"

/// Two bars that slide in one after the other, and out again.
class ExtraBars : public Component {
 public:
  Ref<Object> bar1, bar2;
  float bar1InTime = 0.25f, bar2InTime = 0.25f, bar1OutTime = 0.2f, bar2OutTime = 0.2f;
  float inDelay = 0.1f, outDelay = 0.1f;  // of the second one to move
  Vector3 easeVector{1.2f, -1.2f, 0};     // the way in
  FIELDS(bar1, bar2, bar1InTime, bar2InTime, bar1OutTime, bar2OutTime, inDelay, outDelay, easeVector)

  void Load(LoadCallback cb);
  void Unload(LoadCallback cb);

  void Created() override;

 private:
  void Slide(Ref<Object> bar, bool isIn, float seconds, float delay, Callback done);

  Ref<Inchworm> inchwormRef;
};
