#include "engine/sound/Sound.h"

#include <AL/al.h>

#include <set>

#include "engine/drawing/Drawing.h"
#include "engine/resources/Resources.h"
#include "engine/scene/Scene.h"
#include "engine/sound/SoundStage.h"
#include "engine/sound/Speakers.h"
#include "engine/sound/Voice.h"

static constexpr int blockLength = 256;     // samples that are mixed with the same volumes: 5 ms
static constexpr float musicChange = 0.2f;  // seconds in which one track gives way to another

Sound::Sound(World& world)
    : world(world), stage(std::make_unique<SoundStage>()), mixed(std::llround(world.clock.realNow * SoundStage::rate)) {
  for (const SoundLibrary::Category& category : library.categories) mix.push_back({category.volume, {}});
}

Sound::~Sound() {
  speakers.reset();
  const SoundStage::Lock lock(*stage);
  voices.clear();
}

// --- playing

Voice* Sound::Find(uint64_t number) const {
  const auto found = std::ranges::find(voices, number, [](auto& voice) { return voice->number; });
  return found == voices.end() || (*found)->then == Voice::Then::Ends ? nullptr : found->get();
}

PlayingSound Sound::Begin(const std::string& id, const Playback& how, const std::function<void(Voice&)>& prepare) {
  SoundLibrary::Item* item = library.Find(id);
  const std::shared_ptr<const Clip> clip = item ? library.Choose(*item, random) : nullptr;
  if (!clip) {
    static std::set<std::string> told;
    if (!item && told.insert(id).second) Log::Warning("There is no sound \"" + id + "\".");
    return {};
  }
  const SoundStage::Lock lock(*stage);
  const auto TakesPlace = [&](const auto& voice) {
    return &voice->item == item && voice->isHeard && voice->volume >= how.volume;
  };
  auto voice = std::make_unique<Voice>(*stage, ++lastNumber, *item, clip);
  voice->isHeard = std::ranges::count_if(voices, TakesPlace) < item->settings.most;
  voice->volume = std::max(how.volume, 0.f);
  voice->pitch = how.pitch * random.Between(1 - item->settings.pitchVaries, 1 + item->settings.pitchVaries);
  voice->waits = int(std::max(how.delay, 0.f) * SoundStage::rate);
  voice->GoTo(std::max(how.start, 0.f) * float(clip->rate));
  if (how.fadeIn > 0) {
    voice->fade.value = 0;
    voice->fade.To(1, how.fadeIn);
  }
  if (prepare) prepare(*voice);
  voices.push_back(std::move(voice));
  return {this, lastNumber};
}

PlayingSound Sound::Play(const std::string& id, const Playback& how) {
  return Begin(id, how);
}

PlayingSound Sound::PlayAt(const std::string& id, Vector3 position, const Playback& how) {
  return Begin(id, how, [=](Voice& voice) {
    voice.isPlaced = true;
    voice.position = position;
  });
}

PlayingSound Sound::PlayWith(const std::string& id, Ref<Object> parent, const Playback& how) {
  if (!parent) return Play(id, how);
  return Begin(id, how, [=](Voice& voice) {
    voice.isPlaced = true;
    voice.position = parent->Position();
    voice.parent = parent;
  });
}

std::vector<PlayingSound> Sound::Playing() const {
  const SoundStage::Lock lock(*stage);
  std::vector<PlayingSound> all;
  for (const auto& voice : voices)
    if (voice->then == Voice::Then::GoesOn && !voice->isPaused)
      all.push_back({const_cast<Sound*>(this), voice->number});
  return all;
}

void Sound::Stop(const std::string& id, float seconds) {
  const SoundStage::Lock lock(*stage);
  for (const auto& voice : voices)
    if (voice->item.settings.id == id) PlayingSound(this, voice->number).Stop(seconds);
}

bool Sound::IsPlaying(const std::string& id) const {
  const SoundStage::Lock lock(*stage);
  return std::ranges::any_of(
      voices, [&](const auto& voice) { return voice->item.settings.id == id && voice->then != Voice::Then::Ends; });
}

std::vector<std::shared_ptr<const Clip>> Sound::Clips(const std::string& id) {
  const SoundLibrary::Item* item = library.Find(id);
  return item ? library.ClipsOf(*item) : std::vector<std::shared_ptr<const Clip>>();
}

// --- music

PlayingSound Sound::PlayMusic(const std::string& id, const Playback& how) {
  music.Stop(musicChange);
  return music = Begin(id, how, [](Voice& voice) { voice.isMusic = true; });
}

PlayingSound Sound::SwapMusic(const std::string& id) {
  Clips(id);  // read now, or the speakers would wait for the disk
  const SoundStage::Lock lock(*stage);
  Voice* old = Find(music.number);
  if (!old) return PlayMusic(id);
  if (old->item.settings.id == id) return music;
  const PlayingSound next = Begin(id, {.volume = old->volume, .fadeIn = musicChange}, [&](Voice& voice) {
    voice.isMusic = true;
    voice.pitch = old->pitch;
    voice.GoTo(old->Place());
    voice.waits = old->waits;
    voice.isPaused = old->isPaused || old->then == Voice::Then::Pauses;
  });
  music.Stop(musicChange);
  return music = next;
}

