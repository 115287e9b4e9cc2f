#pragma once

class World;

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
/// Of the device's settings, those of the camera are still missing.
class GameSettings {
 public:
  static inline bool cappedGenetics = false;  // grown genes stop at what a tidy home can bear

  /// On the title only the volumes count.
  static void ApplyStoredSettings(World& world, bool fromMainMenu);
  static void ApplyGameLanguage(Language value, bool save);
};
