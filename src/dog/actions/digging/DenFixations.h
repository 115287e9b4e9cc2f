#pragma once
#include "dog/mind/fixations/FixationBase.h"

class DogDen;
class RoomBase;

/// Keeps a dog at work until its room has as many dens as the player allows: it clears a site, fetches dirt, digs for
/// more when there is none, and finishes the den.
class FixationBuildDen : public FixationBase {
 public:
  explicit FixationBuildDen(DogAI& ai);
  static void ScoreAndAddFixations(DogAI& ai, FixationOffers& offers);
  void Update(float seconds) override;

 private:
  bool FindNewBehavior() override;
  bool WorkOn(const std::vector<Ref<DogDen>>& dens);
  bool FetchDirt(Vector3 site);
  bool IsTaken(const Object& clump) const;
  bool IsBeatenToIt() const;

  Ref<RoomBase> associatedRoom;
  Ref<Object> wantedClump;              // that it went for last
  std::vector<Ref<Object>> outOfReach;  // clumps that it could not get hold of
  float currentDenCheckTimer = 0;
};

/// Digs one more chamber into a den, when the dirt of the last one is carried out.
class FixationExpandDen : public FixationBase {
 public:
  explicit FixationExpandDen(DogAI& ai) : FixationBase(ai, FixationType::EXPAND_DEN, 10, 120) {}
  static void ScoreAndAddFixations(DogAI& ai, FixationOffers& offers);

 private:
  bool FindNewBehavior() override;

  bool hasRunBehavior = false;
};
