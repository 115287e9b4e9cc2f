/*
 * Controls sound by category in two independent ways. Volumes are always computed from the
 * designed values, which are read once at construction, so repeated changes don't add up. Locks
 * and the listening place leave the volumes alone and work through a named fade on the world's
 * categories.
 */
#include "presentation/audio/SFXOverlord.h"

#include "engine/sound/Sound.h"
#include "presentation/audio/MusicPlaylistController.h"

static constexpr float categoryFadeTime = 1, cutTime = 0.05f;  // seconds

SFXOverlord::SFXOverlord(World& world) : sound(world.Get<Sound>()) {
  for (const std::string& name : sound.Categories()) categoryVolumes[name] = sound.CategoryVolume(name);
}

// --- locks

void SFXOverlord::FadeWorld(float seconds) {
  // Derived from the current state alone, so callers change the locks or the ears before they call
  // this.
  const bool isHeard = sfxLocks.empty() || sound.ears;
  for (const auto& [name, volume] : categoryVolumes)
    if (IsCategoryInWorldSFX(name)) sound.FadeCategory(name, "open screen", isHeard, seconds);
}

void SFXOverlord::LockInWorldSFX(LockReason reason) {
  // A reason is held once at most, so a single unlock releases it however often it was locked.
  if (std::ranges::count(sfxLocks, reason)) return;
  sfxLocks.push_back(reason);
  if (sfxLocks.size() == 1) FadeWorld(categoryFadeTime);
}

void SFXOverlord::UnlockInWorldSFX(LockReason reason) {
  // Fades only when the last reason goes; one that wasn't held changes nothing.
  if (std::erase(sfxLocks, reason) && sfxLocks.empty()) FadeWorld(categoryFadeTime);
}

void SFXOverlord::RemoveAllSFXLocks() {
  sfxLocks.clear();
  FadeWorld(categoryFadeTime);
}

void SFXOverlord::ListenFrom(Ref<Object> place) {
  sound.ears = place;
  FadeWorld(cutTime);
}

// --- volumes

void SFXOverlord::Scale(bool isMusic, float volume) {
  for (const auto& [name, designed] : categoryVolumes)
    if (IsCategoryMusic(name) == isMusic) sound.SetCategoryVolume(name, designed * std::clamp(volume, 0.f, 1.f));
}

void SFXOverlord::SetSFXVolume(float volume) {
  sfxVolume = std::clamp(volume, 0.f, 1.f);
  Scale(false, sfxVolume);
}

void SFXOverlord::SetMusicVolume(float volume) {
  const bool wasSilent = musicVolume <= 0;
  musicVolume = std::clamp(volume, 0.f, 1.f);
  // A setting of 0.8 under a ceiling of 0.5 sounds at 0.5, while GetMusicVolume still answers 0.8.
  const float effective = std::min(musicVolume, musicVolumeOverride.value_or(musicVolume));
  Scale(true, effective);
  // When the setting rises from zero, the location is entered again, which starts its music.
  if (wasSilent && effective > 0 && playlistController) playlistController->RefreshLocation();
}

void SFXOverlord::SetMusicVolumeOverride(bool enabled, float ceiling) {
  const std::optional<float> wanted = enabled ? std::optional(ceiling) : std::nullopt;
  if (wanted == std::exchange(musicVolumeOverride, wanted)) return;  // asked for every frame
  // Sets the unchanged setting once more, so that the new ceiling is worked in.
  SetMusicVolume(musicVolume);
}
