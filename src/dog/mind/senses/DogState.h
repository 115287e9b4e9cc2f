#pragma once
#include "engine/physics/Physics.h"
#include "engine/scene/Object.h"

/// A dog's sense of what is right in front of its face and beside its flanks. It sits on the dog's root.
class DogState : public Component {
 public:
  /// The whole object that the last look found, about once a second. None while the dog carries something.
  Ref<Object> GetObjectInFrontOfFace() const { return currentObjectInFrontOfFace; }

  /// Where a ray from the mouth of that head towards the bite position first meets the object.
  std::optional<Hit> GetFaceHitInfoForGauranteedObject(Object& target, Vector3 bitePosition, int headIndex) const;

  /// Whether anything is beside the chest, within `zMult` times half its width.
  bool RightSideBlocked(float zMult) const { return SideBlocked(1, zMult); }
  bool LeftSideBlocked(float zMult) const { return SideBlocked(-1, zMult); }

  void EachFrame() override;

 private:
  void CheckFace();
  std::optional<Hit> GetFaceHitInfo() const;
  bool SideBlocked(float side, float zMult) const;

  float faceCastDist = 1;
  Vector3 faceCastExtents{0.5f, 0.5f, 0.1f};
  float stateUpdateTimer = 1;                                      // seconds between looks
  float objectDistractionRate = 0.1f, dogDistractionRate = 0.01f;  // chances that an idle dog turns to what it finds
  FIELDS(faceCastDist, faceCastExtents, stateUpdateTimer, objectDistractionRate, dogDistractionRate)

  float currentStateUpdateTime = 0;
  Ref<Object> currentObjectInFrontOfFace;
};
