// The steps that need no target: which part of the dog each of them asks, and how it is stopped again.
#include "dog/mind/behaviors/DogBehaviorBase.h"
#include "dog/actions/acts/RuckusBehavior.h"
#include "dog/actions/acts/TeeterBehavior.h"
#include "dog/actions/digestion/BarfBehavior.h"
#include "dog/actions/digestion/ChokeOnFoodBehavior.h"
#include "dog/actions/digestion/DogEggLayingController.h"
#include "dog/actions/digestion/DogPoopController.h"
#include "dog/actions/digging/DogDenController.h"
#include "dog/actions/floating/FlyBehavior.h"
#include "dog/actions/floating/LevitateBehavior.h"
#include "dog/actions/postures/GroundGoofBehavior.h"
#include "dog/actions/postures/LieDownBehavior.h"
#include "dog/actions/postures/PlayBow.h"
#include "dog/actions/postures/PlayDeadBehavior.h"
#include "dog/actions/postures/RollOverBehavior.h"
#include "dog/actions/postures/SitBehavior.h"
#include "dog/actions/postures/SleepBehavior.h"
#include "dog/actions/voice/BarkBehavior.h"
#include "dog/actions/voice/DeathKnellBehavior.h"
#include "dog/actions/voice/HowlBehavior.h"
#include "dog/actions/voice/SneezeBehavior.h"
#include "dog/body/legs/BodyBuck.h"
#include "dog/mind/behaviors/TargetPointHelper.h"
#include "home/dens/DenExpansion.h"
#include "home/dens/DogDenInterior.h"

void DogBehaviorBase::RunAction(DogAction action) {
  const Callback done = WhenDone();
  if (BeginAct(action) || BeginWalk(action)) return;
  if (DoAtOnce(action)) return done();
  Log::Error("Unimplemented action: " + NameOf(action));
  runningAction = false;
}

/// Steps that are complete when their act says so.
bool DogBehaviorBase::BeginAct(DogAction action) {
  using enum DogAction;
  switch (action) {
    case WAIT_ONE_SECOND: CallIn(1, WhenDone()); break;
    case BUCK: The<BodyBuck>().RequestBuck(WhenDone()); break;
    case BOW: The<PlayBow>().RequestPlayBow(WhenDone()); break;
    case SIT: The<SitBehavior>().RequestSit(WhenDone()); break;
    case LIE_DOWN: The<LieDownBehavior>().RequestLieDown(WhenDone()); break;
    case SLEEP: The<SleepBehavior>().RequestSleep(WhenDone()); break;
    case ROLL_OVER: The<RollOverBehavior>().RequestRollOver(WhenDone()); break;
    case RUCKUS: The<RuckusBehavior>().RequestRuckus(WhenDone()); break;
    case GROUND_GOOF: The<GroundGoofBehavior>().RequestGoof(WhenDone()); break;
    case STANDING_TEETER: The<TeeterBehavior>().RequestTeeter(false, WhenDone()); break;
    case STANDING_TEETER_RUCKUS: The<TeeterBehavior>().RequestTeeter(true, WhenDone()); break;
    case FLY: The<FlyBehavior>().RequestFly(WhenDone()); break;
    case LEVITATE_TARGET: The<LevitateBehavior>().RequestLevitate(GetTarget(), WhenDone()); break;
    case HOWL: The<HowlBehavior>().RequestHowl(WhenDone()); break;
    case SNEEZE: The<SneezeBehavior>().RequestSneeze(WhenDone()); break;
    case BARF: The<BarfBehavior>().RequestBarf(WhenDone()); break;
    case CHOKE_ON_FOOD: The<ChokeOnFoodBehavior>().RequestChoke(WhenDone()); break;
    case LAY_EGGS: The<DogEggLayingController>().LayEggs(WhenDone(), false); break;
    case LAY_CAPSULE: The<DogEggLayingController>().LayEggs(WhenDone(), true); break;
    case SCRATCH_AT_GROUND: The<DogDenController>().RequestScratchAtGround(WhenDone()); break;
    default: return false;
  }
  return true;
}

