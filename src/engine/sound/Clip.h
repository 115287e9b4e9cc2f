#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

struct stb_vorbis;

/// A sound file. Short ones are kept as samples; long ones, and those that repeat, are decoded while they play.
struct Clip {
  std::string name;  // of the file, without folder and extension
  int channels = 1;
  int rate = 48000;   // samples a second
  size_t length = 0;  // in samples of one channel
  // The part that repeats, in samples. A file says so in the tags LOOPSTART and LOOPLENGTH; without them it ends.
  size_t loopFrom = 0, loopTo = 0;
  std::vector<int16_t> samples;  // of all channels in turn; empty for a long one
  std::string file;              // the bytes of a long one

  bool Loops() const { return loopTo > loopFrom; }
  bool IsLong() const { return !file.empty(); }
  float Seconds() const { return float(length) / float(rate); }

  /// From "sounds/SFX_Dogs/dog_bark_1.ogg"; null when it is missing or damaged, which is logged.
  static std::shared_ptr<const Clip> Read(const std::string& path);
};

/// Decodes a sound file from any place on.
class ClipReader {
 public:
  explicit ClipReader(const std::string& file);
  ~ClipReader();
  ClipReader(const ClipReader&) = delete;

  bool IsOpen() const { return decoder != nullptr; }
  /// Fills in what the file says about itself.
  void Describe(Clip& clip) const;
  void GoTo(size_t sample);
  /// Answers how many samples of each channel there were; fewer than wanted at the end.
  size_t Read(int16_t* into, size_t count, int channels);

 private:
  stb_vorbis* decoder;
};
