/*
 * Starts the music that belongs to the current location and keeps a handle to it. In the pens it
 * walks through a shuffled list: each frame the music that really plays is compared with the
 * expected song, and a mismatch brings on the next. Pause, placement and dog storage are separate
 * flags; the first to be set stores the song's time, and when the last is cleared the song resumes
 * there. The same frame step mutes music players in rooms or lowers the pen music near them, by
 * way of SFXOverlord.
 */
#include "presentation/audio/MusicPlaylistController.h"

#include "core/cheats/CheatEngine.h"
#include "core/util/ListUtil.h"
#include "engine/drawing/Drawing.h"
#include "engine/input/Input.h"
#include "engine/sound/Sound.h"
#include "presentation/audio/SFXOverlord.h"

COMPONENT(MusicPlaylistController)

static constexpr float interruptionFade = 1;  // seconds

Sound& MusicPlaylistController::TheSound() const {
  return object->world.Get<Sound>();
}

void MusicPlaylistController::Created() {
  object->world.Get<SFXOverlord>().playlistController = this;
  RefreshLocation();
}

void MusicPlaylistController::EachFrame() {
  CheckSongProgress();
#ifdef DEVELOPER
  const Ref<CheatEngine> settings = CheatEngine::cheatRef;
  // Skips to the next song. Without any settings the key works as well; only a public build turns
  // it off.
  if (!(settings && settings->publicBuild) && object->world.Get<Input>().WasPressed(Key::PageUp)) AdvancePlaylist();
#endif
  CheckMusicPlayerProximity();
}

// --- the songs of the pens

void MusicPlaylistController::StartPlaylist() {
  playlist = Sound::Playlist(penPlaylistName);
  CyclePlaylist();
}

void MusicPlaylistController::CyclePlaylist() {
  // Also protects the access to playlist[0] below.
  if (!CanPlaylistRun() || playlist.empty()) return;
  ListUtil::ShuffleList(playlist, object->world.random);
  // Never the same song twice running.
  const auto other = std::ranges::find_if(playlist, [&](const std::string& song) { return song != currentSongName; });
  // If the list has nothing but the current song, no other is found and that song comes again.
  if (other != playlist.end()) std::swap(playlist[0], *other);
  currentPlaylistIndex = 0;
  currentSongName = playlist[0];
  PlaySong(currentSongName, timeBetweenSongs, 0);
}

void MusicPlaylistController::AdvancePlaylist() {
  if (!CanPlaylistRun()) return;
  // After the last song the list is shuffled anew, and CyclePlaylist starts its first song itself.
  if (++currentPlaylistIndex >= playlist.size()) return CyclePlaylist();
  currentSongName = playlist[currentPlaylistIndex];
  PlaySong(currentSongName, timeBetweenSongs, 0);
}

void MusicPlaylistController::CheckSongProgress() {
  const std::string playing = TheSound().Music().Id();  // something in a room may play the same song
  // Both names count as the expected song, since either variant may be playing. During an
  // interruption another track is on by intention, so nothing advances. Outside the pens a
  // mismatch has no effect, because AdvancePlaylist checks the location itself.
  if (!IsInterrupted() && playing != currentSongName && playing != currentSongName + muffledSuffix) AdvancePlaylist();
}

std::string MusicPlaylistController::GetPlayableSongForBaseName(const std::string& songName) {
  if (!playingMuffledSong) return songName;
  if (TheSound().Has(songName + muffledSuffix)) return songName + muffledSuffix;
  // A missing twin is logged and the plain song is used, so that the music doesn't break off.
  Log::Error("Need muffled version of song: " + songName);
  return songName;
}

void MusicPlaylistController::PlaySong(const std::string& songName, float delay, float startTime) {
  const Ref<CheatEngine> settings = CheatEngine::cheatRef;
  // Pen songs are refused in other places, even when an interruption ends there and wants the song
  // back.
  if (currentLocation != GameLocation::PENS || (settings && settings->muteMusic)) return;
  const std::string id = GetPlayableSongForBaseName(songName);
  // The id includes the suffix, so the same song in its other variant doesn't count as already
  // playing.
  if (TheSound().Music().Id() == id) return;
  // Lifts the ceiling for the new song. CheckMusicPlayerProximity sets it again in its next run if
  // a music player is near.
  object->world.Get<SFXOverlord>().SetMusicVolumeOverride(false, 1);
  currentSoundHandle = TheSound().PlayMusic(id, {.delay = delay, .start = startTime});
}

