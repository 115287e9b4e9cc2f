#pragma once
#include "dog/actions/acts/Act.h"

/// An act that turns parts of the body towards angles and holds them there, against the springs of its legs.
class PoseAct : public Act {
 protected:
  /// One physics step of pushing a trunk half towards those angles, or all its legs. Yaw never counts.
  void PoseHalf(Object& half, Vector3 angles) const;
  void PoseLegs(Object& half, Vector3 angles) const;

  Vector3 motionMultiplier{0.5f, 0.5f, 0.5f};
  FIELDS(motionMultiplier)

 private:
  void Push(Object& part, Object* legOwner, Vector3 angles) const;
};
