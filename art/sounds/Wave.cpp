#include "Wave.h"

#include <vorbis/vorbisenc.h>

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <cstdio>
#include <fstream>
#include <iterator>
#include <stdexcept>

void Filter::Pass(float hertz, float resonance, float sign) {
  const float w = fullTurn * std::clamp(hertz, 5.f, 0.45f * sampleRate) / sampleRate;
  const float alpha = std::sin(w) / (2 * resonance), scale = 1 / (1 + alpha);
  b0 = (1 + sign * std::cos(w)) / 2 * scale;
  b1 = -2 * sign * b0;
  b2 = b0;
  a1 = -2 * std::cos(w) * scale;
  a2 = (1 - alpha) * scale;
}

void Filter::Resonate(float hertz, float width) {
  const float radius = std::exp(-fullTurn / 2 * width / sampleRate);
  a1 = -2 * radius * std::cos(fullTurn * hertz / sampleRate);
  a2 = radius * radius;
  b0 = 1 + a1 + a2;
  b1 = b2 = 0;
}

float Filter::operator()(float in) {
  const float out = b0 * in + b1 * in1 + b2 * in2 - a1 * out1 - a2 * out2;
  in2 = in1;
  in1 = in;
  out2 = out1;
  out1 = out;
  return out;
}

// --- loudness

/// What the ear makes of a wave before it judges how loud it is (coefficients for 48 kHz).
static Wave Heard(const Wave& wave) {
  Wave out(wave.size());
  double a1 = 0, a2 = 0, b1 = 0, b2 = 0;
  for (size_t i = 0; i < wave.size(); ++i) {
    const double a = wave[i] + 1.69065929318241 * a1 - 0.73248077421585 * a2;
    const double shelf = 1.53512485958697 * a - 2.69169618940638 * a1 + 1.19839281085285 * a2;
    const double b = shelf + 1.99004745483398 * b1 - 0.99007225036621 * b2;
    out[i] = float(b - 2 * b1 + b2);
    a2 = a1;
    a1 = a;
    b2 = b1;
    b1 = b;
  }
  return out;
}

static float Lufs(double power) {
  return float(-0.691 + 10 * std::log10(power + 1e-12));
}

static double MeanAbove(const std::vector<double>& powers, float gate) {
  double sum = 0;
  int count = 0;
  for (const double power : powers)
    if (Lufs(power) > gate) {
      sum += power;
      ++count;
    }
  return count ? sum / count : 0;
}

Loudness LoudnessOf(const Channels& sound) {
  const size_t hop = size_t(sampleRate / 10), window = 4 * hop;
  std::vector<double> powers(std::max(sound[0].size(), window) / hop - 3);
  for (const Wave& channel : sound) {
    Wave wave = Heard(channel);
    wave.resize(std::max(wave.size(), window));
    for (size_t k = 0; k < powers.size(); ++k)
      for (size_t i = k * hop; i < k * hop + window; ++i) powers[k] += double(wave[i]) * wave[i] / double(window);
  }
  const float gate = Lufs(MeanAbove(powers, -70)) - 10;
  return {Lufs(MeanAbove(powers, gate)), Lufs(*std::ranges::max_element(powers))};
}

float Peak(const Channels& sound) {
  float largest = 0;
  for (const Wave& channel : sound)
    for (const float sample : channel) largest = std::max(largest, std::abs(sample));
  return largest;
}

float Decibels(float amplitude) {
  return 20 * std::log10(amplitude + 1e-9f);
}

void Master(Channels& sound, float measured, float target) {
  const float most = 0.89f / std::max(Peak(sound), 1e-9f);
  const float factor = std::min(std::pow(10.f, (target - measured) / 20), most);
  for (Wave& channel : sound)
    for (float& sample : channel) sample *= factor;
}

size_t LoopLength(float seconds) {
  static constexpr double block = 1024;
  return size_t(std::round(double(seconds) * sampleRate / block) * block);
}

void CloseLoop(Wave& wave, size_t length) {
  for (size_t i = length; i < wave.size(); ++i) wave[i % length] += wave[i];
  wave.resize(length);
}

// --- files

