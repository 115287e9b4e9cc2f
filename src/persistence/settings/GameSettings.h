#pragma once
#include <string>

#include "engine/scene/Signal.h"

class World;
struct PlayerData;

enum class Language {
  DEFAULT,  // the device's
  ENGLISH,
  FRENCH,
  ITALIAN,
  GERMAN,
  SPANISH,
  CHINESE_TRAD,
  CHINESE_SIMP,
  KOREAN,
  RUSSIAN,
  JAPANESE
};

/// The player's settings on this device, and the options of the save slot that is being played.
class GameSettings {
 public:
  // --- of the device. `save` also stores the value for the next start.

  /// On the title only the volumes and the language count.
  static void ApplyStoredSettings(World& world, bool fromMainMenu);
  /// All but the language.
  static void RestoreDefaultSettings(World& world);

  static float GetStoredSFXVolume();
  static float GetStoredMusicVolume();
  static void ApplySFXVolume(World& world, float value, bool save);
  static void ApplyMusicVolume(World& world, float value, bool save);

  /// How the camera and the cursor follow the player, as last applied.
  struct Controls {
    bool xAxisInverted, yAxisInverted;
    float cameraSensitivity, gamepadSensitivity;  // 0 to 1
  };
  static constexpr Controls defaultControls{true, true, 0.5f, 0.5f};
  static inline Controls controls = defaultControls;
  static inline Signal<> controlsChanged;

  static bool GetStoredXAxisInvert();
  static bool GetStoredYAxisInvert();
  static float GetStoredCameraSensitivity();
  static float GetStoredGamepadSensitivity();
  static void ApplyXAxisInvert(bool value, bool save);
  static void ApplyYAxisInvert(bool value, bool save);
  static void ApplyCameraSensitivity(float value, bool save);
  static void ApplyGamepadSensitivity(float value, bool save);
  /// From `low` at a sensitivity of 0 over 1 in the middle to `high`.
  static float SensitivityMultiplier(float sensitivity, float low, float high);

  /// English until the player has chosen one.
  static Language GetStoredGameLanguage();
  static void ApplyGameLanguage(Language value, bool save);
  static Language GetSupportedSystemLanguage();
  static std::string GetLanguageStringForLanguage(Language language);

  // --- of the save slot

  static constexpr int defaultLifespanInMinutes = 35;  // as long as dogs are adult by nature
  static constexpr int longestLifespanInMinutes = 999'999;

  static inline bool dogDeathEnabled = true;
  static inline bool cappedGenetics = false;  // grown genes stop at what a tidy home can bear
  static inline bool passiveModeEnabled = false;
  static inline bool ghostAutoSpawnEnabled = true;
  static inline bool customAverageAdultDogLifespan = false;
  static inline int averageAdultDogLifespanInMinutes = defaultLifespanInMinutes;

  static bool IsDogDeathEnabled() { return dogDeathEnabled; }
  static bool AreGeneticsCapped() { return cappedGenetics; }
  static bool IsPassiveModeEnabled() { return passiveModeEnabled; }
  static bool IsGhostAutoSpawnEnabled() { return ghostAutoSpawnEnabled; }
  static bool IsCustomAverageAdultDogLifespanSet() { return customAverageAdultDogLifespan; }
  static int GetAverageAdultDogLifespanInMinutes() { return averageAdultDogLifespanInMinutes; }
  /// At least a minute, and no more than can be counted in seconds.
  static void SetAverageAdultDogLifespanInMinutes(int minutes);
  static void UseDefaultAdultDogLifespanInMinutes();

  static void SaveGameplayOptions(PlayerData& data);
  static void LoadGameplayOptions(const PlayerData& data);
};
