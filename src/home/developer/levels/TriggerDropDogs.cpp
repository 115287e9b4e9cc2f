/*
 * Plays the whole scene as one routine, from ProcessTrigger to FinishTrigger. The doors and the
 * pipe move by eases of their own, while the routine waits for the same number of seconds beside
 * them. Dogs are only requested here, so it also waits for open requests to end and then for the
 * landing zone to count them.
 */
#include "dog/registry/roster/DogRegistration.h"
#include "home/developer/levels/TriggerBase.h"
#include "home/pipes/PipeTriggers.h"
#include "presentation/motion/Inchworm.h"

/// Two doors slide apart, a pipe comes down and pours out dogs. It is over when all of them have landed.
class TriggerDropDogs : public TriggerBase {
 public:
  void ProcessTrigger(Callback finished) override {
    // A second start is ignored along with its callback, so the first caller is still the one who
    // gets told.
    if (dropping) return;
    TriggerBase::ProcessTrigger(std::move(finished));
    dropping = Run(DropRoutine());
  }

 private:
  Routine DropRoutine() {
    using enum Inchworm::EaseStyle;
    Slide(doorLeft, {-doorOpenDist, 0, 0}, doorOpenTime, Sin);
    Slide(doorRight, {doorOpenDist, 0, 0}, doorOpenTime, Sin);
    co_await Seconds(doorOpenTime);
    // Eases take a distance, not a target, so the present height is subtracted: from 40 to 25
    // gives -15.
    Slide(pipe, {0, pipeYEnd - pipe->Position().y, 0}, pipeDownDuration, Sin);
    co_await Seconds(pipeDownDuration);

    for (int i = 0; i < numDogs; ++i) {
      // The pause comes before each dog, the first too, so 10 dogs at 0.25 seconds take 2.5
      // seconds.
      co_await Seconds(timeBetweenDogs);
      DropDog();
    }
    while (Global<DogRegistration>()->HasOutstandingDogRequests()) co_await NextFrame();
    // The pipe stays down until no request is open in the registration, whoever made it.
    Slide(pipe, {0, pipeYStart - pipe->Position().y, 0}, pipeUpDuration, QuadraticIn);
    co_await Seconds(pipeUpDuration);

    while (landingZone->dogCount < numDogs) co_await NextFrame();
    landingZone->ClearDogs();
    // Comes last, because it removes the object that this routine belongs to and then calls back.
    FinishTrigger();
  }

  void DropDog() {
    Global<DogRegistration>()->RequestNewDog({.pos = dogSpawnPos,
                                              .rot = RandomRotation(object->world.random),
                                              .customDogAge = DogAge::ADULT,
                                              .playerOwned = false});
  }

  static void Slide(Ref<Object> part, Vector3 way, float seconds, Inchworm::EaseStyle style) {
    Global<Inchworm>()->RequestEase(part, way, seconds, {.adjustStartingPos = false, .easeStyle = style});
  }

  Ref<Object> pipe, doorLeft, doorRight;
  Ref<PipeLandingZone> landingZone;
  int numDogs = 10;
  float timeBetweenDogs = 0.25f;
  Vector3 dogSpawnPos;
  float doorOpenDist = 20, doorOpenTime = 1;
  float pipeYStart = 40, pipeYEnd = 25, pipeDownDuration = 2, pipeUpDuration = 1;
  FIELDS(pipe, doorLeft, doorRight, landingZone, numDogs, timeBetweenDogs, dogSpawnPos, doorOpenDist, doorOpenTime,
         pipeYStart, pipeYEnd, pipeDownDuration, pipeUpDuration)

  Running dropping;
};

COMPONENT(TriggerDropDogs)
