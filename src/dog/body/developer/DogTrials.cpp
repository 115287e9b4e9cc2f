/*
 * Puts one dog into a world of its own, makes it stand, fall, carry, pose or go limp, and measures
 * how it copes. Each Try function builds a DogTrial from a kind of dog and a seed, ticks its world
 * step by step and returns a small result. IsStanding is the yardstick they share, relative to the
 * height that the constructor notes down. InParallel spreads many such runs over forked processes,
 * which hand their results back as raw bytes through shared memory.
 */
#include "dog/body/developer/DogTrials.h"

#include <sys/mman.h>
#include <sys/wait.h>
#include <unistd.h>

#include <atomic>
#include <cstring>
#include <random>
#include <thread>

#include "core/registry/ObjectRegistration.h"
#include "core/registry/RegisterGlobalObject.h"
#include "core/space/RaycastUtil.h"
#include "core/util/AngleUtil.h"
#include "dog/body/legs/BodyBuck.h"
#include "dog/body/legs/Limb.h"
#include "dog/body/legs/SmartMotion.h"
#include "dog/body/legs/Stabilizer.h"
#include "dog/genome/developer/Pedigree.h"
#include "dog/genome/looks/DogLooks.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "dog/registry/developer/RandomGenome.h"
#include "dog/registry/roster/DogCreation.h"

// The number picks the size class and seeds the generator: 5 falls into class 1, with a scale from
// 0.5 to 0.83. The order of the draws is part of the result, so a new draw belongs at the end if
// the old bodies are to stay. The standard does not fix how uniform_real_distribution computes its
// values, so another standard library may give other bodies.
BodyBuild TrialBuild(int number) {
  static constexpr float edges[sizeClasses + 1] = {0.3f, 0.5f, 0.83f, 1.17f, 1.5f};
  std::mt19937 random(2000000 + number);
  const auto Between = [&](float low, float high) { return std::uniform_real_distribution<float>(low, high)(random); };
  BodyBuild build;
  build.scale = Between(edges[number % sizeClasses], edges[number % sizeClasses + 1]);
  build.front.top = build.front.bottom = Between(0.7f, 1.5f) - 1;
  build.length = Between(0.7f, 1.5f) - 1;
  build.front.girth = 1.3f * Between(0.6f, 1.5f) - 1;
  build.back = build.front;
  return build;
}

void AddTrialFloor(World& world) {
  const Ref<Object> floor = world.Make("Floor");
  floor->layer = Layers::stageLayer;
  const Ref<BoxCollider> ground = floor->Add<BoxCollider>();
  // The middle lies 5 metres down and the box reaches 5 up from it, which puts the surface at 0.
  // LayDown counts on that.
  ground->SetShape({{0, -5, 0}, {100, 5, 100}});
  ground->material = {.staticFriction = 1, .dynamicFriction = 1};
}

GrownDog RandomGrownDog(int seed) {
  Random random(seed);
  // Braces evaluate from left to right, so the genome is always drawn before the age.
  return {RandomGenome(random), DogAge(random.Whole(int(DogAge::PUPPY), int(DogAge::ANCIENT) + 1))};
}

GrownDog BredDog(int number) {
  Pedigree line(3000000 + number);
  // The two remainders combine: 4 gives a first puppy, 5 a first adult, 6 a puppy from a litter
  // and 7 an adult from one.
  return {number % 4 < 2 ? line.FirstDog() : line.LitterOf(8)[0], number % 2 ? DogAge::ADULT : DogAge::PUPPY};
}

/// The few services that dogs grow and find their way with.
static void AddServices(World& world) {
  const Ref<ObjectRegistration> registry = world.Make("Registry")->Add<ObjectRegistration>();
  // This reference is static, so it points to the registry of the world that was made last.
  ObjectRegistration::registryRef = registry;
  for (const char* service : {"services/ModelLoader", "services/NavmeshHelper"})
    world.Make(Template(service))->Get<RegisterGlobalObject>()->Register(*registry);
}

static Ref<Object> Grow(World& world, const GrownDog& kind, float heading) {
  DogRequest wish{.rot = Quaternion::About({0, 1, 0}, heading), .dogGene = kind.genome, .customDogAge = kind.age};
  if (kind.heads) wish.overrideLooks = [&](DogLooks& looks) { looks.chosenHeadCount = *kind.heads; };
  Ref<Object> grown;
  // The dog may arrive some steps later, so the world is ticked until the callback has run. The
  // lambdas hold references to locals and to the kind, which is fine because the function does not
  // return before that.
  wish.callback = [&](Ref<Object> dog) { grown = dog; };
  DogCreation::Make(world, std::move(wish));
  while (!grown) world.Tick(world.clock.step);
  return grown;
}

