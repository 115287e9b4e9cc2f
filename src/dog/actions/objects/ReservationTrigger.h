#pragma once
#include "engine/scene/Component.h"

class ReservableObject;

/// The space in which a dog counts as being in a bed or a stable. It sits on a trigger with a bounding box, below them.
class ReservationTrigger : public Component {
 public:
  void Created() override;
  void TriggerStays(Collider& other) override;

 private:
  Ref<ReservableObject> reservationRef;
};
