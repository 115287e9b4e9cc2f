// What the brain offers the dog's AI: bodily urges at once, needs and whims every few seconds.
#include "dog/mind/brain/DoggyBrain.h"
#include "dog/actions/digestion/DogEggLayingController.h"
#include "dog/actions/digestion/DogPoopController.h"
#include "dog/mind/behaviors/DogBehaviorBase.h"
#include "dog/mind/decision/DogAI.h"
#include "dog/mind/distractions/DistractionDie.h"
#include "dog/mind/distractions/Distractions.h"
#include "dog/mind/distractions/Urges.h"
#include "gut_garden/flora/DogGutController.h"
#include "home/rooms/RoomBase.h"
#include "persistence/settings/GameSettings.h"
#include "progression/goals/ResearchManager.h"
#include "progression/tutorial/TutorialController.h"

// --- stomach

bool DoggyBrain::CanBarf() const {
  return barfMeter >= barfMax || (gutRef && gutRef->HasEatenTooMuchDirt());
}

static float ChokingFactor(DogAge age) {
  switch (age) {
    case DogAge::PUPPY: return 10;
    case DogAge::CHILD: return 5;
    case DogAge::TEEN: return 2;
    case DogAge::YOUNG_ADULT: return 1;
    default: return 0.75f;
  }
}

void DoggyBrain::OnBiteTaken() {
  if (object->world.random.Chance(baseChokingChance * ChokingFactor(currentDogAge))) ChokeOnFood();
}

void DoggyBrain::ChokeOnFood() {
  if (!aiRef || TutorialController::IsTutorialActive()) return;
  aiRef->TryAddNewDistraction(std::make_shared<DistractionChoke>(*aiRef, 10), false);
}

bool DoggyBrain::CanLayCapsule() const {
  if (!eggRef || !eggRef->CanLayCapsule()) return false;
  const auto research = GlobalIfAny<ResearchManager>();
  return research && research->DoesUnlockedResearchExist();
}

// --- offers

void DoggyBrain::CheckNeedDistractions() {
  if (!isGhost && OfferBodilyUrge()) return;
  currentNeedDistractionCheckTimer -= FrameSeconds();
  if (currentNeedDistractionCheckTimer >= 0) return;
  currentNeedDistractionCheckTimer = needDistractionCheckTimer;

  bool hasUnmetNeed = false;
  for (const Need need : {Need::Hunger, Need::Energy, Need::Boredom, Need::Stress, Need::Anger}) {
    const Urge urge = OfferNeed(need);
    if (urge == Urge::Served || IsSleeping()) return;
    hasUnmetNeed |= urge == Urge::Unmet;
  }
  OfferWhim(hasUnmetNeed);
}

/// True when nothing else matters now.
bool DoggyBrain::OfferBodilyUrge() {
  DogAI& ai = *aiRef;
  if (requiresDeath && GameSettings::dogDeathEnabled) {
    ai.TryAddNewDistraction(std::make_shared<DistractionDie>(ai, 1, deathReason), false, true, true);
    return true;
  }
  requiresDeath = false;
  if (CanBarf() && ai.TryAddNewDistraction(std::make_shared<DistractionBarf>(ai, 1), false)) return true;
  if (poopRef && poopRef->NeedsToPoop() && ai.TryAddNewDistraction(std::make_shared<DistractionPoop>(ai, 1), false))
    return true;
  return eggRef && eggRef->ReadyToLayEggs() &&
         ai.TryAddNewDistraction(std::make_shared<DistractionLayEggs>(ai, 1, false));
}

DoggyBrain::Urge DoggyBrain::OfferNeed(Need need) {
  const float value = GetPercentageValueForNeed(need);
  if (value >= needDistractionThreshold) return Urge::None;
  DogAI& ai = *aiRef;
  if (DogAI::WillBehaviorSolveForNeed(ai.GetCurrentBehavior(), need)) return Urge::Served;

  const auto urge = std::make_shared<DistractionNeed>(ai, GetUrgeWeight(need), need);
  const bool canWait = need != Need::Hunger && need != Need::Energy;
  const bool isExhausted = need == Need::Energy && value <= 0;
  const bool mayTry = ai.CanTryRunDistraction(*urge, canWait, false, isExhausted);
  const bool isFelt = !mayTry || ai.DoesNewDistractionPassRandomCheck(*urge);
  const bool isOverwhelming = need == Need::Stress || need == Need::Anger;  // no test holds these back
  if ((isOverwhelming || (mayTry && isFelt)) && ai.TryAddNewDistraction(urge, true, false)) return Urge::Served;
  return isFelt ? Urge::Unmet : Urge::None;
}