namespace {

struct PlaylistData {
  std::vector<std::string> songs;
  FIELDS(songs)
};

}  // namespace

std::vector<std::string> Sound::Playlist(const std::string& name) {
  const PlaylistData* list = Resources::Load<PlaylistData>("sounds/playlists/" + name);
  return list ? list->songs : std::vector<std::string>();
}

// --- categories

std::vector<std::string> Sound::Categories() const {
  std::vector<std::string> names;
  for (const SoundLibrary::Category& category : library.categories) names.push_back(category.name);
  return names;
}

Sound::CategoryMix* Sound::MixOf(const std::string& category) {
  const auto found = std::ranges::find(library.categories, category, &SoundLibrary::Category::name);
  if (found != library.categories.end()) return &mix[size_t(found - library.categories.begin())];
  Log::Error("There is no category of sounds \"" + category + "\".");
  return nullptr;
}

float Sound::CategoryVolume(const std::string& category) {
  const CategoryMix* found = MixOf(category);
  return found ? found->volume : 0;
}

void Sound::SetCategoryVolume(const std::string& category, float volume) {
  const SoundStage::Lock lock(*stage);
  if (CategoryMix* found = MixOf(category)) found->volume = std::max(volume, 0.f);
}

void Sound::FadeCategory(const std::string& category, const std::string& reason, float factor, float seconds) {
  const SoundStage::Lock lock(*stage);
  if (CategoryMix* found = MixOf(category)) found->fades[reason].To(factor, seconds);
}

float Sound::GainOf(const Voice& voice) const {
  const CategoryMix& category = mix[voice.item.category];
  float gain = category.volume * (voice.isMusic ? musicUnderOthers.value : 1);
  for (const auto& [reason, fade] : category.fades) gain *= fade.value;
  return gain;
}

// --- time

void Sound::OpenSpeakers() {
  speakers = std::make_unique<Speakers>(SoundStage::rate, [this](float* into, int samples) { Mix(into, samples); });
  if (speakers->IsOpen()) return;
  speakers.reset();
  Log::Info("There is no sound card; the game is silent.");
}

void Sound::AfterFrame() {
  const SoundStage::Lock lock(*stage);
  PlaceEars();
  FollowParents();
  if (speakers) return;

  const int64_t now = std::llround(world.clock.realNow * SoundStage::rate);
  while (mixed < now) {
    float heard[2048];
    const int samples = int(std::min<int64_t>(now - mixed, std::size(heard) / 2));
    Mix(heard, samples);
    if (recording) recording->insert(recording->end(), heard, heard + samples * 2);
    mixed += samples;
  }
}

void Sound::PlaceEars() {
  const Ref<Camera> camera = ears ? nullptr : world.Get<Drawing>().MainCamera();
  const Pose pose = ears ? ears->WorldPose() : camera ? camera->object->WorldPose() : Pose();
  const Vector3 ahead = pose.rotation * Vector3{0, 0, 1}, up = pose.rotation * Vector3{0, 1, 0};
  // OpenAL is right-handed: z runs the other way.
  const float directions[] = {ahead.x, ahead.y, -ahead.z, up.x, up.y, -up.z};
  alListener3f(AL_POSITION, pose.position.x, pose.position.y, -pose.position.z);
  alListenerfv(AL_ORIENTATION, directions);
}

/// What stays behind when its object goes plays to its end, but nothing goes on for ever.
void Sound::FollowParents() {
  for (const auto& voice : voices) {
    if (voice->parent) voice->position = voice->parent->Position();
    else if (voice->parent != Ref<Object>() && voice->clip->Loops()) PlayingSound(this, voice->number).Stop(0.3f);
  }
}

void Sound::Mix(float* into, int samples) {
  const SoundStage::Lock lock(*stage);
  while (samples > 0) {
    int count = std::min(samples, blockLength);
    float lowered = 1;
    for (const auto& voice : voices)
      if (voice->waits > 0 && !voice->isPaused) count = std::min(count, voice->waits);  // each begins on its sample
      else if (!voice->isPaused) lowered = std::min(lowered, voice->item.settings.lowersMusicTo);
    if (musicUnderOthers.target != lowered)
      musicUnderOthers.To(lowered, lowered < musicUnderOthers.value ? 0.15f : 0.8f);

    const float seconds = float(count) / SoundStage::rate;
    musicUnderOthers.Advance(seconds);
    for (CategoryMix& category : mix)
      for (auto& [reason, fade] : category.fades) fade.Advance(seconds);
    for (const auto& voice : voices) voice->Prepare(count, GainOf(*voice));
    stage->Mix(into, count);
    std::erase_if(voices, [&](const auto& voice) { return !voice->Pass(count); });
    into += count * 2;
    samples -= count;
  }
}
