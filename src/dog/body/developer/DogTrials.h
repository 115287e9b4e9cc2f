#pragma once
#include <functional>
#include <variant>

#include "dog/body/developer/PlainDog.h"
#include "dog/body/hub/LegController.h"
#include "dog/mind/brain/DogAge.h"
#include "engine/scene/World.h"
#include "persistence/records/DogRecords.h"

// What a dog's body has to be able to do, measured on random bodies, without a display and without a mind. The bench,
// the tests and the breeding of walks share these.

inline constexpr int sizeClasses = 4;
/// A random body, the same for the same number. The size classes take turns, from puppies to giants.
BodyBuild TrialBuild(int number);

/// A dog that is grown from its genes, with all that belongs to it.
struct GrownDog {
  SaveableDogGene genome;
  DogAge age = DogAge::ADULT;
  std::optional<int> heads = {};  // whatever its genes say
};
/// Any genome, at any age.
GrownDog RandomGrownDog(int seed);
/// What players get. Four kinds take turns: a first puppy, a first adult, and both after eight crossings.
GrownDog BredDog(int number);

/// What is tried: a plain body, or a real dog.
using TrialDog = std::variant<BodyBuild, GrownDog>;

/// Angles near a joint's limits count as they read, so everything has to work on all headings.
float TrialHeading(int seed);

/// 200 metres wide, with its surface at height 0.
void AddTrialFloor(World& world);

/// One dog in the middle of a wide floor. A frame is one physics step.
class DogTrial {
 public:
  explicit DogTrial(const TrialDog& kind, int seed = 0, float heading = 0);

  void Tick();
  void TickFor(float seconds);

  /// Level, and the belly at least 60 % as high as it was made.
  bool IsStanding() const;
  /// Drops it from a hand's breadth above the floor, rolled over by some degrees.
  void LayDown(float roll);
  void Hurl(Vector3 velocity, Vector3 spin);
  std::vector<Ref<Body>> Bodies() const { return dog->GetAllBelow<Body>(); }

  World world;
  Ref<Object> dog;
  Ref<LegController> hub;
  float scale, standingHeight, belly;
  bool isKeptAwake = true;  // a sleeping dog hides how it trembles
};

struct StandResult {
  bool stood = true;
  float jitter = 0;  // mean speed of all parts in the last third, metres a second
};
StandResult TryStanding(const TrialDog& kind, int seed, float seconds);

enum class Fall { OnSide, OnBack, Thrown };
/// Seconds until the dog stands again for good, or -1.
float TryGettingUp(const TrialDog& kind, int seed, Fall fall, float seconds);

/// Seconds until a box that was laid on the dog's back is off and the dog stands, or -1.
float TryThrowingOff(const TrialDog& kind, int seed, float seconds);

/// One front paw is asked to rise by 60 degrees for a second and a half.
struct PawResult {
  float highest = 0;    // degrees that it reached
  bool stands = false;  // two seconds later
  bool IsGood() const { return highest > 35 && stands; }
};
PawResult TryGivingPaw(const TrialDog& kind, int seed);

/// The trunk is asked to slope down to the tail and the back legs to fold forwards, for three seconds.
struct SitResult {
  float slope = 0;      // degrees by which the spine rises in the end; 0 for a dog that fell on its side
  bool isDown = false;  // the rump has sunk two thirds of the way to the floor
  bool stands = false;  // again, within ten seconds
  bool IsGood() const { return slope > 10 && isDown && stands; }
};
SitResult TrySitting(const TrialDog& kind, int seed);

/// All legs go slack for three seconds. Meanwhile the trunk may be rolled by torques of its own.
struct LimpResult {
  float height = 1;  // of the belly in the end, as a share of that of the standing dog
  bool wasOnBack = false;
  bool stands = false;  // again, within ten seconds
};
LimpResult TryGoingLimp(const TrialDog& kind, int seed, bool isRolled);

/// Calls run(0) to run(count - 1), in one process a processor, or as many as the environment's TRIAL_PROCESSES says;
/// each fills its own slot of the shared results.
void InParallel(int count, size_t resultSize, void* results, const std::function<void(int, void*)>& run);

template <class Result>
std::vector<Result> Collect(int count, const std::function<Result(int)>& run) {
  std::vector<Result> results(count);
  InParallel(count, sizeof(Result), results.data(), [&](int i, void* slot) { *static_cast<Result*>(slot) = run(i); });
  return results;
}
