#include "dog/mind/brain/DoggyBrain.h"

#include "core/cheats/CheatEngine.h"
#include "dog/actions/digestion/DogEggLayingController.h"
#include "dog/actions/digestion/DogPoopController.h"
#include "dog/actions/postures/SleepBehavior.h"
#include "dog/body/feelings/DogParticleController.h"
#include "dog/body/head/FaceController.h"
#include "dog/body/head/MouthController.h"
#include "dog/mind/decision/DogAI.h"
#include "gut_garden/flora/DogGutController.h"
#include "persistence/clock/PauseController.h"
#include "persistence/scenes/SceneManagerBase.h"
#include "player/inventory/InventoryItem.h"

COMPONENT(DoggyBrain)

// --- set-up

void DoggyBrain::PreCreate(bool savedDog, bool traitsAllowed,
                           const std::optional<SaveableDogPersonality>& customPersonality) {
  LockNeeds();
  if (savedDog) return;
  if (const Ref<CheatEngine> cheats = CheatEngine::cheatRef; cheats && cheats->forceBrainAge)
    DebugSetDogAgeAndProgress(cheats->debugDogAge, cheats->debugDogAgeProgress);
  if (customPersonality) personality = *customPersonality;
  else if (traitsAllowed) personality = DogPersonality::GenerateNewPersonality(object->world.random);
}

void DoggyBrain::Initialize(bool permanentPlayerDog) {
  aiRef = object->Get<DogAI>();
  mouthRef = object->Get<MouthController>();
  particleRef = object->Get<DogParticleController>();
  poopRef = object->Get<DogPoopController>();
  eggRef = object->Get<DogEggLayingController>();
  sleepRef = object->Get<SleepBehavior>();
  gutRef = object->Get<DogGutController>();
  const auto scene = GlobalIfAny<SceneManagerBase>();
  isAtHome = scene && scene->currentGameMode == GameMode::HOME;
  initialized = true;
  CheckCocoonable();
  SetNeedsLocked(!permanentPlayerDog || isGhost);
}

void DoggyBrain::SetIsGhost() {
  isGhost = true;
  for (NeedBase* need : {&hunger, &energy}) need->locked = need->frozen = true;
}

void DoggyBrain::SetIsDisplayDog() {
  isDisplayDog = true;
  SetNeedsFrozen(true);
  LockEmotionParticles();
}

// --- needs

const NeedBase* DoggyBrain::GetNeedForType(Need need) const {
  switch (need) {
    case Need::Hunger: return &hunger;
    case Need::Stress: return &stress;
    case Need::Energy: return &energy;
    case Need::Anger: return &anger;
    case Need::Boredom: return &boredom;
    default: break;
  }
  Log::Error("Invalid Need: " + NameOf(need) + " passed into GetNeedForType");
  return nullptr;
}

float DoggyBrain::GetPercentageValueForNeed(Need need) const {
  const NeedBase* found = GetNeedForType(need);
  return found ? found->GetValue() : 0;
}

void DoggyBrain::SetNeed(Need need, float value) {
  if (NeedBase* found = GetNeedForType(need)) found->SetValue(value);
}

void DoggyBrain::SetNeedsLocked(bool locked) {
  for (const Need need : realNeeds) GetNeedForType(need)->locked = locked;
}

void DoggyBrain::SetNeedsFrozen(bool frozen) {
  for (const Need need : realNeeds) GetNeedForType(need)->frozen = frozen;
}

void DoggyBrain::UpdateNeed(Need need, float amount) {
  NeedBase* found = GetNeedForType(need);
  if (!found) return;
  const float surplus = found->GetValue() + amount - 1;
  found->UpdateValue(amount);
  if (emotionParticlesLocked || isDead) return;
  if (need == Need::Hunger && amount > 0 && surplus > 0) barfMeter += surplus;
  if (!particleRef) return;
  if (need == Need::Boredom && amount > 0) particleRef->RequestHappyUpdateParticles();
  if (need == Need::Anger && amount < 0) particleRef->RequestAngryUpdateParticles();
  if (need == Need::Stress && amount < 0) particleRef->RequestStressUpdateParticles();
}

float DoggyBrain::GetRelief(Need need, float amount) const {
  const NeedBase* found = GetNeedForType(need);
  return found ? found->GetNeedScore() - found->GetPotentialNeedScore(amount) : 0;
}

Need DoggyBrain::GetCurrentNeed(bool closeToFailure) const {
  if (IsHungry(closeToFailure)) return Need::Hunger;
  if (IsTired(closeToFailure)) return Need::Energy;
  if (IsAngry()) return Need::Anger;
  if (IsStressed()) return Need::Stress;
  return IsBored(closeToFailure) ? Need::Boredom : Need::None;
}

static constexpr float minNeedForHappiness = 0.5f;

bool DoggyBrain::IsHappy() const {
  return std::ranges::all_of(realNeeds,
                             [&](Need need) { return GetPercentageValueForNeed(need) >= minNeedForHappiness; });
}

float DoggyBrain::GetHappyPercentage() const {
  const float mean = (hunger.GetValue() + energy.GetValue()) / 2;
  return IsHappy() ? (mean - minNeedForHappiness) / (1 - minNeedForHappiness) : 0;
}

bool DoggyBrain::IsSleeping() const {
  return sleepRef && sleepRef->IsRunning();
}

// --- each frame

