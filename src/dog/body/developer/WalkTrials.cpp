/*
 * Measures how dogs walk in trial worlds that are stepped here tick by tick, so times are
 * simulated seconds. Without a path, WalkOn sends the dog towards a far target and a WalkJudge is
 * fed after each tick, then asked for its result. With a path, AddGround must come first, since
 * the walk controller is then given a target to find a way to; those trials answer a time, or -1
 * for failure.
 */
#include "dog/body/developer/WalkTrials.h"

#include "core/space/RaycastUtil.h"
#include "core/util/AngleUtil.h"
#include "dog/actions/developer/ActTrial.h"
#include "dog/body/head/MouthController.h"
#include "dog/body/walking/TurnInPlace.h"
#include "dog/body/walking/WalkController.h"
#include "dog/mind/decision/DogAI.h"
#include "engine/navigation/Navigation.h"
#include "engine/navigation/NavigationShape.h"

// Heading 0 looks along -x, so 180 degrees gives +x. The targets of the walks are placed by this.
static Vector3 Ahead(float heading) {
  return Quaternion::About({0, 1, 0}, heading) * Vector3{-1, 0, 0};
}
static float ErrorOf(const LegController& hub, float heading) {
  return std::abs(AngleUtil::AngleSubtract(hub.bodyFront->Rotation().Angles().y, heading));
}

// --- without a path

WalkJudge::WalkJudge(LegController& hub, float heading)
    : hub(&hub), heading(heading), start(hub.bodyFront->Position()) {}

// A fall counts only when recovering has run down to 0, and that takes half a second upright. A
// dog that tips over, stands for 0.3 s and tips again has 0.2 left, so this is still the same fall
// and the wait starts anew at 0.5.
void WalkJudge::Look(float seconds) {
  const bool isUp = hub->IsValidRotation();
  time += seconds;
  if (isUp) uprightTime += seconds;
  turned += hub->bodyFront->Get<Body>()->AngularVelocity().Length() * seconds;
  if (!isUp && recovering == 0) ++falls;
  recovering = isUp ? std::max(recovering - seconds, 0.f) : 0.5f;  // wobbling at the edge is one fall
}

// Distance is the part of the way that lies along the heading: steps to the side add nothing and
// going back counts below zero. It is divided by the scale, so 3 metres by a dog of scale 0.5 give
// 6. Without any Look the shares would divide by zero, hence the empty result.
WalkResult WalkJudge::Result() const {
  if (time == 0) return {};
  return {.distance = Dot(hub->bodyFront->Position() - start, Ahead(heading)) / hub->GetScale(),
          .offHeading = ErrorOf(*hub, heading),
          .upright = uprightTime / time,
          .wobble = turned / time,
          .falls = falls};
}

void WalkOn(LegController& hub, float heading) {
  const Ref<Object> target = hub.object->world.Make("Far away");
  // At 1000 metres the direction hardly changes when the dog drifts: 10 metres to the side turn it
  // by about 0.6 degrees.
  target->SetPosition(hub.bodyFront->Position() + Ahead(heading) * 1000);
  hub.walkControllerRef->SetTrainingMode();
  hub.walkControllerRef->SetFacingTarget(target);
  hub.StartSimulatedWalk();
}

WalkResult TryWalking(DogTrial& trial, float turn, float seconds) {
  // The dog gets time to settle before its heading and start are read, so a drop or sway at the
  // beginning is not judged.
  trial.TickFor(1);
  const float heading = trial.dog->Rotation().Angles().y + turn;
  WalkOn(*trial.hub, heading);
  WalkJudge judge(*trial.hub, heading);
  for (float time = 0; time < seconds; time += trial.world.clock.step) {
    trial.Tick();
    judge.Look(trial.world.clock.step);
  }
  return judge.Result();
}

WalkResult TryWalking(const TrialDog& dog, int seed, float turn, float seconds) {
  DogTrial trial(dog, seed, TrialHeading(seed));
  return TryWalking(trial, turn, seconds);
}

// --- with one

void AddGround(DogTrial& trial, const std::vector<Box>& walls) {
  World& world = trial.world;
  const Ref<NavigationShape> ground = world.Make("Ground")->Add<NavigationShape>();
  // The half height of 0.5 around y = -0.5 puts the top of the ground at y = 0.
  ground->box = {{0, -0.5f, 0}, {20, 0.5f, 20}};
  for (const Box& wall : walls) {
    const Ref<Object> block = world.Make("Wall");
    block->layer = Layers::stageLayer;
    block->SetPosition(wall.centre);
    block->Add<BoxCollider>()->SetShape({{}, wall.half});
    const Ref<NavigationShape> shape = block->Add<NavigationShape>();
    shape->box = {{}, wall.half};
    shape->isWalkable = false;
  }
  // Comes after the last shape is added, so that a path asked for right afterwards already knows
  // the walls.
  world.Get<Navigation>().RebuildNow();
}

// Fails with -1 when no path is accepted, when the walk ends or time runs out before arrival is
// told, or when it is told too far from the target.
static float WalkTo(DogTrial& trial, Vector3 place, float seconds) {
  const Ref<Object> target = trial.world.Make("Target");
  target->SetPosition(place);
  bool isDone = false;
  if (!trial.hub->walkControllerRef->SetPathingTarget(target, [&] { isDone = true; }, {.isGroundPosition = true}))
    return -1;
  trial.hub->StartSimulatedWalk();
  for (float time = 0; time < seconds && trial.hub->IsWalking(); time += trial.world.clock.step) {
    trial.Tick();
    // Looked at straight after the tick, before the loop asks IsWalking again, so an arrival that
    // also ends the walk still counts.
    if (!isDone) continue;
    const Vector3 way = place - trial.dog->Get<DogAI>()->MiddleOfMouths();
    // Height is left out, because the target lies on the ground and the mouths are above it.
    return Vector3{way.x, 0, way.z}.Length() < 1.6f ? time : -1;
  }
  return -1;
}

