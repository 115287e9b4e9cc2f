#include "persistence/settings/GameSettings.h"

#include "engine/resources/Device.h"
#include "engine/resources/Languages.h"
#include "engine/resources/Preferences.h"
#include "presentation/audio/SFXOverlord.h"

static constexpr const char* names[] = {
    "",       "english", "french",  "italian", "german", "spanish", "chinese (traditional)", "chinese (simplified)",
    "korean", "russian", "japanese"};

static Language LanguageOfDevice() {
  const std::string code = Device::Language();
  if (code == "zh-TW" || code == "zh-HK" || code == "zh-Hant") return Language::CHINESE_TRAD;
  static const std::map<std::string, Language> byCode{
      {"zh", Language::CHINESE_SIMP}, {"fr", Language::FRENCH}, {"de", Language::GERMAN},  {"it", Language::ITALIAN},
      {"ja", Language::JAPANESE},     {"ko", Language::KOREAN}, {"ru", Language::RUSSIAN}, {"es", Language::SPANISH}};
  const auto found = byCode.find(code.substr(0, 2));
  return found != byCode.end() ? found->second : Language::ENGLISH;
}

void GameSettings::ApplyStoredSettings(World& world, bool fromMainMenu) {
  SFXOverlord& sound = world.Get<SFXOverlord>();
  sound.SetSFXVolume(Preferences::Number("sfxVolume", 1));
  sound.SetMusicVolume(Preferences::Number("musicVolume", 1));
  if (!fromMainMenu) ApplyGameLanguage(Language(Preferences::Whole("gameLanguage")), false);
}

void GameSettings::ApplyGameLanguage(Language value, bool save) {
  if (value <= Language::DEFAULT || value > Language::JAPANESE) value = LanguageOfDevice();
  if (save) Preferences::Set("gameLanguage", int(value));
  const std::string name = names[int(value)];
  if (std::ranges::count(Languages::Names(), name)) Languages::SetCurrent(name);
}
