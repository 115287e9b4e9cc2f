/*
 * Plays a dog's sounds from all its heads and moves the mouths' pictures to them. AssignVoiceSet
 * and GenerateSoundPalette must run first to fit voice and pitch to the dog. A request fills
 * voices with one entry for each head that got a sound; EachFrame passes them to Follow and drops
 * those that are done. While an entry is left, further requests are ignored.
 */
#include "dog/body/head/DogNoises.h"

#include "dog/actions/acts/MindLink.h"
#include "dog/body/head/DogVocalizer.h"
#include "dog/body/head/FaceController.h"
#include "dog/genome/looks/DogLooks.h"
#include "engine/sound/Sound.h"

COMPONENT(DogNoises)

static constexpr float voiceFaceTime = 0.75f;  // seconds

void DogNoises::AssignVoiceSet() {
  const MasterDogGene& gene = *object->Get<MasterDogGene>();
  const bool isLow = gene.GetDomRecPropertyStatus(GeneticDomRecProperty::VOICE_PITCH_LOW);
  const bool isHigh = gene.GetDomRecPropertyStatus(GeneticDomRecProperty::VOICE_PITCH_HIGH);
  const bool isHoarse = gene.GetDomRecPropertyStatus(GeneticDomRecProperty::VOICE_HOARSE);
  static constexpr int sets[3][2] = {{1, 5}, {0, 4}, {2, 3}};  // low, middle and high; clear and hoarse
  // High and hoarse gives sets[2][1], which is 3. With both pitch genes on, they cancel out and
  // the middle row is used.
  currentVoiceSetIndex = sets[1 + isHigh - isLow][isHoarse];
}

void DogNoises::GenerateSoundPalette() {
  const DogLooks& looks = *object->Get<DogLooks>();
  const float least = looks.GetMinDogScale(), usual = looks.GetDefaultDogScale(), most = looks.GetMaxDogScale();
  // A scale beyond the range of the looks counts as its nearest end, so even a huge dog is lowered
  // by pitchModLowRange at most.
  const float scale = std::clamp(object->LocalPose().scale.x, least, most);
  if (scale < usual) pitchMod = (usual - (scale - least) / (usual - least)) * pitchModHighRange;
  else pitchMod = scale > usual ? -(scale - usual) / (most - usual) * pitchModLowRange : 0;
}

std::string DogNoises::GetUsableSFXName(const std::string& sound) const {
  const bool isShared = sound == biteSound || sound == gruntSound || sound == gruntDeepSound || sound == sneezeSound;
  // The index counts from 0 and the sound ids from 1: index 1 turns dog_bark into dog_bark_2.
  return isShared ? sound : sound + "_" + std::to_string(currentVoiceSetIndex + 1);
}

LoudnessPersonalityType DogNoises::Loudness() const {
  return MindLink(*object).Personality().loudnessPersonality;
}

void DogNoises::RequestVocalization(const std::string& sound) {
  const Ref<FaceController> face = object->Get<FaceController>();
  if (IsAnyVocalizationPlaying() || !vocalizationAllowed || !face) return;
  using enum LoudnessPersonalityType;
  const float volume = Loudness() == LOUD ? loudDogMultiplier : Loudness() == QUIET ? quietDogMultiplier : 1;
  const bool isGhost = MindLink(*object).IsGhost();
  currentSound = sound;
  // Keeps a ghost's entries in voices for a while after the clip has ended, so its echo is not
  // talked over.
  currentGhostReverbTimer = isGhost ? ghostReverbTimer : 0;
  for (int index = 0; index < face->GetNumberOfDogHeads(); ++index) {
    const Ref<Object> mouth = face->GetAllDogHeads()[index].mouthTransform;
    // A ghost's further heads are held to 0.5: a loud one speaks with 1.5 from the first head and
    // 0.5 from the others. The delay grows with the index, so the first head starts at once and
    // the third 0.02 to 0.025 s later.
    const Playback how{.volume = isGhost && index > 0 ? std::min(volume, 0.5f) : volume,
                       .delay = float(index) * object->world.random.Between(perHeadDelayLow, perHeadDelayHigh)};
    const PlayingSound playing = object->world.Get<Sound>().PlayWith(GetUsableSFXName(sound), mouth, how);
    if (!playing) continue;
    playing.SetReverb(isGhost);
    playing.SetChorus(isGhost);
    // The shift is added to the pitch the sound already has, and the sum is kept between 0.7 and
    // 1.3 with the default ranges.
    playing.SetPitch(std::clamp(playing.Pitch() + pitchMod, 1 - pitchModLowRange, 1 + pitchModHighRange));
    // Followed once right away, so the picture does not wait for the next frame.
    Follow(voices.emplace_back(playing, VocalizerAt(*mouth)));
  }
}

