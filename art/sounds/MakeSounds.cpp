// Makes the game's short sounds from the recipes in a text file.
//
//   make_sounds RECIPES FOLDER [NAME]
//
// puts them all into the folder, but for those that are there already and made from the same recipe. With a name it
// makes the sounds whose names begin with it, in any case, and reports how loud and how long they are.
//
// A sound is a sum of layers: a voice (vocal cords in a throat), noise, or a struck tone.
#include <algorithm>
#include <atomic>
#include <cmath>
#include <cstdio>
#include <functional>
#include <set>
#include <stdexcept>
#include <thread>

#include "Recipe.h"
#include "Wave.h"
#include "engine/base/Random.h"

namespace {

/// What one rendering changes in a recipe: the speaker's own voice and a little chance.
struct Character {
  float pitch = 1, throat = 1, pace = 1, rough = 0, breath = 0;
};

Random RandomFor(const std::string& name) {
  return Random(std::hash<std::string>()(name));
}
float Noise(Random& random) {
  return random.Between(-1, 1);
}

/// The buzz of the vocal cords: a sawtooth with rounded corners, each swing a little different.
class Cords {
 public:
  float operator()(float pitch, float rough, Random& random) {
    const float step = pitch * stretch / sampleRate;
    phase += step;
    if (phase >= 1) {
      phase -= 1;
      isWeak = !isWeak;
      stretch = 1 + (0.006f + 0.12f * rough) * Noise(random);
      strength = 1 - rough * (isWeak ? 0.55f : 0) - 0.4f * rough * random.Fraction();
    }
    const auto Corner = [](float x) { return x * x; };
    float saw = 1 - 2 * phase;
    if (phase < step) saw -= Corner(1 - phase / step);
    if (phase > 1 - step) saw += Corner(1 - (1 - phase) / step);
    return saw * strength;
  }
  float Openness() const { return phase; }

