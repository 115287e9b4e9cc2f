#pragma once
#include "engine/scene/Template.h"

class Body;

/// A shower of real coins that roll and clink.
class ParticleBurstCoins : public Component {
 public:
  void Created() override;
  void EachStep() override;
  void EachFrame() override;

 private:
  Template coinBlueprint;  // with a Body
  int coinNum = 100;
  float burstSpeed = 12;         // metres a second, with which they fly apart
  Vector3 coinForce{0, -19, 0};  // newtons, on each coin
  float timer = 3;               // seconds until they are gone
  FIELDS(coinBlueprint, coinNum, burstSpeed, coinForce, timer)

  std::vector<Ref<Body>> coinBodyList;
  float currentTimer = 0;
};