float TrialHeading(int seed) {
  // Spreads neighbouring seeds around the circle: 1 gives 137.5, 2 gives 275 and 3 gives 412.5 -
  // 360 = 52.5.
  return std::fmod(float(seed) * 137.5f, 360.f);
}

DogTrial::DogTrial(const TrialDog& kind, int seed, float heading) {
  // Seeded before anything is added, as the dog's growth may already draw from it.
  world.random = Random(seed + 1);
  AddTrialFloor(world);
  AddServices(world);
  const auto* build = std::get_if<BodyBuild>(&kind);
  dog = build ? MakeDogBody(world, *build, {}, heading) : Grow(world, std::get<GrownDog>(kind), heading);
  hub = dog->Get<LegController>();
  scale = hub->GetScale();
  // Taken before the trial poses or disturbs the dog, as the measure for all later heights. The
  // belly value is half the chest's height, so a chest's middle minus that is the clearance under
  // it.
  standingHeight = hub->bodyFront->Position().y;
  belly = hub->bodyFront->Scale().y / 2;
}

void DogTrial::Tick() {
  if (isKeptAwake)
    for (const Ref<Body>& body : Bodies()) body->Wake();
  world.Tick(world.clock.step);
}

void DogTrial::TickFor(float seconds) {
  for (float time = 0; time < seconds; time += world.clock.step) Tick();
}

bool DogTrial::IsStanding() const {
  // With the chest's middle made at 0.6 and a belly of 0.15, the clearance is 0.45, and the middle
  // has to stay above 0.15 + 0.27 = 0.42.
  return hub->IsValidRotation() && hub->bodyFront->Position().y - belly > 0.6f * (standingHeight - belly);
}

void DogTrial::LayDown(float roll) {
  dog->SetRotation(dog->Rotation() * Quaternion::FromAngles({roll, 0, 0}));
  // The lowest point is sought after the turn, since the turn changes it. If it is at -0.3 for a
  // scale of 1, the dog is raised by 0.5.
  float lowest = 1e9f;
  for (const Ref<Collider>& collider : dog->GetAllBelow<Collider>())
    lowest = std::min(lowest, collider->Bounds().Low().y);
  dog->SetPosition(dog->Position() + Vector3{0, 0.2f * scale - lowest, 0});
}

void DogTrial::Hurl(Vector3 velocity, Vector3 spin) {
  const Vector3 middle = Mix(hub->bodyFront->Position(), hub->bodyBack->Position(), 0.5f);
  for (const Ref<Body>& body : Bodies()) {
    // Adds the speed that comes from turning about the middle of the trunk, so that all parts set
    // off as one rigid body.
    body->SetVelocity(velocity + Cross(spin, body->object->WorldPose().position - middle));
    body->SetAngularVelocity(spin);
  }
}

StandResult TryStanding(const TrialDog& kind, int seed, float seconds) {
  DogTrial trial(kind, seed, TrialHeading(seed));
  trial.dog->Get<DoggyBrain>()->UpdateBoredom(-0.6f);  // a happy dog wags and flutters
  StandResult result;
  const int steps = int(seconds / trial.world.clock.step);
  int samples = 0;
  for (int i = 0; i < steps; ++i) {
    trial.Tick();
    if (!trial.IsStanding()) result.stood = false;
    // Only the last third is measured, when the dog has had time to settle: of 900 steps, those
    // from 600 on. The run has to last at least one step, or the mean has no samples.
    if (i < steps * 2 / 3) continue;
    for (const Ref<Body>& body : trial.Bodies()) {
      result.jitter += body->Velocity().Length();
      ++samples;
    }
  }
  result.jitter /= float(samples);
  return result;
}

float TryGettingUp(const TrialDog& kind, int seed, Fall fall, float seconds) {
  DogTrial trial(kind, seed, TrialHeading(seed));
  if (fall == Fall::Thrown) {
    // In radians; it sends each seed's dog off in another direction.
    const float away = float(seed) * 2.4f;
    trial.Hurl({6 * std::cos(away), 6, 6 * std::sin(away)}, {5 * std::sin(away), 1, 5 * std::cos(away)});
  } else {
    trial.LayDown(fall == Fall::OnBack ? 180 : seed % 2 ? 90 : -90);
  }
  static constexpr float forGood = 2;
  float stoodFor = 0;
  // Runs two seconds longer than asked, so that a dog that rises just in time can still prove that
  // it stays up.
  for (float time = 0; time < seconds + forGood; time += trial.world.clock.step) {
    trial.Tick();
    stoodFor = trial.IsStanding() ? stoodFor + trial.world.clock.step : 0;
    // The two seconds of proof are taken off again: a dog that is up from second 3 passes at about
    // 5 and scores about 3. One that stood from the first step would come out a step below zero,
    // hence the max.
    if (stoodFor >= forGood) return std::max(time - forGood, 0.f);  // 0: it never fell
  }
  return -1;
}

