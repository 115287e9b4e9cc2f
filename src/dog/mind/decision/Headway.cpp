#include "dog/mind/decision/Headway.h"

#include "dog/body/hub/LegController.h"

void Headway::Update(const LegController& hub, float seconds) {
  static constexpr float recovery = 20;  // a moment between two errands is no rest, a second is
  const Vector3 chest = hub.bodyFront->Position();
  const auto HasLeft = [&](const Stay& stay) {
    return (chest - stay.middle).Length() > std::min(stay.radius, 4 * hub.GetScale());
  };
  if (!hub.IsWalking() || HasLeft(wide)) wide = {wide.radius, chest};
  if (narrow.seconds == 0 || HasLeft(narrow)) narrow = {narrow.radius, chest};
  if (hub.IsWalking()) {
    wide.seconds += seconds;
    narrow.seconds += seconds;
  } else {
    narrow.seconds = std::max(0.f, narrow.seconds - recovery * seconds);
  }
}

float Headway::SecondsWithout() const {
  return std::max(wide.seconds, narrow.seconds);
}

bool Headway::IsHeld() const {
  static constexpr float struggle = 8, onTheSpot = 3;  // seconds; by and by its legs tire
  return SecondsWithout() > struggle && narrow.seconds > onTheSpot;
}
