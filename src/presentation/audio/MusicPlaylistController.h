#pragma once
#include "engine/scene/World.h"
#include "engine/sound/PlayingSound.h"

class Sound;

/// Where the game is, as far as music is concerned.
enum class GameLocation { MAIN_MENU, PENS, BREEDING_CENTER, TRANSITION };

/// Chooses the music of a scene. The pens play a shuffled playlist, which screens and modes interrupt with tracks of
/// their own; afterwards the song goes on where it was. Everybody reaches it as SFXOverlord::playlistController.
class MusicPlaylistController : public Component {
 public:
  void SetGameLocation(GameLocation newLocation);
  void RefreshLocation() { SetGameLocation(currentLocation); }

  // The title screens share one tune in two dresses: each takes over at the very beat of the other.
  void OnEnterFileSelect();
  void OnReEnterMainMenu();

  // What interrupts the pen songs. When several do at once, the song waits for the last to end.
  void OnEnterDogStorage();
  void OnExitDogStorage();
  void OnEnterPlacementBuildingMode();
  void OnExitPlacementBuildingMode();
  void Pause();
  void Unpause(bool force = false);

  /// As heard from inside a belly: the song goes on in its muffled twin.
  void SetMuffled();
  void SetNotMuffled();

  /// Starts a pen song, unless it plays already.
  void PlaySong(const std::string& songName, float delay, float startTime);
  const std::string& CurrentSong() const { return currentSongName; }

  /// Music that something in a room plays. Near it the pen songs step back, and while they are suspended it is muted.
  void RegisterActiveMusicPlayer(Ref<Component> player, std::function<void(bool muted)> mute);
  void UnregisterActiveMusicPlayer(Ref<Component> player);

  /// Lowers the pitch by up to 30 % and raises it again; 1 is the full change.
  void RequestPitchBend(float maxChangePercentage, float timeLower, float timeRaise, bool force = false);
  /// Lets the pitch waver for some seconds.
  void RequestPitchModulation(float time);

  void Created() override;
  void EachFrame() override;

 private:
  struct ActivePlayer {
    Ref<Component> player;
    std::function<void(bool muted)> mute;
  };

  Sound& TheSound() const;
  bool IsInterrupted() const { return paused || placementMode || dogManagementMode; }
  bool CanPlaylistRun() const { return !IsInterrupted() && currentLocation == GameLocation::PENS; }
  void StartPlaylist();
  void CyclePlaylist();
  void AdvancePlaylist();
  void CheckSongProgress();
  void CheckMusicPlayerProximity();
  std::string GetPlayableSongForBaseName(const std::string& songName);
  void GiveWayTo(const std::string& track);
  void BeginInterruption(bool& mode);
  void EndInterruption();
  void SwapVariant();
  Routine PitchBendRoutine(float change, float timeLower, float timeRaise);
  Routine PitchModulationRoutine(float time);

  GameLocation currentLocation = GameLocation::PENS;
  std::string penPlaylistName = "pens";
  float timeBetweenSongs = 1;  // seconds
  std::string muffledSuffix = "_muffled";
  std::string titleTrackA = "music_titlescreenA", titleTrackB = "music_titlescreenB";
  std::string placementTrack = "music_placement", dogManagementTrack = "music_dogManagement";
  std::string breedingCenterTrack = "music_breedingCenterTrack";
  float activePlayerRangeLow = 20, activePlayerRangeHigh = 50;  // metres
  FIELDS(currentLocation, penPlaylistName, timeBetweenSongs, muffledSuffix, titleTrackA, titleTrackB, placementTrack,
         dogManagementTrack, breedingCenterTrack, activePlayerRangeLow, activePlayerRangeHigh)

  std::vector<std::string> playlist;  // shuffled
  size_t currentPlaylistIndex = 0;
  std::string currentSongName;  // without the suffix
  float currentSongTime = 0;    // where it was interrupted
  bool paused = false, placementMode = false, dogManagementMode = false;
  bool playingMuffledSong = false;
  PlayingSound currentSoundHandle;
  std::vector<ActivePlayer> activeMusicPlayers;
  bool musicPlayersMuted = false;
  Running pitchBend, pitchModulation;
};
