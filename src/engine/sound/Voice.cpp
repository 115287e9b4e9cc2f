#include "engine/sound/Voice.h"

#define AL_ALEXT_PROTOTYPES
#include <AL/al.h>
#include <AL/alext.h>
#include <AL/efx.h>

#include <cmath>

#include "engine/sound/SoundStage.h"

static constexpr size_t pieceLength = 2048;  // samples: 43 ms
static constexpr int pieceCount = 3;

Voice::Voice(SoundStage& stage, uint64_t number, const SoundLibrary::Item& item, std::shared_ptr<const Clip> clip)
    : number(number), item(item), clip(std::move(clip)), stage(stage) {}

Voice::~Voice() {
  if (source) alDeleteSources(1, &source);
  for (const Piece& piece : pieces) alDeleteBuffers(1, &piece.buffer);
}

void Voice::Begin() {
  hasBegun = true;
  if (stage.IsOpen()) alGenSources(1, &source);
  if (!source) return;  // it takes its time all the same
  if (clip->IsLong()) {
    reader = std::make_unique<ClipReader>(clip->file);
    nextSample = size_t(place);
    reader->GoTo(nextSample);
    for (int i = 0; i < pieceCount; ++i) {
      Piece piece;
      alGenBuffers(1, &piece.buffer);
      if (Fill(piece)) pieces.push_back(std::move(piece));
      else alDeleteBuffers(1, &piece.buffer);
    }
  } else {
    alSourcei(source, AL_BUFFER, int(stage.BufferOf(clip)));
    alSourcei(source, AL_SAMPLE_OFFSET, int(place));
  }
  alSourcei(source, AL_SOURCE_RELATIVE, !isPlaced);
  alSourcei(source, AL_SOURCE_SPATIALIZE_SOFT, isPlaced);
  alSourcei(source, AL_DIRECT_CHANNELS_SOFT, !isPlaced && clip->channels == 2);
  alSourcef(source, AL_REFERENCE_DISTANCE, item.settings.fullWithin);
}

void Voice::PutOn(const Dress& wanted) {
  if (wanted == worn) return;
  alSourcef(source, AL_GAIN, wanted.gain / SoundStage::headroom);
  alSourcef(source, AL_PITCH, wanted.pitch);
  alSource3f(source, AL_POSITION, wanted.position.x, wanted.position.y, -wanted.position.z);  // it is right-handed
  if (wanted.highPass != worn.highPass)
    alSourcei(source, AL_DIRECT_FILTER, wanted.highPass > 0 ? int(stage.HighPassAt(wanted.highPass)) : AL_FILTER_NULL);
  const auto Send = [&](bool on, SoundStage::Effect effect, int way) {
    const unsigned slot = on ? stage.SlotOf(effect) : AL_EFFECTSLOT_NULL;
    alSource3i(source, AL_AUXILIARY_SEND_FILTER, int(slot), way, AL_FILTER_NULL);
  };
  if (wanted.hasReverb != worn.hasReverb) Send(wanted.hasReverb, SoundStage::Effect::Reverb, 0);
  if (wanted.hasChorus != worn.hasChorus) Send(wanted.hasChorus, SoundStage::Effect::Chorus, 1);
  worn = wanted;
}

void Voice::Prepare(int samples, float gain) {
  if (isPaused || waits > 0 || (!hasBegun && then != Then::GoesOn)) return;
  fade.Advance(float(samples) / SoundStage::rate);
  const bool isNew = !hasBegun;
  if (isNew) Begin();
  if (!source) return;
  PutOn({gain * Gain(), pitch, position, highPass, hasReverb, hasChorus});
  if (isNew) alSourcePlay(source);
}

