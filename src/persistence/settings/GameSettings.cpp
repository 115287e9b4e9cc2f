/*
 * Applies the player's settings and keeps them in two places. Sound, controls and language live in
 * the preferences, outside the save slots: a getter reads the stored value, and an `Apply` method
 * puts it into effect and stores it when asked to. The gameplay options belong to a slot and are
 * copied to and from its `PlayerData`. The keys in getters and `Apply` methods must stay in step,
 * or a setting is lost at the next start.
 */
#include "persistence/settings/GameSettings.h"

#include "engine/resources/Device.h"
#include "engine/resources/Languages.h"
#include "engine/resources/Preferences.h"
#include "persistence/records/SaveFile.h"
#include "presentation/audio/SFXOverlord.h"

static constexpr float defaultVolume = 1;

void GameSettings::ApplyStoredSettings(World& world, bool fromMainMenu) {
  // Nothing is saved here, as the values have just come from the store.
  ApplySFXVolume(world, GetStoredSFXVolume(), false);
  ApplyMusicVolume(world, GetStoredMusicVolume(), false);
  // From the main menu the controls are left as they are.
  if (!fromMainMenu) {
    ApplyXAxisInvert(GetStoredXAxisInvert(), false);
    ApplyYAxisInvert(GetStoredYAxisInvert(), false);
    ApplyCameraSensitivity(GetStoredCameraSensitivity(), false);
    ApplyGamepadSensitivity(GetStoredGamepadSensitivity(), false);
  }
  ApplyGameLanguage(GetStoredGameLanguage(), false);
}

void GameSettings::RestoreDefaultSettings(World& world) {
  // Saved as well, so that the old values do not return at the next start. The language and the
  // options of the slot are not touched.
  ApplySFXVolume(world, defaultVolume, true);
  ApplyMusicVolume(world, defaultVolume, true);
  ApplyXAxisInvert(defaultControls.xAxisInverted, true);
  ApplyYAxisInvert(defaultControls.yAxisInverted, true);
  ApplyCameraSensitivity(defaultControls.cameraSensitivity, true);
  ApplyGamepadSensitivity(defaultControls.gamepadSensitivity, true);
}

// --- sound

float GameSettings::GetStoredSFXVolume() {
  return Preferences::Number("sfxVolume", defaultVolume);
}
float GameSettings::GetStoredMusicVolume() {
  return Preferences::Number("musicVolume", defaultVolume);
}

void GameSettings::ApplySFXVolume(World& world, float value, bool save) {
  // Takes effect at once, even when it is not saved, as for a value that is still being tried out.
  world.Get<SFXOverlord>().SetSFXVolume(value);
  if (save) Preferences::Set("sfxVolume", value);
}
void GameSettings::ApplyMusicVolume(World& world, float value, bool save) {
  world.Get<SFXOverlord>().SetMusicVolume(value);
  if (save) Preferences::Set("musicVolume", value);
}

// --- controls

bool GameSettings::GetStoredXAxisInvert() {
  // The preferences keep this as a whole number, and any value but 1 reads as not inverted.
  return Preferences::Whole("XInvert", defaultControls.xAxisInverted) == 1;
}
bool GameSettings::GetStoredYAxisInvert() {
  return Preferences::Whole("YInvert", defaultControls.yAxisInverted) == 1;
}
float GameSettings::GetStoredCameraSensitivity() {
  return Preferences::Number("camSensitivity", defaultControls.cameraSensitivity);
}
float GameSettings::GetStoredGamepadSensitivity() {
  return Preferences::Number("gamepadSensitivity", defaultControls.gamepadSensitivity);
}

template <class Value>
static void ApplyControl(Value& control, const char* key, Value value, bool save) {
  // The control is set before the signal, so that listeners who read `controls` find the new
  // value. The signal also goes out when the value is the same as before.
  control = value;
  GameSettings::controlsChanged();
  if (save) Preferences::Set(key, value);
}

void GameSettings::ApplyXAxisInvert(bool value, bool save) {
  ApplyControl(controls.xAxisInverted, "XInvert", value, save);
}
void GameSettings::ApplyYAxisInvert(bool value, bool save) {
  ApplyControl(controls.yAxisInverted, "YInvert", value, save);
}
void GameSettings::ApplyCameraSensitivity(float value, bool save) {
  ApplyControl(controls.cameraSensitivity, "camSensitivity", value, save);
}
void GameSettings::ApplyGamepadSensitivity(float value, bool save) {
  ApplyControl(controls.gamepadSensitivity, "gamepadSensitivity", value, save);
}