void MusicPlaylistController::SetMuffled() {
  // The exchange yields the former state, so a repeated call swaps nothing.
  if (!std::exchange(playingMuffledSong, true)) SwapVariant();
}

void MusicPlaylistController::SetNotMuffled() {
  if (std::exchange(playingMuffledSong, false)) SwapVariant();
}

void MusicPlaylistController::SwapVariant() {
  // While interrupted only the flag changes. PlaySong asks for the right variant when the song
  // comes back.
  if (!CanPlaylistRun() || !TheSound().Music()) return;
  currentSoundHandle = TheSound().SwapMusic(GetPlayableSongForBaseName(currentSongName));
}

// --- the music of places and screens

void MusicPlaylistController::SetGameLocation(GameLocation newLocation) {
  // Must come before the switch, which overwrites the handle to the old track.
  if (currentLocation == GameLocation::BREEDING_CENTER) currentSoundHandle.Stop(interruptionFade);
  currentLocation = newLocation;
  switch (newLocation) {
    case GameLocation::MAIN_MENU: currentSoundHandle = TheSound().PlayMusic(titleTrackA); return;
    case GameLocation::PENS: return StartPlaylist();
    case GameLocation::BREEDING_CENTER: currentSoundHandle = TheSound().PlayMusic(breedingCenterTrack); return;
    case GameLocation::TRANSITION: return TheSound().Music().Stop(interruptionFade);  // that of the scene before, too
  }
  Log::Error("No implementation for given location: " + NameOf(newLocation));
}

void MusicPlaylistController::OnEnterFileSelect() {
  currentSoundHandle = TheSound().SwapMusic(titleTrackB);
}

void MusicPlaylistController::OnReEnterMainMenu() {
  currentSoundHandle = TheSound().SwapMusic(titleTrackA);
}

/// Only the first interruption finds the song playing; those that join it leave the remembered time alone.
void MusicPlaylistController::BeginInterruption(bool& mode) {
  // Read before the mode is set, which would make IsInterrupted true, and before the callers stop
  // the song or put on another track.
  if (!IsInterrupted()) currentSongTime = TheSound().Music().Time();
  mode = true;
  object->world.Get<SFXOverlord>().SetMusicVolumeOverride(false, 1);
}

// Called after a flag was cleared, it looks at those that remain. Pause outranks both modes, and
// dog storage outranks placement: if storage is left while placement is still on, the placement
// track takes over, and the song waits until that ends, too.
void MusicPlaylistController::EndInterruption() {
  if (paused) return;
  if (dogManagementMode) return GiveWayTo(dogManagementTrack);
  if (placementMode) return GiveWayTo(placementTrack);
  currentSoundHandle.Stop(interruptionFade);
  // Starts at the remembered second and without the usual rest between songs.
  PlaySong(currentSongName, 0, currentSongTime);
}

void MusicPlaylistController::GiveWayTo(const std::string& track) {
  // A track that the handle already holds is not started over.
  if (currentSoundHandle.Id() == track) return;
  currentSoundHandle.Stop(interruptionFade);
  currentSoundHandle = TheSound().PlayMusic(track);
}

void MusicPlaylistController::OnEnterDogStorage() {
  if (dogManagementMode) return;
  BeginInterruption(dogManagementMode);
  GiveWayTo(dogManagementTrack);
}

void MusicPlaylistController::OnExitDogStorage() {
  // An exit without a matching entry changes nothing, so callers may report it more than once.
  if (std::exchange(dogManagementMode, false)) EndInterruption();
}

void MusicPlaylistController::OnEnterPlacementBuildingMode() {
  if (placementMode) return;
  BeginInterruption(placementMode);
  GiveWayTo(placementTrack);
}

void MusicPlaylistController::OnExitPlacementBuildingMode() {
  if (std::exchange(placementMode, false)) EndInterruption();
}

void MusicPlaylistController::Pause() {
  if (paused) return;
  BeginInterruption(paused);
  TheSound().Music().Stop();
}

void MusicPlaylistController::Unpause(bool force) {
  // By force a song that has fallen silent starts again; one that plays, or a place that has none, is left alone.
  const bool hasFallenSilent = !currentSongName.empty() && !TheSound().Music();
  // The exchange stands first, so the pause is cleared whether or not force is given.
  if (std::exchange(paused, false) || (force && hasFallenSilent)) EndInterruption();
}