float TryThrowingOff(const TrialDog& kind, int seed, float seconds) {
  DogTrial trial(kind, seed, TrialHeading(seed));
  trial.TickFor(1);
  const Object& under = seed % 2 ? *trial.hub->bodyFront : *trial.hub->bodyBack;
  const float scale = trial.scale;
  // Half sizes: for a scale of 1 the box is 0.5 metres long and wide and 0.3 high.
  const Vector3 half = Vector3{0.25f, 0.15f, 0.25f} * scale;
  // A big head leaves no room on the shoulders.
  const float along = seed % 2 ? under.Scale().x / 4 : 0;
  const Ref<Object> load = trial.world.Make("Load");
  load->Add<BoxCollider>()->SetShape({{}, half});
  load->Add<Body>()->mass = 4 * scale;
  load->SetRotation(under.Rotation());
  // Rests the box flat on the back with a small gap, so that it does not start inside the body.
  // For a scale of 1 and a trunk 0.3 high, its middle is 0.15 + 0.15 + 0.02 = 0.32 above that of
  // the trunk.
  load->SetPosition(under.Position() +
                    under.Rotation() * Vector3{along, under.Scale().y / 2 + half.y + 0.02f * scale, 0});
  for (float time = 0; time < seconds; time += trial.world.clock.step) {
    trial.Tick();
    // Both tests are needed: a dog that has collapsed under the box also brings it low, but does
    // not stand.
    if (load->Position().y < 0.5f * trial.standingHeight && trial.IsStanding()) return time;
  }
  return -1;
}

PawResult TryGivingPaw(const TrialDog& kind, int seed) {
  DogTrial trial(kind, seed, TrialHeading(seed));
  trial.TickFor(1);
  // Counts on the front legs being the first two in the list.
  const Ref<Object> leg = trial.hub->GetAllLegs()[seed % 2];
  const Ref<SmartMotion> motion = leg->Add<SmartMotion>();
  motion->associatedController = trial.hub;
  motion->isMovingLimb = true;
  // Half a second to get there and one more to hold the same angle.
  motion->AddKeyframe(0.5f, {0, 0, -60}, true, false, true);
  motion->AddKeyframe(1, {0, 0, -60}, true, false, true);
  motion->StartMotion();
  trial.hub->SetRestoreMod({1, 1, 0.5f});  // as all who pose a dog do: a standing leg would hold on
  PawResult result;
  // The reference turns null when the motion has ended and is gone, which ends the loop.
  while (motion) {
    trial.Tick();
    // The paw is asked for a negative angle, so it is taken from 0 to make a rise count as
    // positive.
    result.highest = std::max(result.highest, AngleUtil::AngleSubtract(0, leg->Rotation().Angles().z));
  }
  trial.hub->ClearRestoreMod();
  trial.TickFor(2);
  result.stands = trial.IsStanding();
  return result;
}

// Looks once a second and is content with the first moment that the dog stands, unlike
// TryGettingUp, which wants two seconds without a break.
static bool StandsAgain(DogTrial& trial) {
  for (int second = 0; second < 10; ++second) {
    trial.TickFor(1);
    if (trial.IsStanding()) return true;
  }
  return false;
}

SitResult TrySitting(const TrialDog& kind, int seed) {
  DogTrial trial(kind, seed, TrialHeading(seed));
  trial.TickFor(1);
  LegController& hub = *trial.hub;
  const auto Pose = [&](Object& part, bool isLeg, float pitch) {
    const Ref<SmartMotion> motion = part.Add<SmartMotion>();
    motion->associatedController = &hub;
    motion->isMovingLimb = isLeg;
    // Six frames of half a second with the same angle hold the pose for three seconds.
    for (int i = 0; i < 6; ++i) motion->AddKeyframe(0.5f, {0, 0, pitch}, true, false, true);
    motion->StartMotion();
  };
  Pose(*hub.bodyFront, false, -50);
  Pose(*hub.bodyBack, false, -40);
  for (const Ref<Object>& leg : hub.GetLegsForBodySegment(*hub.bodyBack)) Pose(*leg, true, -90);
  // Every lock that is set with true has to be released with false, or the dog could not get up by
  // itself afterwards.
  const auto Hold = [&](bool on) {  // nothing else may straighten the dog
    hub.SetZStepsLocked(on);
    for (const LegStructure& leg : hub.GetAllLegStructures()) leg.stabilizer->pauseFootTorque = on;
    if (on) {
      hub.buckRef->LockBucks();
      hub.SetRestoreMod({1, 1, 0});
      hub.LoosenAbs(LooseAbsLock::SITTING);
    } else {
      hub.buckRef->UnlockBucks();
      hub.ClearRestoreMod();
      hub.TightenAbs(LooseAbsLock::SITTING);
    }
  };
  Hold(true);
  const auto RumpHeight = [&] { return hub.bodyBack->Get<Collider>()->Bounds().Low().y; };
  // Has to be read before the first tick of the pose, while the rump is still at its standing
  // height.
  const float standingRump = RumpHeight();
  // Measures just before the motions run out at 3 seconds, while they still hold the pose.
  trial.TickFor(2.9f);
  const Vector3 spine = (hub.bodyFront->Position() - hub.bodyBack->Position()).Normalized();
  // The spine points from back to front, so a positive slope means that the chest is higher. A y
  // of 0.5 gives 30 degrees.
  SitResult result{.slope = hub.IsOffBalance(*hub.bodyBack, 45) ? 0 : std::asin(spine.y) * 180 / pi,
                   .isDown = RumpHeight() < standingRump / 3};
  Hold(false);
  result.stands = StandsAgain(trial);
  return result;
}

