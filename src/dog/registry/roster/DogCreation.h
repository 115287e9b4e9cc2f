#pragma once
#include "dog/registry/roster/DogRequest.h"

/// Builds the dog on whose template it sits, step by step over several frames, and then removes itself. Meanwhile the
/// dog is out of sight, near the origin and unturned. A dog that stands in a scene's file, or was simply made from the
/// template, builds itself and then appears at its place.
class DogCreation : public Component {
 public:
  /// Makes a dog's body from the template and begins to build it. The answer is the unfinished dog; the request's
  /// callback gets it when it stands at its place.
  static Ref<Object> Make(World& world, DogRequest request);

  Routine Create(DogRequest request);

  void Begin() override;

 private:
  static constexpr Vector3 outOfSight{0, -500, 0};
  void SetRBGravStatus(bool on);
  void SetCollisionStatus(bool on);
  bool isCreating = false;
};
