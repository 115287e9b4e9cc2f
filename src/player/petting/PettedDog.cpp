/*
 * Turns stroking time into a dog's reactions. The constructor locks its mind and bucking, and
 * Release undoes that, so the owner must call Release before dropping an object whose dog still
 * exists. Stroke adds up the time of one bout and from it drives face, head, belly, legs and mood;
 * Rest ends the bout. Kick runs on physics steps and acts only while Stroke has set the kicking
 * flag. Whether the dog likes petting is read once, at the start, and splits nearly all reactions
 * in two.
 */
#include "player/petting/PettedDog.h"

#include "core/space/RaycastUtil.h"
#include "core/util/CurveUtil.h"
#include "dog/body/feelings/DogParticleController.h"
#include "dog/body/head/DogNoises.h"
#include "dog/body/head/FaceController.h"
#include "dog/body/hub/LegController.h"
#include "dog/body/legs/BodyBuck.h"
#include "dog/body/legs/Limb.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "dog/mind/decision/DogAI.h"
#include "progression/goals/GoalsController.h"

// Forces and chances are tuned for a sixtieth of a second. Multiplying by seconds and this gives 1
// at 60 frames a second and 2 at 30, so the effect over a second stays about the same.
static constexpr float tunedFrameRate = 60;

// The tuning is kept by reference and must outlive this object.
PettedDog::PettedDog(Object& dog, const PettingTuning& tuning)
    : dog(dog),
      tuning(tuning),
      brain(dog.Get<DoggyBrain>()),
      legs(dog.Get<LegController>()),
      face(dog.GetBelow<FaceController>()),
      noises(dog.GetBelow<DogNoises>()),
      likesIt(brain->personality.pettablePersonality != PettablePersonalityType::DISLIKES_PETTING),
      whineChance(tuning.mediumWhineChance) {
  dog.Get<DogAI>()->SetEnabled(false);
  dog.Get<DogAI>()->LockDistractions();
  if (likesIt) legs->FreezeMotion();
  legs->buckRef->LockBucks();
}

void PettedDog::Release() {
  if (likesIt && currentPetTime >= tuning.legsGiveoutTime) noises->RequestGrunt(false);
  // Rest sets the bout's time back to 0, so the goal counts only if the bout still running at
  // release has lasted happyEyesTime.
  if (HasNoticed())
    GoalsController::ReportGoalEvent(likesIt ? GoalCondition::PET_DOG : GoalCondition::PET_UNPETTABLE_DOG, 1);
  SetHeadRubbed(false);
  RestoreFace();
  RestoreLegs();
  legs->UnfreezeMotion();
  legs->UnlockStabilitySteps();
  legs->buckRef->UnlockBucks();
  dog.Get<DogAI>()->UnlockDistractions();
  dog.Get<DogAI>()->SetEnabled(true);
}

void PettedDog::Stroke(const std::optional<Hit>& hit, Vector3 eye, float seconds) {
  if (hit && hit->body) {
    const float force = hit->body->object->layer == Layers::legsLayer ? tuning.petForceLegs : tuning.petForceStandard;
    // The push goes along the line of sight, away from the camera.
    hit->body->AddImpulseAt((hit->point - eye).Normalized() * (force * seconds * tunedFrameRate), hit->point);
  }
  const float before = std::exchange(currentPetTime, currentPetTime + seconds);
  // The flag is set only once the dog has noticed, and Rest leaves it alone, so Notice runs at
  // most once per grab.
  if (HasNoticed() && !std::exchange(faceChanged, true)) Notice();
  // Comparing the time before and after this frame catches the crossing once per bout. A kicking
  // dog keeps its legs for now; SetKicking lets them give out when the kicking ends.
  if (likesIt && before < tuning.legsGiveoutTime && currentPetTime >= tuning.legsGiveoutTime) {
    if (!isKicking) GiveOut();
    noises->RequestContentWhine();
  }
  const bool isOnHead = hit && hit->body && hit->body->object->layer == Layers::headLayer;
  const float patience = tuning.timeToCancelBodyPartReaction;
  SetHeadRubbed(likesIt && head.Lasts(isOnHead, seconds, tuning.timeToStartHeadReaction, patience));
  SetKicking(belly.Lasts(hit && IsBelly(*hit), seconds, tuning.timeToStartBellyReaction, patience));
  ChangeMood(seconds);
}

void PettedDog::Rest() {
  // Only the first resting frame after a bout gets past this. Legs that have given out stay limp
  // until Release or the next kicking.
  if (std::exchange(currentPetTime, 0) == 0) return;
  currentParticleTimer = 0;
  head = belly = {};
  SetHeadRubbed(false);
  SetKicking(false);
  RestoreFace();
}

bool PettedDog::Rub::Lasts(bool isHit, float seconds, float timeToStart, float timeToCancel) {
  // A miss shorter than timeToCancel pauses the count instead of clearing it. With both times at
  // 0.5, rubbing 0.3 s, slipping 0.2 s and rubbing 0.2 s more reaches 0.5 and starts the reaction.
  off = isHit ? 0 : off + seconds;
  on = isHit ? on + seconds : off >= timeToCancel ? 0 : on;
  return on >= timeToStart;
}

// --- face and mood

void PettedDog::Notice() {
  hasRequestedAngryFace = !likesIt;
  if (likesIt) brain->OnDogPraised();
  face->RequestFace(likesIt ? Face::SLEEP : Face::ANGRY);
}

