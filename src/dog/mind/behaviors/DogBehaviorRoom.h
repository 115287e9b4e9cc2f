#pragma once
#include "dog/mind/behaviors/DogBehaviorBase.h"

/// A behaviour that takes the dog to another room.
class DogBehaviorRoom : public DogBehaviorBase {
 public:
  bool IsRoomBehavior() const override { return true; }
  bool NeedsCancel() const override;

 private:
  void RunAction(DogAction action) override;
  void FinalizeAction(DogAction action, bool naturalFinish) override;
  void CleanUp(bool naturalFinish) override;
};
