#pragma once
#include "engine/scene/Template.h"

struct InventoryItem;
class Joint;

/// Lets a dog wear a hat on its main head, from the start when its template names one. A hard knock tears it off, and
/// then it is a thing like any other.
class DogClothingController : public Component {
 public:
  void WearHat(const InventoryItem* newHat);

  void EachFrame() override;

 private:
  void IgnoreHatCollisions(bool ignore);

  const InventoryItem* hat = nullptr;  // to begin with
  Vector3 hatPosition{0, 0.44f, 0};    // as seen from the skull
  float breakForce = 1000;             // and torque
  FIELDS(hat, hatPosition, breakForce)

  Ref<Joint> hatJoint;
  Ref<Object> currentHat;
};