float TryReaching(DogTrial& trial, float bearing, float distance, float seconds) {
  AddGround(trial);
  trial.TickFor(1);
  const Vector3 way = Ahead(trial.dog->Rotation().Angles().y + bearing) * distance;
  return WalkTo(trial, trial.hub->bodyFront->Position() + way, seconds);
}

float TryReaching(const TrialDog& dog, int seed, float bearing, float distance, float seconds) {
  DogTrial trial(dog, seed, TrialHeading(seed));
  return TryReaching(trial, bearing, distance, seconds);
}

float TryCarrying(const TrialDog& dog, int seed, const std::string& thing, float distance, float seconds) {
  DogTrial trial(dog, seed, TrialHeading(seed));
  AddGround(trial);
  DogAI& mind = *trial.dog->Get<DogAI>();
  MouthController& mouth = *trial.dog->Get<MouthController>();
  // With the mind switched off, the grab and the walk come from this trial alone.
  mind.SetEnabled(false);
  const Ref<Object> load = LayBeforeMouth(*trial.dog, thing);
  trial.TickFor(1);
  mind.SetTargetObject(load);
  mouth.GrabObject(load, true);
  trial.TickFor(0.5f);
  // The seed picks one of eight directions: seed 11 gives 3 * 45 = 135 degrees.
  const float bearing = float(seed % 8) * 45;
  const Vector3 way = Ahead(trial.dog->Rotation().Angles().y + bearing) * distance;
  const float time = WalkTo(trial, trial.hub->bodyFront->Position() + way, seconds);
  // Arriving without the load is a failure too, however fast the walk was.
  return mouth.GetCarriedObject() == load ? time : -1;
}

float TryCrossing(const TrialDog& dog, int seed, float seconds) {
  DogTrial trial(dog, seed, TrialHeading(seed));
  // Both ends, x = 17 and x = -17, lie 3 metres inside the edge of the ground, which reaches to
  // 20.
  trial.dog->SetPosition({17, 0, 0});
  AddGround(trial);
  trial.TickFor(1);
  return WalkTo(trial, {-17, 0, 0}, seconds);
}

float TryTurningInCorner(const TrialDog& dog, int seed, float seconds) {
  // The nose points to -x; one wall is right ahead of it, the other one on its left or on its right.
  DogTrial trial(dog, seed, 0);
  const float side = seed % 2 ? 1 : -1, reach = trial.scale;
  // Both are measured to suit the dog's size. The wall ahead has its near face 0.4 scales before
  // the mouth. At scale 1 the side wall's centre is 1.8 from the middle line and its near face
  // 1.3; odd seeds put it at +z, even ones at -z.
  const float front = trial.hub->mouth->Position().x - 0.4f * reach, beside = side * (1.3f * reach + 0.5f);
  AddGround(trial, {{{front - 0.5f, 1.5f, 0}, {0.5f, 1.5f, 8}}, {{0, 1.5f, beside}, {8, 1.5f, 0.5f}}});
  trial.TickFor(1);
  const Ref<Object> target = trial.world.Make("Target");
  // Behind the dog and away from the side wall, so it has to turn out of the corner.
  target->SetPosition({5 * reach, 0, -side * 3 * reach});
  trial.hub->walkControllerRef->SetPathingTarget(target, {}, {.isGroundPosition = true});
  trial.hub->StartSimulatedWalk();
  for (float time = 0; time < seconds; time += trial.world.clock.step) {
    trial.Tick();
    // Worked out anew each tick, since the front body moves while the dog turns.
    const float yaw = AngleUtil::GetYFacingAngle(target->Position(), trial.hub->bodyFront->Position());
    if (ErrorOf(*trial.hub, yaw) < 25 && trial.hub->IsValidRotation()) return time;
  }
  return -1;
}

float TryFollowingCorners(const TrialDog& dog, int seed, float seconds) {
  // A room with two walls, each with a gap at its other end: the way is an S. Large dogs get a larger room.
  DogTrial trial(dog, seed, TrialHeading(seed));
  // The first wall leaves its gap at -z and the second at +z; the other four close the room. The
  // target lies beyond the second wall, at x = -9.5 before scaling.
  std::vector<Box> walls = {{{-2.5f, 1, 2}, {0.25f, 1, 4}}, {{-6.5f, 1, -2}, {0.25f, 1, 4}},
                            {{-4.5f, 1, 6}, {8, 1, 0.25f}}, {{-4.5f, 1, -6}, {8, 1, 0.25f}},
                            {{3, 1, 0}, {0.25f, 1, 6}},     {{-12, 1, 0}, {0.25f, 1, 6}}};
  // Dogs below scale 0.7 share the room of that size, where the target is at x = -6.65.
  const float size = std::max(trial.scale, 0.7f);
  for (Box& wall : walls) wall = {wall.centre * size, wall.half * size};
  AddGround(trial, walls);
  trial.TickFor(1);
  return WalkTo(trial, Vector3{-9.5f, 0, 0} * size, seconds);
}