 private:
  float phase = 0, stretch = 1, strength = 1;
  bool isWeak = false;
};

/// One layer, played once. Times in the recipe are divided by the character's pace.
Wave Play(const Layer& layer, const Character& who, float bend, Random& random) {
  const auto Get = [&](const char* name, float otherwise) { return layer.settings.Get(name, otherwise); };
  const Contour level = layer.settings.at("level");  // squared, so that a straight fall sounds natural
  const Contour wobble = Get("wobble", 0), rate = Get("rate", 5.5f), pitch = Get("pitch", 200);
  const Contour breath = Get("breath", 0.03f), rough = Get("rough", 0), soft = Get("soft", 1500);
  const Contour width = Get("width", 0.12f), low = Get("low", 16000), high = Get("high", 30);
  const Contour f1 = Get("f1", 500), f2 = Get("f2", 1500);
  const bool hasThroat = layer.settings.contains("f1");
  const float spread = Get("spread", 1).At(0);
  std::vector<float> phases(size_t(Get("partials", 1).At(0)));

  Wave out(size_t(level.End() / who.pace * sampleRate));
  static constexpr int resonances = 8;
  Filter throat[resonances], lowPass, highPass;
  Cords cords;
  float softened = 0, wander = 0, air = 0, hoarse = 0, softness = 0, swing = 0;

  for (size_t i = 0; i < out.size(); ++i) {
    const float time = float(i) / sampleRate * who.pace;
    if (i % 16 == 0) {  // what changes slowly
      // The recipe shapes the two lowest resonances of the throat; the others hardly move.
      for (int f = 0; hasThroat && f < resonances; ++f) {
        const float hertz = who.throat * (f == 0 ? f1.At(time) : f == 1 ? f2.At(time) : 500 + 1000 * float(f));
        throat[f].Resonate(hertz, width.At(time) * hertz + 40);
      }
      lowPass.LowPass(low.At(time) * bend);
      highPass.HighPass(high.At(time) * bend);
      air = breath.At(time) + who.breath;
      hoarse = rough.At(time) + who.rough;
      softness = std::min(1.f, fullTurn * soft.At(time) / sampleRate);
      swing = wobble.At(time) * std::sin(fullTurn * rate.At(time) * time);
    }
    const float loud = level.At(time) * level.At(time);
    wander += 0.0004f * (Noise(random) - wander * 0.5f);
    const float tone = pitch.At(time) * who.pitch * bend * (1 + swing + wander);

    float sample = 0;
    if (layer.source == "voice") {
      softened += (cords(tone, hoarse, random) - softened) * softness;
      sample = softened + air * Noise(random) * (0.3f + cords.Openness());
    } else if (layer.source == "noise") {
      sample = Noise(random);
    } else {
      for (size_t p = 0; p < phases.size(); ++p) {  // higher partials of a struck thing die away sooner
        const float ratio = 1 + float(p) * spread;
        phases[p] = std::fmod(phases[p] + tone * ratio / sampleRate, 1.f);
        sample += std::sin(fullTurn * phases[p]) * (p ? std::pow(loud, 0.8f * float(p)) : 1) / ratio;
      }
    }
    if (hasThroat)
      for (Filter& resonance : throat) sample = resonance(sample);
    out[i] = highPass(lowPass(sample)) * loud;
  }
  return out;
}

void Mix(Wave& into, const Wave& wave, size_t start, float gain) {
  into.resize(std::max(into.size(), start + wave.size()));
  for (size_t i = 0; i < wave.size(); ++i) into[start + i] += gain * wave[i];
}

/// The factor that brings a wave's peak to 1.
float ToFull(const Wave& wave) {
  const float peak = Peak({wave});
  return peak > 0 ? 1 / peak : 0;
}

/// Furniture and carpet: a handful of soft echoes within 70 ms.
Wave InRoom(const Wave& dry, float amount) {
  Random random = RandomFor("room");
  Filter dull;
  dull.LowPass(2500);
  Wave soft(dry.size()), out = dry;
  std::ranges::transform(dry, soft.begin(), std::ref(dull));
  for (float delay = 0.007f; delay < 0.07f; delay *= random.Between(1.1f, 1.25f)) {
    const float sign = random.Chance(0.5f) ? 1.f : -1.f;
    Mix(out, soft, size_t(delay * sampleRate), amount * sign * std::exp(-delay / 0.03f));
  }
  return out;
}

/// What sounds beyond `length` fades out while the start fades in, at constant power.
void JoinEnds(Wave& wave, size_t length) {
  const size_t fade = wave.size() - length;
  for (size_t i = 0; i < fade; ++i) {
    const float way = fullTurn / 4 * float(i) / float(fade);
    wave[i] *= std::sin(way);
    wave[length + i] *= std::cos(way);
  }
  CloseLoop(wave, length);
}

Wave Render(const Recipe& sound, const Character& who, Random& random) {
  Wave out;
  for (const Layer& layer : sound.layers) {
    const auto Get = [&](const char* name, float otherwise) { return layer.settings.Start(name, otherwise); };
    const int times = int(Get("times", 1));
    for (int k = 0; k < times; ++k) {
      const float chance = k ? random.Fraction() : 0;
      const float start = (Get("at", 0) + Get("over", 0) * chance * chance) / who.pace;
      const float bend = 1 + (times > 1 ? Get("scatter", 0) * Noise(random) : 0);
      const Wave wave = Play(layer, who, bend, random);
      Mix(out, wave, size_t(start * sampleRate), ToFull(wave) * Get("gain", 1) * (1 - 0.7f * chance));
    }
  }
  if (const float drive = sound.settings.Start("drive", 0) * ToFull(out); drive > 0)
    for (float& sample : out) sample = std::tanh(drive * sample);
  out = InRoom(out, sound.settings.Start("room", 0.12f));

  if (const float loop = sound.settings.Start("loop", 0); loop > 0) {
    JoinEnds(out, LoopLength(loop));
    return out;
  }
  const size_t fade = std::min(out.size(), size_t(0.005f * sampleRate));
  for (size_t i = 0; i < fade; ++i) out[out.size() - 1 - i] *= float(i) / float(fade);
  out.resize(out.size() + size_t(sound.settings.Start("rest", 0) / who.pace * sampleRate));
  return out;
}

/// Attack: from a tenth to nine tenths of the loudest 5 ms. Decay: from there down to a tenth.
void Report(const std::string& name, const Channels& sound) {
  const size_t step = size_t(0.005f * sampleRate);
  std::vector<float> levels;
  for (size_t i = 0; i < sound[0].size(); i += step) {
    const size_t end = std::min(i + step, sound[0].size());
    float sum = 0;
    for (size_t k = i; k < end; ++k) sum += sound[0][k] * sound[0][k];
    levels.push_back(std::sqrt(sum / float(end - i)));
  }
  const float top = *std::ranges::max_element(levels);
  const auto Above = [&](float part) { return [=](float level) { return level >= part * top; }; };
  const auto begin = std::ranges::find_if(levels, Above(0.1f));
  const auto full = std::find_if(begin, levels.end(), Above(0.9f));
  const auto last = std::find_if(levels.rbegin(), levels.rend(), Above(0.1f)).base();

  Wave onPhone = sound[0];
  Filter small;
  small.HighPass(400);
  std::ranges::transform(onPhone, onPhone.begin(), std::ref(small));
  const float loudest = LoudnessOf(sound).loudest;
  std::printf("%-26s %5.2f s %6.1f LUFS %6.1f dB peak %4d ms attack %5d ms decay %5.1f dB on a phone\n", name.c_str(),
              float(sound[0].size()) / sampleRate, loudest, Decibels(Peak(sound)), int(full - begin) * 5,
              int(last - full) * 5, LoudnessOf({onPhone}).loudest - loudest);
}

/// One file that a recipe gives: one of its alternates, by one of its speakers.
struct Piece {
  const Recipe* sound;
  Character who;
  int alternate;
  std::string name;
  OggFile file;