LimpResult TryGoingLimp(const TrialDog& kind, int seed, bool isRolled) {
  DogTrial trial(kind, seed, TrialHeading(seed));
  // Tick no longer wakes the bodies, so those that lie still may go to sleep.
  trial.isKeptAwake = false;
  trial.TickFor(3);
  LegController& hub = *trial.hub;
  hub.FreezeMotion();
  hub.buckRef->LockBucks();
  std::vector<std::pair<Ref<Limb>, int>> keys;
  // Each limb hands out a key for its sleep, which is kept beside it because waking it takes that
  // same key.
  for (const LegStructure& leg : hub.GetAllLegStructures()) keys.push_back({leg.limb, leg.limb->RequestSleep()});
  LimpResult result;
  for (float time = 0; time < 3; time += trial.world.clock.step) {
    if (isRolled && !result.wasOnBack)
      for (const Ref<Object>& half : {hub.bodyFront, hub.bodyBack})
        half->Get<Body>()->AddTorque({(time < 0.75f ? 125 : 2000) * trial.scale * trial.scale, 0, 0}, Axes::Own);
    trial.Tick();
    // True once the chest's up direction comes within about 18 degrees of straight down, and it
    // stays true.
    result.wasOnBack |= (hub.bodyFront->Rotation() * Vector3{0, 1, 0}).y <= -0.95f;
  }
  const float middle = (hub.bodyFront->Position().y + hub.bodyBack->Position().y) / 2;
  result.height = (middle - trial.belly) / (trial.standingHeight - trial.belly);
  for (const auto& [limb, key] : keys) limb->RequestWakeUp(key);
  hub.UnfreezeMotion();
  hub.buckRef->UnlockBucks();
  result.stands = StandsAgain(trial);
  return result;
}

void InParallel(int count, size_t resultSize, void* results, const std::function<void(int, void*)>& run) {
  // Room for the counter. The mapping starts on a page, so the first slot lies on a multiple of 64
  // bytes.
  static constexpr size_t header = 64;
  const size_t size = header + size_t(count) * resultSize;
  // Shared between parent and children, unlike the rest of their memory: whatever else a run
  // changes is lost with its process. New pages hold zeros, so the slot of a run that broke off
  // comes back as zero bytes, not as the defaults of its type.
  void* shared = mmap(nullptr, size, PROT_READ | PROT_WRITE, MAP_SHARED | MAP_ANONYMOUS, -1, 0);
  auto* next = new (shared) std::atomic<int>(0);
  char* slots = static_cast<char*>(shared) + header;
  std::vector<pid_t> workers;
  const char* asked = std::getenv("TRIAL_PROCESSES");
  // At least one, since atoi gives 0 for text without a number and hardware_concurrency may return
  // 0.
  const int processes = std::max(asked ? std::atoi(asked) : int(std::thread::hardware_concurrency()), 1);
  for (int i = 0; i < processes; ++i) {
    const pid_t worker = fork();
    if (worker == 0) {
      [&]() noexcept {  // a worker that throws ends here, or it would go on as one more caller
        // The atomic counter gives each task to one worker, and whoever finishes early takes the
        // next. A worker that dies loses just the task it was on.
        for (int task = (*next)++; task < count; task = (*next)++) run(task, slots + size_t(task) * resultSize);
      }();
      // Leaves without the exit handlers and without flushing buffers that were copied from the
      // parent, which would otherwise be written twice.
      _exit(0);
    }
    if (worker > 0) workers.push_back(worker);
  }
  for (const pid_t worker : workers) {
    int status = 0;
    waitpid(worker, &status, 0);
    if (status != 0) Log::Error("A trial broke off.");
  }
  // Copies bytes and runs no constructors, so a result has to be plain data without pointers into
  // a worker's memory.
  std::memcpy(results, slots, size_t(count) * resultSize);
  munmap(shared, size);
}
