#pragma once
#include <optional>
#include <vector>

#include "engine/physics/Body.h"

class DogHome;
class LegController;

/// Knows how many times the world's gravity its object shall feel: that of its room, or of whoever levitates it.
class GravboostBase : public Component {
 public:
  void SetCustomMultiplier(float value) { customMultiplier = value; }
  void ClearCustomMultiplier() { customMultiplier.reset(); }
  bool IsLevitated() const { return customMultiplier.has_value(); }
  float GetMultiplier();

 private:
  std::optional<float> customMultiplier;
  Ref<DogHome> homeRef;
  std::optional<uint64_t> lastRoomMultCacheTime;  // a frame
  float cachedRoomMult = 1;
};

/// Lets its body feel more or less gravity than the world's.
class Gravboost : public GravboostBase {
 public:
  void Created() override;
  void EachStep() override;

 private:
  Ref<Body> rb;
};

/// The same for a whole dog, on its root. Besides, a dog that stands weighs a third of what it weighs in free fall,
/// while its standing feet are pressed down: so it is light to its own legs and yet keeps its grip.
class GravboostDog : public GravboostBase {
 public:
  float groundedGravboostMult = 1.5f;
  float anyFootLastGroundedWindow = 0.25f;  // seconds for which the relief lasts
  FIELDS(groundedGravboostMult, anyFootLastGroundedWindow)

  void Created() override;
  void EachStep() override;

 private:
  struct Part {
    Ref<Body> body;
    Ref<Object> legHolder;  // none for parts that are not of a leg
  };
  void Process(const Part& part, bool validRotation, float multiplier);
  void ApplyAdditionalForce(Body& body, Vector3 newGravity, float multiplier) const;

  Ref<LegController> legRef;
  std::vector<Part> parts;  // those of legs first
  float currentUngroundedTimer = 0, lastRoomMultiplier = 1;
};