  Channels Make() const {
    Random random = RandomFor(name);
    Character now = who;
    if (alternate > 0) {
      now.pitch *= random.Between(0.95f, 1.06f);
      now.throat *= random.Between(0.96f, 1.04f);
      now.pace *= random.Between(1, 1.15f);  // never longer than the first
    }
    Channels out = {Render(*sound, now, random)};
    Master(out, LoudnessOf(out).loudest, sound->settings.Start("loudness", -20));
    return out;
  }
};

std::vector<Piece> PiecesOf(const RecipeBook& book, const std::filesystem::path& folder) {
  std::vector<Piece> pieces;
  const auto Add = [&](const Recipe& sound, const std::string& name, const Character& who, const std::string& mark) {
    const int alternates = int(sound.settings.Start("alternates", 1));
    for (int k = 0; k < alternates; ++k) {
      const std::string own = k ? name + "." + char('a' + k) : name;
      const bool loops = sound.settings.contains("loop");
      pieces.push_back({&sound, who, k, own, {.path = folder / (own + ".ogg"), .recipe = mark, .loops = loops}});
    }
  };
  for (const Recipe& sound : book.sounds) {
    if (!sound.settings.contains("spoken")) {
      Add(sound, sound.name, {}, MarkOf(sound.text));
      continue;
    }
    int voice = 0;
    for (const Recipe& speaker : book.speakers) {
      const auto Get = [&](const char* name, float otherwise) { return speaker.settings.Start(name, otherwise); };
      const Character who{Get("pitch", 1), Get("throat", 1), Get("pace", 1), Get("rough", 0), Get("breath", 0)};
      Add(sound, sound.name + "_" + std::to_string(++voice), who, MarkOf(speaker.text + sound.text));
    }
  }
  return pieces;
}

/// Sounds that no recipe makes any more.
void RemoveOthers(const std::filesystem::path& folder, const std::vector<Piece>& pieces) {
  std::set<std::filesystem::path> known;
  for (const Piece& piece : pieces) known.insert(piece.file.path);
  for (const auto& entry : std::filesystem::directory_iterator(folder))
    if (!known.contains(entry.path())) std::filesystem::remove(entry.path());
}

}  // namespace

int main(int count, char** words) try {
  if (count < 3) throw std::runtime_error("make_sounds RECIPES FOLDER [NAME]");
  const RecipeBook book(words[1]);
  std::vector<Piece> pieces = PiecesOf(book, words[2]);
  if (count > 3) {
    std::erase_if(pieces, [&](const Piece& piece) { return !piece.name.starts_with(words[3]); });
    for (const Piece& piece : pieces) {
      const Channels sound = piece.Make();
      Report(piece.name, sound);
      piece.file.Write(sound);
    }
    return 0;
  }

  std::filesystem::create_directories(words[2]);
  RemoveOthers(words[2], pieces);
  std::erase_if(pieces, [](const Piece& piece) { return piece.file.IsMade(); });
  std::atomic<size_t> next = 0;
  std::vector<std::jthread> workers;
  for (unsigned k = 0; k < std::max(1u, std::thread::hardware_concurrency()); ++k)
    workers.emplace_back([&] {
      for (size_t i; (i = next++) < pieces.size();) pieces[i].file.Write(pieces[i].Make());
    });
} catch (const std::exception& problem) {
  std::fprintf(stderr, "%s\n", problem.what());
  return 1;
}
