#pragma once
#include "engine/scene/Object.h"

/// Dogs that belong to nobody and are there to be looked at: new ones each time, which keep their places, watch the
/// audience and now and then show a trick.
class DogTroupe : public Component {
 public:
  bool IsComplete() const { return isComplete; }

  void Begin() override { Run(CastRoutine()); }
  void Removed() override;

 private:
  Routine CastRoutine();
  Routine PerformRoutine(Ref<Object> dog);
  Routine TrickRoutine(Ref<Object> dog);

  std::vector<Ref<Object>> places;  // a dog stands at each, turned as it is
  Ref<Object> audience;
  float shortestRest = 2, longestRest = 7;  // seconds between tricks
  bool isComplete = false;
  FIELDS(places, audience, shortestRest, longestRest, isComplete)

  std::vector<Ref<Object>> dogs;
};