// --- music that is played in a room

void MusicPlaylistController::RegisterActiveMusicPlayer(Ref<Component> player, std::function<void(bool muted)> mute) {
  // CheckMusicPlayerProximity reports only changes, so a player that joins while the others are
  // muted has to be told here.
  if (musicPlayersMuted) mute(true);
  activeMusicPlayers.push_back({player, std::move(mute)});
}

void MusicPlaylistController::UnregisterActiveMusicPlayer(Ref<Component> player) {
  std::erase_if(activeMusicPlayers, [&](const ActivePlayer& active) { return active.player == player; });
}

void MusicPlaylistController::CheckMusicPlayerProximity() {
  SFXOverlord& overlord = object->world.Get<SFXOverlord>();
  // Players whose component has gone are dropped first, as the loops below call and dereference
  // the rest.
  std::erase_if(activeMusicPlayers, [](const ActivePlayer& active) { return !active.player; });
  const bool mute = !CanPlaylistRun() || playingMuffledSong || overlord.IsWorldSilent();
  if (mute != std::exchange(musicPlayersMuted, mute))
    for (const ActivePlayer& active : activeMusicPlayers) active.mute(mute);

  // Starts just out of range, at 51 metres by default. Without a camera, without players or while
  // they are muted it stays there, and the ceiling is lifted.
  float distance = activePlayerRangeHigh + 1;
  const Ref<Camera> camera = object->world.Get<Drawing>().MainCamera();
  if (camera && !mute)
    for (const ActivePlayer& active : activeMusicPlayers)
      distance = std::min(distance, (active.player->object->Position() - camera->object->Position()).Length());
  // The ceiling for the pen music: with 20 and 50 metres, a player at 35 gives 0.5. Nearer than 20
  // it turns negative, which SFXOverlord clamps to silence when it scales the categories.
  const float part = (distance - activePlayerRangeLow) / (activePlayerRangeHigh - activePlayerRangeLow);
  overlord.SetMusicVolumeOverride(distance <= activePlayerRangeHigh, std::min(part, 1.f));
}

// --- pitch

void MusicPlaylistController::RequestPitchBend(float maxChangePercentage, float timeLower, float timeRaise,
                                               bool force) {
  // A bend that is under way is left to finish, unless force replaces it.
  if (!currentSoundHandle || (pitchBend && !force)) return;
  pitchBend.Stop();
  // A request of 1 brings the pitch down to 0.7, one of 0.5 to 0.85.
  pitchBend = Run(PitchBendRoutine(maxChangePercentage * 0.3f, timeLower, timeRaise));
}

Routine MusicPlaylistController::PitchBendRoutine(float change, float timeLower, float timeRaise) {
  // With a timeLower of 0 the loop is skipped, so nothing is divided by zero, and the line after
  // it sets the full change at once.
  for (float time = 0; time < timeLower; co_await EndOfFrame()) {
    time = std::min(time + FrameSeconds(), timeLower);
    currentSoundHandle.SetPitch(1 - change * time / timeLower);
  }
  currentSoundHandle.SetPitch(1 - change);
  for (float time = 0; time < timeRaise;) {
    co_await EndOfFrame();
    time = std::min(time + FrameSeconds(), timeRaise);
    currentSoundHandle.SetPitch(1 - change + change * time / timeRaise);
  }
  currentSoundHandle.SetPitch(1);
}

void MusicPlaylistController::RequestPitchModulation(float time) {
  // A request during a running modulation is ignored and doesn't prolong it.
  if (!pitchModulation) pitchModulation = Run(PitchModulationRoutine(time));
}

Routine MusicPlaylistController::PitchModulationRoutine(float time) {
  static constexpr float lowest = 0.7f, highest = 1.3f;
  for (float timer = 0; timer < time; co_await EndOfFrame()) {
    // Checked every round, since the music may end while the pitch wavers.
    if (!currentSoundHandle) co_return;
    timer += FrameSeconds();
    Random& random = object->world.random;
    // A random step up or down, scaled by the frame's length: a frame of 0.02 seconds moves the
    // pitch by 0.01 to 0.04.
    const float change = FrameSeconds() * random.Between(0.5f, 2) * (random.Chance(0.5f) ? 1 : -1);
    currentSoundHandle.SetPitch(std::clamp(currentSoundHandle.Pitch() + change, lowest, highest));
  }
  currentSoundHandle.SetPitch(1);
}
