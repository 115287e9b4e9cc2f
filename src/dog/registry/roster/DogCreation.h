#pragma once
#include "dog/registry/roster/DogRequest.h"

class DogRegistration;

/// Builds the dog on whose template it sits, step by step over several frames, and then removes itself. Meanwhile the
/// dog is out of sight, near the origin and unturned. A dog that stands in a scene's file, or was simply made from the
/// template, builds itself and then appears at its place.
class DogCreation : public Component {
 public:
  /// Makes a dog's body from the template and begins to build it. The answer is the unfinished dog; the request's
  /// callback gets it when it stands at its place. The game asks DogRegistration for its dogs: without that a dog has
  /// neither id nor record, which will do for trials.
  static Ref<Object> Make(World& world, DogRequest request, Ref<DogRegistration> dogs = nullptr);

  /// Not any more when an error has ended the work.
  bool IsAtWork() const { return bool(creationRoutine); }

  void Begin() override;

 private:
  static constexpr Vector3 outOfSight{0, -500, 0};

  Routine Create(DogRequest request, Ref<DogRegistration> dogs);
  void PrepareMindAndGenome(const DogRequest& request, bool hasGut);
  void GiveIdentity(const DogRequest& request);
  void PutInPlace(const DogRequest& request);
  void Register(const DogRequest& request);
  void ResumeDeath(const SaveableDoggyBrain& record);
  void SetRBGravStatus(bool on);
  void SetCollisionStatus(bool on);

  bool isCreating = false;
  Running creationRoutine;
};