/// Steps that are complete when the dog has arrived.
bool DogBehaviorBase::BeginWalk(DogAction action) {
  using enum DogAction;
  using Dens = SpotWish::Dens;
  const auto Seek = [&](const SpotWish& wish) {
    TargetPointHelper::TargetSpot(*associatedDog, wish, *this, WhenDone());
  };
  const auto Hide = [&](Dens dens, ExpansionType chamber = ExpansionType::NONE) {
    Seek({SpotWish::Kind::Isolated, dens, chamber});
  };
  switch (action) {
    case WALK_TO_RANDOM_POINT: TargetPointHelper::TargetRandomConnectedPoint(*associatedDog, WhenDone()); break;
    case WALK_TO_SPECIFIC_POINT:
      TargetPointHelper::TargetGivenPosition(*associatedDog, storedPosition, WhenDone());
      break;
    case WALK_TO_LOW_DOG_TRAFFIC_POINT: Seek({SpotWish::Kind::Quiet, Dens::Allowed}); break;
    case WALK_TO_HIGH_DOG_TRAFFIC_POINT: Seek({SpotWish::Kind::Busy, Dens::Never}); break;
    case WALK_TO_ISOLATED_POINT: Hide(Dens::Allowed); break;
    case WALK_TO_ISOLATED_POINT_DEN_DISCOURAGED: Hide(Dens::Never); break;
    case WALK_TO_ISOLATED_POINT_NEST_ENCOURAGED: Hide(Dens::Allowed, ExpansionType::NEST); break;
    case WALK_TO_ISOLATED_POINT_BEDROOM_ENCOURAGED: Hide(Dens::Allowed, ExpansionType::BEDROOM); break;
    case WALK_TO_DEN: Hide(Dens::Required); break;
    default: return false;
  }
  return true;
}

/// Steps that are complete as soon as they have begun. What lasts of them goes on until it is stopped.
bool DogBehaviorBase::DoAtOnce(DogAction action) {
  using enum DogAction;
  switch (action) {
    case BARK: The<BarkBehavior>().RequestBark(false); break;
    case RAPID_BARK: The<BarkBehavior>().RequestBark(true); break;
    case BUCK_CHAIN: The<BodyBuck>().RequestContinuousBucking(); break;
    case PLAY_DEAD: The<PlayDeadBehavior>().RequestPlayDead(); break;
    case DEATH_KNELL: The<DeathKnellBehavior>().RequestDeathKnell(); break;
    case POOP: The<DogPoopController>().Poop(); break;
    case OVERRIDE_HELD_OBJECT_TAGS: heldObjectTagsOverride = true; break;
    case EXPLORE: Log::Warning("TargetExploratoryPoint() does not currently work."); break;
    case EXPAND_DEN:
      if (storedDenExpansion) storedDenExpansion->GetAssociatedInterior()->ExpandDen();
      break;
    default: return false;
  }
  return true;
}

void DogBehaviorBase::FinalizeAction(DogAction action, bool naturalFinish) {
  using enum DogAction;
  switch (action) {
    case BUCK: return The<BodyBuck>().RequestBuckStop();
    case BUCK_CHAIN: return The<BodyBuck>().StopContinuousBucking();
    case BOW: return The<PlayBow>().RequestStop();
    case SIT: return The<SitBehavior>().RequestStandUp();
    case LIE_DOWN: return The<LieDownBehavior>().RequestStandUp();
    case SLEEP: return The<SleepBehavior>().RequestWakeUp();
    case ROLL_OVER: return The<RollOverBehavior>().RequestStandUp();
    case PLAY_DEAD: return The<PlayDeadBehavior>().RequestStopPlayingDead();
    case RUCKUS: return The<RuckusBehavior>().RequestRuckusEnd();
    case GROUND_GOOF: return The<GroundGoofBehavior>().RequestGoofEnd();
    case STANDING_TEETER:
    case STANDING_TEETER_RUCKUS: return The<TeeterBehavior>().RequestTeeterStop();
    case FLY: return The<FlyBehavior>().RequestStopFlying();
    case LEVITATE_TARGET: return The<LevitateBehavior>().RequestStopLevitating();
    case BARK:
    case RAPID_BARK: return The<BarkBehavior>().RequestStopBarking();
    case HOWL: return The<HowlBehavior>().RequestStop();
    case DEATH_KNELL: return The<DeathKnellBehavior>().RequestStopDeathKnell(naturalFinish);
    case SNEEZE: return The<SneezeBehavior>().RequestSneezeStop();
    case BARF: return The<BarfBehavior>().RequestStopBarfing();
    case CHOKE_ON_FOOD: return The<ChokeOnFoodBehavior>().RequestStopChoking();
    case SCRATCH_AT_GROUND: return The<DogDenController>().RequestStopScratchingAtGround();
    case WALK_TO_RANDOM_POINT:
    case WALK_TO_SPECIFIC_POINT:
    case WALK_TO_LOW_DOG_TRAFFIC_POINT:
    case WALK_TO_HIGH_DOG_TRAFFIC_POINT:
    case WALK_TO_ISOLATED_POINT:
    case WALK_TO_ISOLATED_POINT_DEN_DISCOURAGED:
    case WALK_TO_ISOLATED_POINT_NEST_ENCOURAGED:
    case WALK_TO_ISOLATED_POINT_BEDROOM_ENCOURAGED:
    case WALK_TO_DEN: return TargetPointHelper::StopWalking(*associatedDog);
    default: return;  // the others are over by themselves
  }
}
