#include "engine/sound/Sound.h"
#include "engine/sound/SoundStage.h"
#include "engine/sound/Voice.h"

static constexpr float shortest = 0.01f;  // seconds of a fade, so that nothing clicks

auto PlayingSound::Ask(auto question) const {
  using Answer = std::invoke_result_t<decltype(question), Voice&>;
  if (!sound) return Answer();
  const SoundStage::Lock lock(*sound->stage);
  Voice* voice = sound->Find(number);
  return voice ? question(*voice) : Answer();
}

PlayingSound::operator bool() const {
  return Ask([](Voice&) { return true; });
}

std::string PlayingSound::Id() const {
  return Ask([](Voice& voice) { return voice.item.settings.id; });
}
std::string PlayingSound::Category() const {
  return Ask([&](Voice& voice) { return sound->library.categories[voice.item.category].name; });
}
std::string PlayingSound::Clip() const {
  return Ask([](Voice& voice) { return voice.clip->name; });
}
Ref<Object> PlayingSound::Parent() const {
  return Ask([](Voice& voice) { return voice.parent; });
}
bool PlayingSound::IsPlaced() const {
  return Ask([](Voice& voice) { return voice.isPlaced; });
}
Vector3 PlayingSound::Position() const {
  return Ask([](Voice& voice) { return voice.position; });
}

float PlayingSound::Time() const {
  return Ask([](Voice& voice) { return float(voice.Place() / voice.clip->rate); });
}
float PlayingSound::Length() const {
  return Ask([](Voice& voice) { return voice.clip->Seconds(); });
}

float PlayingSound::Pitch() const {
  return Ask([](Voice& voice) { return voice.pitch; });
}
void PlayingSound::SetPitch(float pitch) const {
  Ask([=](Voice& voice) { voice.pitch = std::clamp(pitch, 0.1f, 10.f); });
}
float PlayingSound::Volume() const {
  return Ask([](Voice& voice) { return voice.volume; });
}
void PlayingSound::SetVolume(float volume) const {
  Ask([=](Voice& voice) { voice.volume = std::max(volume, 0.f); });
}
float PlayingSound::Fade() const {
  return Ask([](Voice& voice) { return voice.fade.value; });
}
float PlayingSound::HeardVolume() const {
  return Ask([&](Voice& voice) { return sound->GainOf(voice) * voice.Gain(); });
}

void PlayingSound::Stop(float seconds) const {
  Ask([=](Voice& voice) {
    voice.fade.To(0, std::max(seconds, shortest));
    voice.then = Voice::Then::Ends;
  });
}
void PlayingSound::Pause(float seconds) const {
  Ask([=](Voice& voice) {
    voice.fade.To(0, std::max(seconds, shortest));
    voice.then = Voice::Then::Pauses;
  });
}
void PlayingSound::Resume(float seconds) const {
  Ask([=](Voice& voice) {
    voice.fade.To(1, std::max(seconds, shortest));
    voice.then = Voice::Then::GoesOn;
    voice.Resume();
  });
}
bool PlayingSound::IsPaused() const {
  return Ask([](Voice& voice) { return voice.isPaused || voice.then == Voice::Then::Pauses; });
}

void PlayingSound::SetHighPass(float hertz) const {
  Ask([=](Voice& voice) { voice.highPass = std::max(hertz, 0.f); });
}
void PlayingSound::SetReverb(bool on) const {
  Ask([=](Voice& voice) { voice.hasReverb = on; });
}
void PlayingSound::SetChorus(bool on) const {
  Ask([=](Voice& voice) { voice.hasChorus = on; });
}

void PlayingSound::ReadSamples(std::span<float> into) const {
  std::ranges::fill(into, 0.f);
  Ask([=](Voice& voice) { voice.Read(into); });
}
