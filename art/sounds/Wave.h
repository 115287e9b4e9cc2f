#pragma once
#include <filesystem>
#include <string>
#include <vector>

// Waves, filters, loudness and Ogg Vorbis files, for the programs that make the game's sounds.

inline constexpr float sampleRate = 48000;  // samples per second of everything made here
inline constexpr float fullTurn = 6.2831853f;

using Wave = std::vector<float>;     // one channel
using Channels = std::vector<Wave>;  // one wave, or left and right

/// Two-pole filter. The settings may change while it runs.
class Filter {
 public:
  void LowPass(float hertz, float resonance = 0.707f) { Pass(hertz, resonance, -1); }
  void HighPass(float hertz, float resonance = 0.707f) { Pass(hertz, resonance, 1); }
  /// Resonance of a throat: passes everything below it and rings at its own pitch.
  void Resonate(float hertz, float width);
  float operator()(float in);

 private:
  void Pass(float hertz, float resonance, float sign);
  float b0 = 1, b1 = 0, b2 = 0, a1 = 0, a2 = 0;
  float in1 = 0, in2 = 0, out1 = 0, out2 = 0;
};

/// Loudness by ITU-R BS.1770, in LUFS.
struct Loudness {
  float average;  // over the whole length, quiet passages left out
  float loudest;  // of the loudest 0.4 s; the measure for short sounds
};
Loudness LoudnessOf(const Channels& sound);

float Peak(const Channels& sound);  // largest sample, 0 to 1
float Decibels(float amplitude);

/// Brings the sound from `measured` to `target` LUFS, but its peak never above -1 dB.
void Master(Channels& sound, float measured, float target);

/// The length of a loop in samples. In whole blocks of the encoder, each round is encoded alike and meets the next one
/// exactly.
size_t LoopLength(float seconds);

/// Adds what sounds on after `length` samples to the start, so that the end runs into it.
void CloseLoop(Wave& wave, size_t length);

/// The same sound always gives the same file. Quality is 0 to 1. A sound that loops says so in the file's tags, where
/// the game finds it, and every file names the recipe that it was made from.
struct OggFile {
  std::filesystem::path path;
  std::string recipe;
  bool loops = false;
  float quality = 0.3f;

  void Write(const Channels& made) const;
  /// Whether the file is there and was made from this very recipe.
  bool IsMade() const;
};

/// A recipe's mark: the same for the same text and the same program, so that a change of either makes the sound anew.
std::string MarkOf(const std::string& recipeText);