float DoggyBrain::GetUrgeWeight(Need need) const {
  const float shortfall = 1 - GetPercentageValueForNeed(need) / needDistractionThreshold;
  switch (need) {
    case Need::Hunger:
      if (personality.Is(FoodPersonalityType::FOOD_OBSESSED)) return foodObsessedHungerCurve.At(shortfall);
      if (personality.Is(FoodPersonalityType::FOOD_AVERSE)) return foodAverseHungerCurve.At(shortfall);
      return standardHungerCurve.At(shortfall);
    case Need::Energy:
      if (personality.Is(EnergyPersonalityType::GOOF)) return goofSleepWeightCurve.At(shortfall);
      if (personality.Is(EnergyPersonalityType::LAYABOUT)) return layaboutSleepWeightCurve.At(shortfall);
      return shortfall;
    case Need::Boredom:
      if (personality.Is(MischiefPersonalityType::POLITE)) return politeBoredomCurve.At(shortfall);
      if (personality.Is(MischiefPersonalityType::MISCHEVIOUS)) return mischieviousBoredomCurve.At(shortfall);
      return shortfall;
    default: return shortfall;
  }
}

static bool IsBusyWith(const DogAI& ai, FixationType group) {
  return ai.GetCurrentBehavior() && ai.GetCurrentBehavior()->fixationType == group;
}

/// At most one is taken.
void DoggyBrain::OfferWhim(bool hasUnmetNeed) {
  DogAI& ai = *aiRef;
  const bool isQuiet = personality.Is(LoudnessPersonalityType::QUIET);
  if (hasUnmetNeed && !isQuiet && ai.TryAddNewDistraction(std::make_shared<DistractionBark>(ai, 1))) return;
  if (!isGhost && CanLayCapsule() && ai.TryAddNewDistraction(std::make_shared<DistractionLayEggs>(ai, 0.5f, true)))
    return;
  if (OfferCompanyChange()) return;

  const bool isNoisy =
      personality.Is(MischiefPersonalityType::MISCHEVIOUS) ? !isQuiet : personality.Is(LoudnessPersonalityType::LOUD);
  if (isNoisy && !IsBusyWith(ai, FixationType::BARK_RANDOMLY) && !IsBusyWith(ai, FixationType::BARK_RAPIDLY) &&
      ai.TryAddNewDistraction(std::make_shared<DistractionBarkRandomly>(ai, personalityDistractionWeight, false)))
    return;

  if (ai.GetCurrentBehavior()) return;
  const float weight = reinforcementDistractionWeight * Reinforcement::PositionOf(reinforcement.HighestScore());
  ai.TryAddNewDistraction(std::make_shared<DistractionReinforcement>(ai, weight));
}

bool DoggyBrain::OfferCompanyChange() {
  DogAI& ai = *aiRef;
  const Ref<RoomBase> room = personality.Is(SocialPersonalityType::STANDARD) ? nullptr : ai.GetCurrentRoom();
  if (!room) return false;
  const bool isAlone = room->GetNumberOfDogsInRoom() <= 1;
  if (personality.Is(SocialPersonalityType::SOCIAL))
    return isAlone && !IsBusyWith(ai, FixationType::GET_CLOSER_TO_DOGS) &&
           ai.TryAddNewDistraction(std::make_shared<DistractionMoveTowardsDogs>(ai, personalityDistractionWeight));
  return !isAlone && !IsBusyWith(ai, FixationType::GET_AWAY_FROM_DOGS) &&
         ai.TryAddNewDistraction(std::make_shared<DistractionMoveAwayFromDogs>(ai, personalityDistractionWeight));
}

/// One tune is for dancing. Two at once are a racket.
void DoggyBrain::CheckRoomBasedDistractions() {
  currentRoomDistractionTimer -= FrameSeconds();
  if (currentRoomDistractionTimer > 0) return;
  currentRoomDistractionTimer = roomDistractionCheckRate;
  DogAI& ai = *aiRef;
  const Ref<RoomBase> room = ai.GetCurrentRoom();
  const int tunes = room ? room->GetNumberOfActiveMusicPlayers() : 0;
  if (tunes == 1)
    ai.TryAddNewDistraction(std::make_shared<DistractionDance>(ai, 1, personality.Is(EnergyPersonalityType::LAYABOUT)));
  else if (tunes > 1 && !personality.Is(LoudnessPersonalityType::QUIET))
    ai.TryAddNewDistraction(std::make_shared<DistractionBarkRandomly>(ai, 1, true));
}
