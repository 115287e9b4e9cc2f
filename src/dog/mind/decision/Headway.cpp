#include "dog/mind/decision/Headway.h"

#include "dog/body/hub/LegController.h"

void Headway::Update(const LegController& hub, float seconds) {
  const Vector3 chest = hub.bodyFront->Position();
  for (Stay* stay : {&wide, &narrow}) {
    const bool isInside = (chest - stay->middle).Length() < std::min(stay->radius, 4 * hub.GetScale());
    if (hub.IsWalking() && isInside) stay->seconds += seconds;
    else *stay = {stay->radius, chest};
  }
}

float Headway::SecondsWithout() const {
  return std::max(wide.seconds, narrow.seconds);
}