namespace {

/// Encodes Vorbis into the pages of an Ogg stream.
class Encoder {
 public:
  Encoder(std::ofstream& file, size_t channels, float quality) : file(file) {
    vorbis_info_init(&info);
    vorbis_comment_init(&tags);
    if (vorbis_encode_init_vbr(&info, long(channels), long(sampleRate), quality))
      throw std::runtime_error("The encoder has no mode for this sound.");
    vorbis_analysis_init(&state, &info);
    vorbis_block_init(&state, &block);
    ogg_stream_init(&stream, 1);
  }
  ~Encoder() {
    ogg_stream_clear(&stream);
    vorbis_block_clear(&block);
    vorbis_dsp_clear(&state);
    vorbis_comment_clear(&tags);
    vorbis_info_clear(&info);
  }

  void Tag(const std::string& name, const std::string& value) {
    vorbis_comment_add_tag(&tags, name.c_str(), value.c_str());
  }

  void Encode(const Channels& sound) {
    ogg_packet headers[3];
    vorbis_analysis_headerout(&state, &tags, &headers[0], &headers[1], &headers[2]);
    for (ogg_packet& header : headers) ogg_stream_packetin(&stream, &header);
    Save(ogg_stream_flush);

    static constexpr size_t step = 4096;
    const size_t length = sound[0].size();
    for (size_t start = 0; start < length; start += step) Encode(sound, start, std::min(step, length - start));
    Encode(sound, length, 0);  // which tells the encoder that this is the end
    Save(ogg_stream_flush);
  }

 private:
  void Encode(const Channels& sound, size_t start, size_t count) {
    float** buffer = vorbis_analysis_buffer(&state, int(count));
    for (size_t c = 0; c < sound.size(); ++c) std::copy_n(sound[c].begin() + long(start), count, buffer[c]);
    vorbis_analysis_wrote(&state, int(count));
    while (vorbis_analysis_blockout(&state, &block) == 1) {
      vorbis_analysis(&block, nullptr);
      vorbis_bitrate_addblock(&block);
      for (ogg_packet packet; vorbis_bitrate_flushpacket(&state, &packet);) {
        ogg_stream_packetin(&stream, &packet);
        Save(ogg_stream_pageout);
      }
    }
  }

  void Save(int (*next)(ogg_stream_state*, ogg_page*)) {
    for (ogg_page page; next(&stream, &page);) {
      file.write(reinterpret_cast<char*>(page.header), page.header_len);
      file.write(reinterpret_cast<char*>(page.body), page.body_len);
    }
  }

  std::ofstream& file;
  vorbis_info info;
  vorbis_comment tags;
  vorbis_dsp_state state;
  vorbis_block block;
  ogg_stream_state stream;
};

}  // namespace

void OggFile::Write(const Channels& made) const {
  // An encoder is least exact at both ends of a file, so a sound that loops goes on past its end, and what repeats lies
  // between.
  static constexpr size_t joint = 8192;  // samples
  Channels sound = made;
  for (size_t c = 0; c < sound.size() && loops; ++c)
    for (size_t i = 0; i < 2 * joint; ++i) sound[c].push_back(made[c][i % made[c].size()]);
  // Its very first samples, which are heard only once, lie in the middle of a wave and would click.
  static constexpr size_t rise = 240;
  for (Wave& wave : sound)
    for (size_t i = 0; i < rise && loops; ++i) wave[i] *= float(i) / rise;
  std::filesystem::create_directories(path.parent_path());
  const std::string unfinished = path.string() + ".new";
  std::ofstream file(unfinished, std::ios::binary);
  Encoder encoder(file, sound.size(), quality);
  if (loops) {
    encoder.Tag("LOOPSTART", std::to_string(joint));
    encoder.Tag("LOOPLENGTH", std::to_string(made[0].size()));
  }
  encoder.Tag("RECIPE", recipe);
  encoder.Encode(sound);
  file.close();
  if (!file) throw std::runtime_error("Cannot write " + unfinished + ".");
  std::filesystem::rename(unfinished, path);
}

bool OggFile::IsMade() const {
  std::ifstream file(path, std::ios::binary);
  std::string beginning(1000, ' ');  // tags stand at the beginning
  file.read(beginning.data(), long(beginning.size()));
  return beginning.find("RECIPE=" + recipe) != beginning.npos;
}

std::string MarkOf(const std::string& recipeText) {
  static const std::string program = [] {
    std::ifstream file("/proc/self/exe", std::ios::binary);
    return std::string(std::istreambuf_iterator<char>(file), {});
  }();
  uint64_t hash = 0xcbf29ce484222325;  // FNV-1a
  for (const std::string* text : {&program, &recipeText})
    for (const char letter : *text) hash = (hash ^ uint8_t(letter)) * 0x100000001b3;
  char mark[20];
  std::snprintf(mark, sizeof mark, "%016lx", hash);
  return mark;
}
