#pragma once
#include "dog/genome/looks/CheatLooks.h"
#include "dog/mind/brain/DogAge.h"
#include "engine/scene/Template.h"
#include "persistence/records/DogRecords.h"
#include "persistence/settings/GameSettings.h"

class DoggyBrain;
class DogRegistration;

/// The developer settings of a scene, the commands for developers, and slow motion. Others read the settings here when
/// they need them and never keep them. In the players' build, settings that only developers may use have no effect.
class CheatEngine : public Component {
 public:
  static inline Ref<CheatEngine> cheatRef;  // of the current scene; there may be none

  // --- settings

  bool publicBuild = false;               // no keys for developers
  bool demoMode = false;                  // some buttons and the pause key do nothing
  bool saveModeBreedingOverride = false;  // saves the home's layout as that of the breeding centre
  std::string debugSave;                  // resource path of a saved game to load in place of the player's
  bool clearDataOnLoad = false;           // begins without the saved game
  bool startWithAllResearchUnlocked = false;
  bool tutorialEnabled = true;
  bool muteMusic = false;  // in the home
  float cheatTimescale = 10;
  bool autoTimescale = false;               // applies it without the key
  bool framerateUpdateOnTimescale = false;  // slower times are ramped to, and played in finer steps
  float speedRampTime = 0.25f;              // game seconds
  bool runInBackground = true;
  bool slowmo = false;
  float slowmoTimescale = 0.25f, slowmoSpeedRamp = 0.25f;
  bool inGameTimeEnabled = true;
  bool forceBrainAge = false;  // new dogs have this age:
  float debugDogAgeProgress = 0;
  DogAge debugDogAge = DogAge::ADULT;
  bool enableUI = true;
  bool AIEnabled = true;
  Language currentLanugage = Language::ENGLISH;  // of the key that tries out all languages
  bool randomDogGenes = false;
  std::string defaultDogGene, defaultDomRecDogGene;  // of new dogs
  std::optional<SaveableDogProfile> defaultDogProfile;
  std::optional<SaveableDogGene> defaultDogGeneFull;  // goes before defaultDogGene
  bool manualDogGenetics = false;                     // these looks go before those of the genes:
  CheatLooks cheatLooks;
  FIELDS(publicBuild, demoMode, saveModeBreedingOverride, debugSave, clearDataOnLoad, startWithAllResearchUnlocked,
         tutorialEnabled, muteMusic, cheatTimescale, autoTimescale, framerateUpdateOnTimescale, speedRampTime,
         runInBackground, slowmo, slowmoTimescale, slowmoSpeedRamp, inGameTimeEnabled, forceBrainAge,
         debugDogAgeProgress, debugDogAge, enableUI, AIEnabled, currentLanugage, randomDogGenes, defaultDogGene,
         defaultDomRecDogGene, defaultDogProfile, defaultDogGeneFull, manualDogGenetics, cheatLooks)

  /// Whatever a scene says, players get the game as it is meant. Their build does this by itself.
  void ForgetDeveloperSettings();

  // --- time

  void ToggleSlowmo();
  /// Slows the game down for a moment: after `waitTime` game seconds, for `holdTime` real ones.
  void RequestSpeedRamp(float holdTime, float waitTime);
  /// Changes cheatTimescale as soon as time runs at its normal speed.
  static void ResetCheatTimescale(float newTarget);

  // --- Commands. Unless a script gives them, they do nothing during the tutorial and in the breeding centre.

  static bool CanRunCommand();
  static void UnlockAllResearch(bool fromScript = false);
  static void UnlockAdditionalPens(int count);
  static void KillDog(uint64_t dogID);
  static void AddUnfertilizedEggToInventory(int num, bool fromScript = false);
  static void SendGoalEvent(const std::string& condition, int value);
  static void SpawnDog(int num);
  static void ImportDog(const std::string& dogCode);
  static void SpawnItem(const std::string& itemName, int num);
  static void DestroyDog(uint64_t dogID);
  /// `particles` appear in the place of each dog.
  static void DestroyAllDogs(const Template& particles = {}, bool safeDestroy = false, bool fromScript = false,
                             bool fromTravel = false);
  static void KillAllDogs(Ref<DogRegistration> dogs, const Template& particles, bool safeDestroy, bool fromTravel);

  // Any part of a name will do: "goof" for a goofy dog.
  static void SetFoodPersonality(uint64_t dogID, const std::string& name);
  static void SetSocialPersonality(uint64_t dogID, const std::string& name);
  static void SetEnergyPersonality(uint64_t dogID, const std::string& name);
  static void SetMischiefPersonality(uint64_t dogID, const std::string& name);
  static void SetNicenessPersonality(uint64_t dogID, const std::string& name);
  static void SetPettablePersonality(uint64_t dogID, const std::string& name);

  static void SetDogAgeProgress(uint64_t dogID, float progress);
  static void SetDogHunger(uint64_t dogID, float value, bool fromScript = false);
  static void SetDogStress(uint64_t dogID, float value);
  static void SetDogBoredom(uint64_t dogID, float value);
  static void SetDogAnger(uint64_t dogID, float value);
  static void SetDogEnergy(uint64_t dogID, float value);

  /// Changes one of the settings: `Set(&CheatEngine::enableUI, false)`.
  template <class T>
  static void Set(T CheatEngine::*setting, std::type_identity_t<T> value, bool fromScript = false) {
    if (cheatRef && (fromScript || CanRunCommand())) (*cheatRef).*setting = std::move(value);
  }
  /// The first age whose name has that part.
  static void SetDebugDogAge(const std::string& name);
  /// Gives all dogs the age of the settings.
  static void UpdateBrainAges();
  static void UpdateTime(int hours);

  void Created() override;
  void Begin() override;
  void EachFrame() override;
  /// Slow motion ends with its scene.
  void Removed() override { Use({1, originalfixedDelta, normalFramerate}); }

 private:
  void HandleKeys();  // of developers
  void FollowTimescale();
  void UpdateUIStatus();
  void UpdateAIEnabledStatus();

  /// One change of the time scale, with all that changes along.
  static constexpr int normalFramerate = 60;
  struct Speed {
    float timescale = 0, fixedDelta = 0, framerate = 0;
  };
  Speed CurrentSpeed() const;
  void Use(const Speed& speed);
  void RampTo(float timescale);
  void SpeedRamp();
  Routine SpeedRampRoutine(float holdTime, float waitTime);

  static constexpr int maxItemsPerCommand = 50;
  bool previousUIValue = true, previousAIValue = true;
  Speed previous, target;
  float previousTargetTimescale = 0, targetTimescale = 0;
  float totalTimePassed = 0;
  bool isSpeedRamping = false, speedRampRoutineActive = false;
  std::optional<float> resetCheatTimescaleTarget;
  float originalfixedDelta = 0;

  Ref<Object> GUIRef;
  Ref<DogRegistration> dogRegRef;
};