void PettedDog::RestoreFace() {
  // The first call uses up the flag, so the next one, such as Release after Rest, asks for the
  // default face.
  if (std::exchange(hasRequestedAngryFace, false)) face->RequestFace(Face::ANGRY, 1);
  else face->RequestFace(Face::DEFAULT);
}

void PettedDog::SetHeadRubbed(bool isRubbed) {
  if (std::exchange(isPettedEmoting, isRubbed) == isRubbed) return;
  face->RequestEmote(isRubbed ? HeadEmote::PETTED : HeadEmote::PETTED_END);
  if (isRubbed) noises->RequestContentWhine();
}

void PettedDog::ChangeMood(float seconds) {
  Random& random = dog.world.random;
  if (likesIt) {
    // Mind the signs: by default the relief rates are positive and angerAdditionRate is negative,
    // and both go into UpdateAnger.
    brain->UpdateAnger(tuning.angerRefliefRate * seconds);
    brain->UpdateStress(tuning.stressReliefRate * seconds);
    brain->UpdateBoredom(tuning.boredomReliefRate * seconds);
    if (random.Chance(whineChance * seconds * tunedFrameRate)) {
      noises->RequestContentWhine();
      const float draw = random.Fraction();
      // Each such whine draws the next chance: 35% low, 35% medium, 30% high. Medium, 0.0025 a
      // sixtieth, means 0.15 whines a second, or one in about 7 s.
      whineChance = draw < 0.35f  ? tuning.lowWhineChance
                    : draw < 0.7f ? tuning.mediumWhineChance
                                  : tuning.highWhineChance;
    }
  } else {
    if (currentPetTime > tuning.madEyesTime) brain->UpdateAnger(tuning.angerAdditionRate * seconds);
    if (random.Chance(tuning.growlChance * seconds * tunedFrameRate)) noises->RequestGrowl(false);
  }
  currentParticleTimer += seconds;
  if (currentParticleTimer < tuning.particleRate) return;
  currentParticleTimer = 0;
  const auto moods = dog.Get<DogParticleController>();
  if (likesIt) moods->RequestHappyUpdateParticles();
  else moods->RequestAngryUpdateParticles();
}

// --- legs

/// The trunk is round, so all that faces more down than sideways is belly.
bool PettedDog::IsBelly(const Hit& hit) const {
  const Ref<Object> part = hit.body ? hit.body->object : nullptr;
  // Down is turned with the body part, so the belly is found even on a dog that lies on its side.
  // A dot product above 0.7 allows about 45 degrees from straight down.
  return part && (part == legs->bodyFront || part == legs->bodyBack) &&
         Dot(hit.normal, part->Rotation() * Vector3{0, -1, 0}) > 0.7f;
}

void PettedDog::SetKicking(bool kicks) {
  // Stroke calls this every frame, but only a change gets through, so the noises and leg time
  // start once.
  if (std::exchange(isKicking, kicks) == kicks) return;
  if (!kicks) return GiveOut();
  RestoreLegs();
  currentLegTime = 0;
  if (!likesIt) return noises->RequestGrowl(true);
  legs->LockStabilitySteps();
  noises->RequestContentWhine();
}

void PettedDog::Kick(float seconds) {
  // One kick lasts half a second: the torque rises to 200, swings to -300 and returns to 0, and
  // then the leg time starts over.
  static const Curve legCurveZ{{{0, 0}, {0.25f, 200}, {0.375f, -300}, {0.5f, 0}}};
  if (!isKicking) return;
  const float torque = CurveUtil::EvaluateAverage(legCurveZ, currentLegTime, currentLegTime - seconds);
  for (const Ref<Object>& leg : legs->GetLegsForBodySegment(*legs->bodyBack)) {
    // Hind legs with the stage within 0.3 below them are left out; only those in the air kick.
    if (!leg || RaycastUtil::StageRaycast(dog.world, leg->Position(), {0, -1, 0}, 0.3f)) continue;
    // With a jitter of 10, a draw of 2 gives -3, and draws from 5 up give 0. So about half the
    // steps push nothing, and the rest turn the curve's sign around.
    const float share = std::min(dog.world.random.Between(0, tuning.randomKickJitter) - 5, 0.f);
    legs->TorqueLeg(*leg, {0, 0, torque * share},
                    {.applyLimbCompensation = true,
                     .modifyLegStrength = true,
                     .restoreTension = true,
                     .rawTorque = true,
                     .damping = TorqueDamping::RoomLeft});
  }
  currentLegTime += seconds;
  if (currentLegTime >= legCurveZ.Length()) currentLegTime = 0;
}

void PettedDog::GiveOut() {
  // Earlier sleep requests are given back first, so no limb keeps one when this runs twice.
  RestoreLegs();
  if (!likesIt) return;
  legs->LockStabilitySteps();
  for (const LegStructure& leg : legs->GetAllLegStructures())
    if (leg.limb) strengthModKeys.emplace_back(leg.limb, leg.limb->RequestSleep());
}

void PettedDog::RestoreLegs() {
  // Taking the list out empties it, so a key is handed back once, however often this is called.
  for (const auto& [limb, key] : std::exchange(strengthModKeys, {}))
    if (limb) limb->RequestWakeUp(key);
}
