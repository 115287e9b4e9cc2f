// Plays the scores of the game's music into files.
//
//   make_tunes SOUNDFONT FOLDER SCORE...
//
// leaves out the tracks that are there already and made from the same score.
#include <fluidsynth.h>

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <functional>
#include <memory>
#include <stdexcept>

#include "Score.h"
#include "Wave.h"
#include "engine/base/Random.h"

namespace {

/// The recorded instruments of a soundfont.
class Band {
 public:
  explicit Band(const std::string& soundfont) {
    fluid_settings_setnum(settings.get(), "synth.sample-rate", sampleRate);
    fluid_settings_setnum(settings.get(), "synth.gain", 0.4);
    fluid_settings_setint(settings.get(), "synth.chorus.active", 0);  // it would not meet itself where a tune loops
    fluid_settings_setnum(settings.get(), "synth.reverb.room-size", 0.45);
    fluid_settings_setnum(settings.get(), "synth.reverb.damp", 0.5);
    fluid_settings_setnum(settings.get(), "synth.reverb.level", 0.5);
    synth.reset(new_fluid_synth(settings.get()));
    if (fluid_synth_sfload(synth.get(), soundfont.c_str(), 1) < 0)
      throw std::runtime_error("Cannot load " + soundfont + ".");
  }

  Channels Play(const Score& score, const Track& track) {
    SetUp(score);
    const size_t length = LoopLength(score.TimeOf(score.Steps()));
    Channels out(2, Wave(length + size_t(4 * sampleRate)));
    size_t now = 0;
    const auto PlayUntil = [&](size_t sample) {
      fluid_synth_write_float(synth.get(), int(sample - now), &out[0][now], 0, 1, &out[1][now], 0, 1);
      now = sample;
    };
    for (const Stroke& stroke : StrokesOf(score, track)) {
      PlayUntil(stroke.sample);
      if (stroke.force) fluid_synth_noteon(synth.get(), stroke.channel, stroke.key, stroke.force);
      else fluid_synth_noteoff(synth.get(), stroke.channel, stroke.key);
    }
    PlayUntil(out[0].size() - 1);
    if (score.song.Get("once", 0) == 0)
      for (Wave& wave : out) CloseLoop(wave, length);
    return out;
  }

 private:
  static constexpr int drums = 9;  // the channel of all percussion
  struct Stroke {
    size_t sample;
    int channel, key, force;  // force 0 ends the note
  };

  void SetUp(const Score& score) {
    fluid_synth_system_reset(synth.get());
    for (size_t p = 0; p < score.parts.size(); ++p) {
      const Part& part = score.parts[p];
      if (part.settings.contains("drum")) continue;
      fluid_synth_program_change(synth.get(), int(p), int(part.Get("instrument", 0)));
      fluid_synth_cc(synth.get(), int(p), 7, int(127 * part.Get("volume", 0.8f)));
      fluid_synth_cc(synth.get(), int(p), 10, int(64 + 63 * part.Get("side", 0)));
      fluid_synth_cc(synth.get(), int(p), 91, int(127 * part.Get("room", 0.4f)));
    }
  }

  /// Nobody plays like a clock: up to 6 ms early or late, chords one string after the other.
  static std::vector<Stroke> StrokesOf(const Score& score, const Track& track) {
    std::vector<Stroke> strokes;
    Random random(7);
    float strum = 0, last = -1;
    for (const Note& note : score.notes) {
      const Part& part = score.parts[note.part];
      strum = note.start == last ? strum + part.Get("strum", 0) : 0;
      last = note.start;
      const float start = std::max(0.f, score.TimeOf(note.start) + strum + random.Between(-0.006f, 0.006f));
      const float end = std::max(score.TimeOf(note.start + note.length) - 0.02f, start + 0.05f);
      const float force = 100 * part.Get("force", 0.8f) * note.force * random.Between(0.94f, 1.06f);
      // Left out only here, so that all tracks of a score keep the same time.
      if (!track.parts.empty() && !std::ranges::count(track.parts, part.name)) continue;
      const int channel = part.settings.contains("drum") ? drums : int(note.part);
      strokes.push_back({size_t(start * sampleRate), channel, note.key, std::clamp(int(force), 1, 127)});
      strokes.push_back({size_t(end * sampleRate), channel, note.key, 0});
    }
    std::ranges::stable_sort(strokes, {}, &Stroke::sample);
    return strokes;
  }

  struct Delete {
    void operator()(fluid_settings_t* settings) const { delete_fluid_settings(settings); }
    void operator()(fluid_synth_t* synth) const { delete_fluid_synth(synth); }
  };
  std::unique_ptr<fluid_settings_t, Delete> settings{new_fluid_settings()};
  std::unique_ptr<fluid_synth_t, Delete> synth;
};

/// The song as heard through a belly wall. The filter goes round twice, so that it has settled for the loop, once
/// forwards and once backwards, so that the song keeps its place to the sample.
void Muffle(Channels& sound) {
  for (Wave& wave : sound)
    for (int direction = 0; direction < 2; ++direction) {
      Filter wall;
      wall.LowPass(600, 0.8f);
      for (const float sample : wave) wall(sample);
      std::ranges::transform(wave, wave.begin(), std::ref(wall));
      std::ranges::reverse(wave);
    }
}

/// Written melodies should rest on the chord and move by small steps.
void Report(const Score& score, size_t part) {
  int low = 127, high = 0, leap = 0, beats = 0, fitting = 0, last = 0;
  for (const Note& note : score.notes) {
    if (note.part != part) continue;
    if (last) leap = std::max(leap, std::abs(note.key - last));
    low = std::min(low, note.key);
    high = std::max(high, note.key);
    last = note.key;
    if (std::fmod(note.start, 2.f) != 0) continue;
    ++beats;
    fitting += score.ChordAt(note.start).Has(note.key);
  }
  std::printf("  %-10s keys %d to %d, largest leap %d, %d %% chord tones on the beat\n", score.parts[part].name.c_str(),
              low, high, leap, 100 * fitting / std::max(beats, 1));
}

}  // namespace

int main(int count, char** words) try {
  if (count < 4) throw std::runtime_error("make_tunes SOUNDFONT FOLDER SCORE...");
  std::unique_ptr<Band> band;
  for (int k = 3; k < count; ++k) {
    const Score score(words[k]);
    const bool loops = score.song.Get("once", 0) == 0;
    bool isNew = false;
    for (const Track& track : score.tracks) {
      const OggFile file{.path = std::filesystem::path(words[2]) / (track.name + ".ogg"),
                         .recipe = MarkOf(score.text),
                         .loops = loops,
                         .quality = 0.2f};
      if (file.IsMade()) continue;
      isNew = true;
      if (!band) band = std::make_unique<Band>(words[1]);
      Channels sound = band->Play(score, track);
      if (track.isMuffled) Muffle(sound);
      Master(sound, LoudnessOf(sound).average, track.isMuffled ? -23 : -20);
      std::printf("%-28s %6.2f s %6.1f LUFS %6.1f dB peak\n", track.name.c_str(), float(sound[0].size()) / sampleRate,
                  LoudnessOf(sound).average, Decibels(Peak(sound)));
      file.Write(sound);
    }
    for (size_t part = 0; isNew && part < score.parts.size(); ++part)
      if (score.parts[part].Get("melody", 0) > 0) Report(score, part);
  }
} catch (const std::exception& problem) {
  std::fprintf(stderr, "%s\n", problem.what());
  return 1;
}
