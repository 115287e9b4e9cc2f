#pragma once
#include "engine/scene/Object.h"

class Ivy;
class PlantController;

/// On the body of a seed that is a toy until it meets the ground. Then its whole top object takes root there.
class Plantable : public Component {
 public:
  bool turnsAtRandom = true;  // about its stem, when it lands

  /// From now on it is a plant to dogs, and never goes back into the toy box.
  void TakeRoot();

  void Touched(const Contact& contact) override { TouchStays(contact); }
  void TouchStays(const Contact& contact) override;

 private:
  bool IsHeld() const;
  void OnGroundCollision(const Contact& contact);

  Ref<Ivy> ivyRef;
  Ref<PlantController> controllerRef;
  bool advanceOnCollision = true;
  FIELDS(ivyRef, controllerRef, advanceOnCollision)

  bool groundCollision = false;
};