void DoggyBrain::EachFrame() {
  if (isDead || !initialized || isDisplayDog) return;
  const float seconds = FrameSeconds();
  TickBrainAge();
  DecayNeeds();
  CheckStarvation();
  barfMeter = std::max(barfMeter - barfDecayRate * seconds, 0.f);
  if (aiRef) {
    CheckNeedDistractions();
    CheckRoomBasedDistractions();
  }
  UpdateEmotionalVisuals();
  UpdateBehaviorReinforcementTimers();
  if (hunger.GetValue() <= hungerStressCutoff) stress.UpdateValue(-hungerStressDecayRate * seconds);
  if (mouthRef && mouthRef->IsCarryingObject()) boredom.UpdateValue(boredomFromHoldingObjectRate * seconds);
}

/// A dog calms down even while the game is paused.
void DoggyBrain::DecayNeeds() {
  const float seconds = FrameSeconds();
  if (!PauseController::IsGamePaused()) {
    const float ancient = GetAncientPercentage();
    energy.Decay(Mix(energyDecay, ancientEnergyDecay, ancient) * seconds);
    hunger.Decay(Mix(hungerDecay, ancientHungerDecay, ancient) * seconds);
    boredom.Decay(boredomDecay * seconds);
  }
  anger.Decay(moodRecovery * seconds);
  stress.Decay(moodRecovery * seconds);
}

/// Anger shows rather than stress.
void DoggyBrain::UpdateEmotionalVisuals() {
  if (!particleRef) return;
  const Need mood = IsAngry() ? Need::Anger : IsStressed() ? Need::Stress : Need::None;
  const Need puffed = emotionParticlesLocked ? Need::None : mood;
  if (puffed != moodInParticles) {
    if (moodInParticles != Need::None) particleRef->RequestParticlesEnd(moodParticles);
    if (puffed == Need::Anger) moodParticles = particleRef->RequestAngrySteamParticlesStart();
    if (puffed == Need::Stress) moodParticles = particleRef->RequestStressParticlesStart();
    moodInParticles = puffed;
  }
  if (emotionParticlesLocked || mood == moodOnFace) return;  // a sleeper keeps its eyes shut
  moodOnFace = mood;
  if (const Ref<FaceController> face = object->Get<FaceController>())
    face->SetDefaultFace(mood == Need::Anger ? Face::ANGRY : mood == Need::Stress ? Face::WINCE : Face::DEFAULT);
}

// --- the record

SaveableDoggyBrain DoggyBrain::Save() const {
  return {.anger = anger.GetValue(),
          .hunger = hunger.GetValue(),
          .energy = energy.GetValue(),
          .stress = stress.GetValue(),
          .boredom = boredom.GetValue(),
          .isDead = isDead,
          .requiresDeath = requiresDeath,
          .deathReason = deathReason,
          .hasShownNearDeathPopup = hasShownNearDeathPopup,
          .hasShownHungerPainsPopup = hasShownHungerPainsPopup,
          .barfMeter = barfMeter,
          .currentMaxHungerTime = currentMaxHungerTime,
          .dogAge = currentDogAge,
          .dogAgeProgress = currentDogAgeProgress,
          .lifeExtension = dogLifeExtension,
          .endOfLifeModifier = endOfLifeModifier,
          .hatchedFromEgg = hatchedFromEgg,
          .personality = personality,
          .dogOpinions = SerializableDictionary<uint64_t, Opinion>(dogOpinions),
          .reinforcement = SerializableDictionary<std::string, float>(reinforcement.keyToReinforcementDict)};
}

void DoggyBrain::Load(const SaveableDoggyBrain& record) {
  static constexpr float longestLife = 600'000;  // seconds; beyond it, the time of a frame is lost in the rounding
  // Nobody dies of a damaged file.
  const auto Passed = [](float seconds, float most) { return seconds >= 0 && seconds <= most ? seconds : 0; };
  const auto Restore = [](NeedBase& need, float value) { need.SetValue(std::isfinite(value) ? value : 1); };
  Restore(anger, record.anger);
  Restore(hunger, record.hunger);
  Restore(energy, record.energy);
  Restore(stress, record.stress);
  Restore(boredom, record.boredom);
  hasShownNearDeathPopup = record.hasShownNearDeathPopup;
  hasShownHungerPainsPopup = record.hasShownHungerPainsPopup;
  hatchedFromEgg = record.hatchedFromEgg;
  barfMeter = record.barfMeter;
  timeStarving = currentMaxHungerTime = Passed(record.currentMaxHungerTime, hungryForDeathTime);
  LoadDogAgeFromSavedDog(record.dogAge == DogAge::NONE ? DogAge::ADULT : record.dogAge,
                         Passed(record.dogAgeProgress, longestLife),
                         std::clamp(record.endOfLifeModifier, endOfLifeModifierLow, longestLife),
                         std::clamp(record.lifeExtension, 0.f, longestLife));
  personality = record.personality ? *record.personality : DogPersonality::GenerateNewPersonality(object->world.random);
  record.dogOpinions.Load(dogOpinions);
  record.reinforcement.Load(reinforcement.keyToReinforcementDict);
  std::erase_if(reinforcement.keyToReinforcementDict, [](const auto& learned) {
    const float position = Reinforcement::PositionOf(learned.second);
    return position < 0 || position > 1;
  });
  if (record.requiresDeath && !record.isDead) PrepareToDie(record.deathReason);
}