/// A mouth gets its picture when it first speaks.
Ref<DogVocalizer> DogNoises::VocalizerAt(Object& mouth) const {
  if (const auto known = mouth.GetBelow<DogVocalizer>(Include::All); known || !vocalizationEffect) return known;
  return object->world.Make(vocalizationEffect, {}, &mouth)->Get<DogVocalizer>();
}

bool DogNoises::KeepsQuiet() const {
  // The dice are thrown only for quiet dogs; others never hold back.
  return Loudness() == LoudnessPersonalityType::QUIET && object->world.random.Chance(quietDogChanceMod);
}

void DogNoises::Mutter(const std::string& sound) {
  if (!KeepsQuiet()) RequestVocalization(sound);
}

void DogNoises::RequestGrowl(bool updateFace) {
  if (updateFace) object->Get<FaceController>()->RequestFace(Face::ANGRY, voiceFaceTime);
  RequestVocalization(growlSound);
}

void DogNoises::RequestComplain() {
  // Decided once for face and sound together. Going through Mutter below would throw the dice
  // again, and a quiet dog would be heard a quarter of the time instead of half.
  if (KeepsQuiet()) return;
  object->Get<FaceController>()->RequestFace(Face::WINCE, voiceFaceTime);
  RequestVocalization(complainSound);
}

void DogNoises::StopCurrentVocalization() {
  // The list is emptied before the sounds are stopped, so a new request can follow directly.
  for (const HeadVoice& voice : std::exchange(voices, {})) {
    voice.sound.Stop(0.1f);
    if (voice.vocalizer) voice.vocalizer->UpdateEffect(0, 0);
  }
}

bool DogNoises::IsVocalizationPlaying(const std::string& sound) const {
  return IsAnyVocalizationPlaying() && currentSound == sound;
}

float DogNoises::GetHowlTimer() const {
  const auto clips = object->world.Get<Sound>().Clips(GetUsableSFXName(howlSound));
  // Goes by the first clip of the howl; without clips only a ghost's echo is left.
  return (clips.empty() ? 0 : clips[0]->Seconds()) + (MindLink(*object).IsGhost() ? ghostReverbTimer : 0);
}

void DogNoises::EachFrame() {
  // Follow does the work of the frame as well as telling which entries to drop.
  std::erase_if(voices, [this](const HeadVoice& voice) { return !Follow(voice); });
}

bool DogNoises::Follow(const HeadVoice& voice) {
  if (!voice.sound) {
    if (voice.vocalizer) voice.vocalizer->UpdateEffect(0, 0);
    currentGhostReverbTimer -= FrameSeconds();
    // For a dog that is no ghost the timer started at 0, so its entry goes as soon as the sound
    // has ended.
    return currentGhostReverbTimer > 0;
  }
  voice.sound.ReadSamples(clipData);
  float sum = 0;
  // Samples swing around zero, so their plain mean would say little: 0.5 and -0.5 give 0.5 this
  // way instead of 0.
  for (const float sample : clipData) sum += std::abs(sample);
  if (voice.vocalizer)
    voice.vocalizer->UpdateEffect(sum / float(clipData.size()), voice.sound.Time() / voice.sound.Length());
  return true;
}

void DogNoises::OnDie() {
  // Without the template VocalizerAt can make no new pictures; the ones already there are locked.
  vocalizationEffect = {};
  for (const Ref<DogVocalizer>& vocalizer : object->GetAllBelow<DogVocalizer>(Include::All)) vocalizer->Lock();
}
