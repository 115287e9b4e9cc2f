#pragma once
#include <functional>

#include "engine/base/Random.h"
#include "engine/scene/Service.h"
#include "engine/sound/Fade.h"
#include "engine/sound/PlayingSound.h"
#include "engine/sound/SoundLibrary.h"

class SoundStage;
class Speakers;
class Voice;
class World;

/// How a sound is played. All times are real seconds.
struct Playback {
  float volume = 1;
  float pitch = 1;
  float delay = 0;  // until it begins; meanwhile it counts as playing
  float start = 0;  // where in the clip it begins
  float fadeIn = 0;
};

/// Everything that is heard: sounds by their id, as SoundLibrary.h finds them. Without speakers it runs by the clock of
/// the world and all sounds take their time, so that the game behaves the same. An unknown id gives an empty handle.
class Sound : public Service {
 public:
  explicit Sound(World& world);
  ~Sound() override;

  /// From everywhere; at a place; or with an object, as long as it exists.
  PlayingSound Play(const std::string& id, const Playback& how = {});
  PlayingSound PlayAt(const std::string& id, Vector3 position, const Playback& how = {});
  PlayingSound PlayWith(const std::string& id, Ref<Object> parent, const Playback& how = {});

  /// All that play with that id.
  void Stop(const std::string& id, float seconds = 0);
  bool IsPlaying(const std::string& id) const;
  /// All that are not paused, the oldest first.
  std::vector<PlayingSound> Playing() const;

  bool Has(const std::string& id) { return library.Find(id); }
  /// What may be heard when this id is played.
  std::vector<std::shared_ptr<const Clip>> Clips(const std::string& id);

  // --- Music: one track at a time. Another one takes its place.

  PlayingSound PlayMusic(const std::string& id, const Playback& how = {});
  /// Goes on with another track at the very place where the present one is, and at its pitch: its muffled twin, say.
  PlayingSound SwapMusic(const std::string& id);
  PlayingSound Music() const { return music; }
  /// The ids in the data file sounds/playlists/NAME.json.
  static std::vector<std::string> Playlist(const std::string& name);

  // --- Categories

  std::vector<std::string> Categories() const;
  float CategoryVolume(const std::string& category);
  void SetCategoryVolume(const std::string& category, float volume);
  /// Moves a factor of its own, one for each reason, so that fades for different reasons do not disturb each other or
  /// the volume. 1 takes it back.
  void FadeCategory(const std::string& category, const std::string& reason, float factor, float seconds);

  /// Where the player's ears are; the main camera when there is no such object.
  Ref<Object> ears;

  /// Makes it audible, if the machine has a sound card.
  void OpenSpeakers();
  /// Keeps all that is heard, left and right in turn, 48,000 of each a second: for tests.
  std::vector<float>* recording = nullptr;

  void AfterFrame() override;
  static constexpr int order = 900;  // when everything has moved

 private:
  friend class PlayingSound;
  /// What the game does to a category, beside what its data file says.
  struct CategoryMix {
    float volume;
    std::map<std::string, Fade> fades;  // by reason
  };

  /// Null when it has ended.
  Voice* Find(uint64_t number) const;
  PlayingSound Begin(const std::string& id, const Playback& how, const std::function<void(Voice&)>& prepare = nullptr);
  /// Of its category, with all fades.
  float GainOf(const Voice& voice) const;
  CategoryMix* MixOf(const std::string& category);
  void PlaceEars();
  void FollowParents();
  void Mix(float* into, int samples);

  World& world;
  SoundLibrary library;
  const std::unique_ptr<SoundStage> stage;
  std::vector<CategoryMix> mix;                // in the library's order
  std::vector<std::unique_ptr<Voice>> voices;  // oldest first
  uint64_t lastNumber = 0;
  Random random;
  PlayingSound music;
  Fade musicUnderOthers;  // while a sound plays that lowers it
  int64_t mixed = 0;      // samples since the start of the world, where there are no speakers
  std::unique_ptr<Speakers> speakers;
};
