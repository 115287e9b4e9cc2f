#pragma once
#include "core/util/LockReason.h"
#include "engine/scene/World.h"

class MusicPlaylistController;
class Sound;

/// What the player and the screens do to all sound: the two volume settings, the lock by which an open screen silences
/// the world behind it, and the ceiling under which music steps back for a music player in a room.
///
/// A category is what its name says: "Music..." follows the music volume, all others follow the sound volume, and those
/// named "SFX..." are heard in the world, so that locks fade them.
class SFXOverlord : public Service {
 public:
  explicit SFXOverlord(World& world);

  void LockInWorldSFX(LockReason reason);
  void UnlockInWorldSFX(LockReason reason);
  void RemoveAllSFXLocks();
  bool IsWorldSilent() const { return !sfxLocks.empty(); }
  /// What a video shows is heard from there in place of the home, whatever screens are open. No place ends it.
  void ListenFrom(Ref<Object> place);

  float GetSFXVolume() const { return sfxVolume; }
  float GetMusicVolume() const { return musicVolume; }
  // 0 to 1. They scale what the sound's designer has set.
  void SetSFXVolume(float volume);
  void SetMusicVolume(float volume);
  /// While enabled, music is at most that loud, whatever the player has set.
  void SetMusicVolumeOverride(bool enabled, float ceiling);

  static bool IsCategoryMusic(std::string_view name) { return name.starts_with("Music"); }
  static bool IsCategoryInWorldSFX(std::string_view name) { return name.starts_with("SFX"); }

  /// Who chooses the music of this scene. It enters itself.
  Ref<MusicPlaylistController> playlistController;

 private:
  void FadeWorld(float seconds);
  void Scale(bool isMusic, float volume);

  Sound& sound;
  std::map<std::string, float> categoryVolumes;  // as designed
  std::vector<LockReason> sfxLocks;
  float sfxVolume = 1, musicVolume = 1;
  std::optional<float> musicVolumeOverride;
};
