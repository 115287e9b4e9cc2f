#pragma once
#include "dog/body/developer/DogTrials.h"

// How well dogs get about, measured on random bodies.

struct WalkResult {
  float distance = 0;    // towards the wanted heading, in metres times the dog's scale
  float offHeading = 0;  // degrees between the last heading and the wanted one
  float upright = 0;     // share of the time
  float wobble = 0;      // mean spin of the front half, radians a second
  int falls = 0;

  bool IsGood() const { return distance >= 5 && falls <= 1; }
};
/// Watches a dog that is to go in one direction.
class WalkJudge {
 public:
  WalkJudge(LegController& hub, float heading);
  /// After each physics step.
  void Look(float seconds);
  WalkResult Result() const;

 private:
  Ref<LegController> hub;
  float heading;
  Vector3 start;
  float time = 0, uprightTime = 0, turned = 0, recovering = 0;
  int falls = 0;
};

/// Lets a dog walk in one direction until it is stopped.
void WalkOn(LegController& hub, float heading);

/// Walks towards a point far ahead that lies `turn` degrees off the dog's first heading. The trial must be new.
WalkResult TryWalking(DogTrial& trial, float turn, float seconds);
WalkResult TryWalking(const TrialDog& dog, int seed, float turn, float seconds);

/// Makes the trial's floor one to find ways on, 40 metres wide, and puts walls there.
void AddGround(DogTrial& trial, const std::vector<Box>& walls = {});

/// Seconds until a dog has walked to a target on an open floor and tells so, or -1. Bearing 0 is straight ahead, 180
/// behind it.
float TryReaching(DogTrial& trial, float bearing, float distance, float seconds);
float TryReaching(const TrialDog& dog, int seed, float bearing, float distance, float seconds);

/// The same for a dog that first picks up what lies before it, and still has it when it arrives. For grown dogs.
float TryCarrying(const TrialDog& dog, int seed, const std::string& thing, float distance, float seconds);

/// Seconds for the 34 metres from one end of a large room to the other, or -1.
float TryCrossing(const TrialDog& dog, int seed, float seconds);

/// Seconds until a dog that stands with its nose in a corner faces a target in the room behind it, or -1.
float TryTurningInCorner(const TrialDog& dog, int seed, float seconds);

/// Seconds until a dog has found its way around walls to the other side of a room, or -1.
float TryFollowingCorners(const TrialDog& dog, int seed, float seconds);
