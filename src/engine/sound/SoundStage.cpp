#include "engine/sound/SoundStage.h"

#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alext.h>
#include <AL/efx.h>

#include <algorithm>
#include <cmath>
#include <cstdlib>

#include "engine/base/Log.h"

SoundStage::SoundStage() {
  setenv("ALSOFT_DRIVERS", "null", 1);  // it need not look for sound cards; Speakers.h does
  device = alcLoopbackOpenDeviceSOFT(nullptr);
  const ALCint wishes[] = {ALC_FORMAT_CHANNELS_SOFT,
                           ALC_STEREO_SOFT,
                           ALC_FORMAT_TYPE_SOFT,
                           ALC_FLOAT_SOFT,
                           ALC_FREQUENCY,
                           rate,
                           ALC_OUTPUT_LIMITER_SOFT,
                           ALC_TRUE,
                           ALC_HRTF_SOFT,
                           ALC_FALSE,
                           0};
  if (device) context = alcCreateContext(device, wishes);
  if (!context) {
    Log::Error("There will be no sound, for OpenAL does not work here.");
    return;
  }
  const Lock lock(*this);
  alDistanceModel(AL_INVERSE_DISTANCE_CLAMPED);
  alListenerf(AL_GAIN, headroom);
}

SoundStage::~SoundStage() {
  if (context) alcDestroyContext(context);  // with everything in it
  if (device) alcCloseDevice(device);
}

SoundStage::Lock::Lock(SoundStage& stage) : lock(stage.mutex), before(alcGetThreadContext()) {
  if (stage.context) alcSetThreadContext(stage.context);
}
SoundStage::Lock::~Lock() {
  alcSetThreadContext(before);
}

void SoundStage::Mix(float* into, int samples) {
  if (IsOpen()) alcRenderSamplesSOFT(device, into, samples);
  else std::fill_n(into, samples * 2, 0.f);
}

unsigned SoundStage::BufferOf(const std::shared_ptr<const Clip>& clip) {
  unsigned& buffer = buffers[clip];
  if (buffer) return buffer;
  alGenBuffers(1, &buffer);
  const int format = clip->channels == 1 ? AL_FORMAT_MONO16 : AL_FORMAT_STEREO16;
  alBufferData(buffer, format, clip->samples.data(), int(clip->samples.size() * 2), clip->rate);
  return buffer;
}

unsigned SoundStage::SlotOf(Effect effect) {
  unsigned& slot = slots[effect];
  if (slot) return slot;
  unsigned settings = 0;
  alGenEffects(1, &settings);
  if (effect == Effect::Reverb) {
    alEffecti(settings, AL_EFFECT_TYPE, AL_EFFECT_REVERB);
    alEffectf(settings, AL_REVERB_DECAY_TIME, 2.5f);
    alEffectf(settings, AL_REVERB_GAIN, 0.5f);
  } else {
    alEffecti(settings, AL_EFFECT_TYPE, AL_EFFECT_CHORUS);
  }
  alGenAuxiliaryEffectSlots(1, &slot);
  alAuxiliaryEffectSloti(slot, AL_EFFECTSLOT_EFFECT, int(settings));
  alDeleteEffects(1, &settings);
  return slot;
}

/// OpenAL's filter turns down all that lies below 250 Hz or so, by any part. The less is left, the higher up one hears
/// it: half sounds as if all below 350 Hz were missing, a tenth as if all below 800.
unsigned SoundStage::HighPassAt(float hertz) {
  if (!filter) {
    alGenFilters(1, &filter);
    alFilteri(filter, AL_FILTER_TYPE, AL_FILTER_HIGHPASS);
  }
  alFilterf(filter, AL_HIGHPASS_GAINLF, 1 / (1 + std::pow(hertz / 350, 2.66f)));
  return filter;
}
