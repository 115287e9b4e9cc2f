#pragma once
#include "engine/scene/Template.h"

/// Somebody is moving in there: the object rocks and bulges in fits. Only for looks, so it must carry no collider.
class Wriggle : public Component {
 public:
  float excitement = 0;  // 0 is asleep, 1 cannot wait, and above that it is about to burst
  FIELDS(excitement)

  void Created() override;
  void EachFrame() override;

 private:
  Pose rest;
  float phase = 0;
};