float GameSettings::SensitivityMultiplier(float sensitivity, float low, float high) {
  // The middle, 0.5, gives 1, and the ends give `low` and `high`. With `low` 0.5, a sensitivity of
  // 0.25 lies halfway down and gives 0.75; with `high` 3, one of 0.75 gives 2. Values outside 0 to
  // 1 count as the nearer end.
  const float fromMiddle = 2 * std::clamp(sensitivity, 0.f, 1.f) - 1;
  return std::lerp(1.f, fromMiddle < 0 ? low : high, std::abs(fromMiddle));
}

// --- language

static bool IsLanguage(Language value) {
  // Relies on English being the first and Japanese the last language of the enum. A language added
  // outside that range would be refused.
  return value >= Language::ENGLISH && value <= Language::JAPANESE;
}

Language GameSettings::GetStoredGameLanguage() {
  // The stored number may be anything, so it is checked before use, and English stands in for what
  // is no language.
  const auto stored = Language(Preferences::Whole("gameLanguage"));
  return IsLanguage(stored) ? stored : Language::ENGLISH;
}

void GameSettings::ApplyGameLanguage(Language value, bool save) {
  // Resolved before it is saved, so the store gets the language that was found and does not follow
  // the system afterwards.
  if (value == Language::DEFAULT) value = GetSupportedSystemLanguage();
  if (save) Preferences::Set("gameLanguage", int(value));
  const std::string name = GetLanguageStringForLanguage(value);
  // A language that the game has no texts for leaves the current one in place, though the choice
  // is already stored.
  if (std::ranges::count(Languages::Names(), name)) Languages::SetCurrent(name);
}

Language GameSettings::GetSupportedSystemLanguage() {
  const std::string code = Device::Language();
  // Must come before the code is cut to two letters, or "zh-TW" would end as simplified Chinese.
  // The cut lets regions share an entry: "fr-CA" becomes "fr".
  if (code == "zh-TW" || code == "zh-HK" || code == "zh-Hant") return Language::CHINESE_TRAD;
  static const std::map<std::string, Language> byCode{
      {"zh", Language::CHINESE_SIMP}, {"fr", Language::FRENCH}, {"de", Language::GERMAN},  {"it", Language::ITALIAN},
      {"ja", Language::JAPANESE},     {"ko", Language::KOREAN}, {"ru", Language::RUSSIAN}, {"es", Language::SPANISH}};
  const auto found = byCode.find(code.substr(0, 2));
  return found != byCode.end() ? found->second : Language::ENGLISH;
}

std::string GameSettings::GetLanguageStringForLanguage(Language language) {
  // In the order of the enum, starting at English, since the index is the distance from there. The
  // spelling must match `Languages::Names()`, or `ApplyGameLanguage` does not switch.
  static constexpr const char* names[] = {
      "english", "french",  "italian", "german", "spanish", "chinese (traditional)", "chinese (simplified)",
      "korean",  "russian", "japanese"};
  if (IsLanguage(language)) return names[int(language) - int(Language::ENGLISH)];
  Log::Error("No language code present for language: " + NameOf(language));
  return "en";
}

// --- of the save slot

void GameSettings::SetAverageAdultDogLifespanInMinutes(int minutes) {
  customAverageAdultDogLifespan = true;
  // At least 1, so 0 or a negative number becomes 1, and at most the longest span.
  averageAdultDogLifespanInMinutes = std::clamp(minutes, 1, longestLifespanInMinutes);
}

void GameSettings::UseDefaultAdultDogLifespanInMinutes() {
  customAverageAdultDogLifespan = false;
  averageAdultDogLifespanInMinutes = defaultLifespanInMinutes;
}

void GameSettings::SaveGameplayOptions(PlayerData& data) {
  data.cappedGenetics = cappedGenetics;
  data.dogDeathEnabled = dogDeathEnabled;
  data.passiveModeEnabled = passiveModeEnabled;
  // The record holds the opposite of the setting; loading turns it round again.
  data.ghostAutoSpawnDisabled = !ghostAutoSpawnEnabled;
  data.customAverageAdultDogLifespan = customAverageAdultDogLifespan;
  // Written even when the default is in use. The flag above decides at loading whether the number
  // counts.
  data.customAverageAdultDogLifespanInMinutes = averageAdultDogLifespanInMinutes;
}

void GameSettings::LoadGameplayOptions(const PlayerData& data) {
  cappedGenetics = data.cappedGenetics;
  dogDeathEnabled = data.dogDeathEnabled;
  passiveModeEnabled = data.passiveModeEnabled;
  ghostAutoSpawnEnabled = !data.ghostAutoSpawnDisabled;
  // Goes through the setter, so a number out of range in the file is clamped. Without the flag the
  // default is put back, and a span from a slot loaded earlier does not linger.
  if (data.customAverageAdultDogLifespan)
    SetAverageAdultDogLifespanInMinutes(data.customAverageAdultDogLifespanInMinutes);
  else UseDefaultAdultDogLifespanInMinutes();
}
