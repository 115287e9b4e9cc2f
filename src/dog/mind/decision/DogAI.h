#pragma once
#include "engine/scene/Object.h"
#include "engine/scene/Signal.h"

class Collider;
class LegController;

/// Where on a target a dog aims: which part, and the point of it that it can reach.
struct TransformAndPos {
  bool valid = false;
  Ref<Object> transform;
  Vector3 closestPosition;
};

/// Decides what a dog does next. It sits on the dog's root.
class DogAI : public Component {
 public:
  bool AIEnabled = true;

  /// `fromCheat`: asked for by the developer settings.
  void SetEnabled(bool enabledVal, bool fromCheat);

  /// The dog has hit something hard, or something has hit it. So far it does not mind.
  void OnStrongCollision(Ref<Object> collidingObject);

  /// What the dog is doing ends here, because it cannot go on.
  void ForceInterruptBehavior() { behaviorInterrupted(); }
  Signal<> behaviorInterrupted;

  // --- where a target is, as seen from the mouth (TargetPoints.cpp)

  /// The nearest point that no other thing hides, on the target or on what is below it. An object that dogs use at a
  /// certain place has that place, which does not count as valid.
  TransformAndPos GetBestTransformAndPosForTarget(Object& target, bool topLevel, int chosenHeadIndex);
  /// The part with that point; none when the dog cannot reach any.
  Ref<Object> GetBestPosTransformForTarget(Object& target) {
    return GetBestTransformAndPosForTarget(target, true, 0).transform;
  }
  /// That point, or the target's middle.
  Vector3 GetBestPosForTarget(Object& target);

  /// Whether nothing stands between the dog and the target on the floor. Dogs are no obstacles.
  bool CanRaycastToObject(Object& target);

  Vector3 MouthPosition(int head = 0) const;

 private:
  bool CanRaycastToDog(Object& dog);
  Vector3 FacingPoint() const;
  TransformAndPos CleanCastToPosition(Vector3 position, Object& target) const;
};