bool Voice::Pass(int samples) {
  const bool isQuiet = !hasBegun || isPaused || fade.value == fade.target;
  if (then == Then::Ends && isQuiet) return false;
  if (then == Then::Pauses && isQuiet && !std::exchange(isPaused, true) && source) alSourcePause(source);
  if (isPaused) return true;
  if (waits > 0) {
    waits -= samples;
    return true;
  }
  if (!source) {
    place += double(samples) * pitch * clip->rate / SoundStage::rate;
    if (clip->Loops()) place = Wrapped(place);
    return place < double(clip->length);
  }
  if (clip->IsLong()) Feed();
  int state = 0;
  alGetSourcei(source, AL_SOURCE_STATE, &state);
  if (state == AL_PLAYING) return true;
  if (pieces.empty()) return false;
  alSourcePlay(source);  // it had run out of pieces
  return true;
}

void Voice::Resume() {
  if (source && hasBegun && isPaused) alSourcePlay(source);
  isPaused = false;
}

// --- where it is

double Voice::Wrapped(double sample) const {
  const double length = double(clip->loopTo - clip->loopFrom);
  return clip->Loops() && sample >= double(clip->loopTo) ? clip->loopFrom + std::fmod(sample - clip->loopFrom, length)
                                                         : sample;
}

double Voice::Place() const {
  if (!source) return place;
  float offset = 0;
  alGetSourcef(source, AL_SAMPLE_OFFSET, &offset);
  if (!clip->IsLong()) return offset;
  for (const Piece& piece : pieces) {
    const float length = float(piece.samples.size()) / float(clip->channels);
    if (offset < length) return Wrapped(double(piece.from) + offset);
    offset -= length;
  }
  return double(nextSample);
}

void Voice::Read(std::span<float> into) const {
  std::ranges::fill(into, 0.f);
  const size_t channels = size_t(clip->channels);
  const auto Copy = [&](const std::vector<int16_t>& samples, size_t from, size_t to) {
    for (; from * channels < samples.size() && to < into.size(); ++from, ++to)
      for (size_t c = 0; c < channels; ++c) into[to] += float(samples[from * channels + c]) / (32768 * channels);
    return to;
  };
  if (!clip->IsLong()) {
    Copy(clip->samples, size_t(Place()), 0);
    return;
  }
  float offset = 0;
  if (source) alGetSourcef(source, AL_SAMPLE_OFFSET, &offset);
  size_t skip = size_t(offset), done = 0;
  for (const Piece& piece : pieces) {
    const size_t length = piece.samples.size() / channels;
    if (skip < length) done = Copy(piece.samples, skip, done);
    skip -= std::min(skip, length);
  }
}

// --- a long clip is heard piece by piece

bool Voice::Fill(Piece& piece) {
  piece.from = nextSample;
  piece.samples.resize(pieceLength * size_t(clip->channels));
  const size_t end = clip->Loops() ? clip->loopTo : clip->length;
  size_t count = 0;
  while (count < pieceLength) {
    if (nextSample >= end) {
      if (!clip->Loops()) break;
      nextSample = clip->loopFrom;
      reader->GoTo(nextSample);
    }
    const size_t wanted = std::min(pieceLength - count, end - nextSample);
    const size_t read = reader->Read(&piece.samples[count * size_t(clip->channels)], wanted, clip->channels);
    if (read == 0) break;  // the file is damaged here
    count += read;
    nextSample += read;
  }
  if (count == 0) return false;
  piece.samples.resize(count * size_t(clip->channels));
  const int format = clip->channels == 1 ? AL_FORMAT_MONO16 : AL_FORMAT_STEREO16;
  alBufferData(piece.buffer, format, piece.samples.data(), int(piece.samples.size() * 2), clip->rate);
  alSourceQueueBuffers(source, 1, &piece.buffer);
  return true;
}

void Voice::Feed() {
  int heard = 0;
  alGetSourcei(source, AL_BUFFERS_PROCESSED, &heard);
  for (; heard > 0; --heard) {
    Piece piece = std::move(pieces.front());
    pieces.pop_front();
    alSourceUnqueueBuffers(source, 1, &piece.buffer);
    if (Fill(piece)) pieces.push_back(std::move(piece));
    else alDeleteBuffers(1, &piece.buffer);
  }
}
