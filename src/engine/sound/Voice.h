#pragma once
#include <deque>
#include <memory>
#include <span>

#include "engine/scene/Object.h"
#include "engine/sound/Clip.h"
#include "engine/sound/Fade.h"
#include "engine/sound/SoundLibrary.h"

class SoundStage;

/// One sound that plays, or runs without being heard. Everything here needs the stage's lock.
class Voice {
 public:
  Voice(SoundStage& stage, uint64_t number, const SoundLibrary::Item& item, std::shared_ptr<const Clip> clip);
  ~Voice();
  Voice(const Voice&) = delete;

  const uint64_t number;
  const SoundLibrary::Item& item;
  const std::shared_ptr<const Clip> clip;
  float volume = 1, pitch = 1;
  bool isHeard = true;  // else it runs in silence
  bool isMusic = false;

  bool isPlaced = false;  // at `position`; else it comes from everywhere
  Vector3 position;
  Ref<Object> parent;  // that it follows; for the main thread only

  float highPass = 0;  // hertz, below which it is dampened
  bool hasReverb = false, hasChorus = false;

  Fade fade;
  enum class Then { GoesOn, Pauses, Ends };  // when its fade is done
  Then then = Then::GoesOn;
  int waits = 0;  // samples of the mix until it begins
  bool isPaused = false;

  /// Its own part of how loud it is heard.
  float Gain() const { return isHeard ? volume * item.settings.volume * fade.value : 0; }

  /// Where it is in its clip, in samples.
  double Place() const;
  /// Only before it begins.
  void GoTo(double sample) { place = sample; }
  /// One channel of the samples from its place on, -1 to 1.
  void Read(std::span<float> into) const;

  /// Makes ready for the next `samples` of the mix, before they are mixed. `gain` is that of its category by their end.
  void Prepare(int samples, float gain);
  /// Lets their time pass, after they were mixed. False when it has ended.
  bool Pass(int samples);
  void Resume();

 private:
  /// A piece of a long clip on its way to being heard.
  struct Piece {
    unsigned buffer;
    size_t from;  // in the clip
    std::vector<int16_t> samples;
  };
  /// What OpenAL was told last.
  struct Dress {
    float gain = -1, pitch = 1;
    Vector3 position;
    float highPass = 0;
    bool hasReverb = false, hasChorus = false;
    bool operator==(const Dress&) const = default;
  };
  void Begin();
  void PutOn(const Dress& wanted);
  bool Fill(Piece& piece);
  void Feed();
  double Wrapped(double sample) const;

  SoundStage& stage;
  double place = 0;     // without a source
  unsigned source = 0;  // OpenAL's; none before it begins, and where OpenAL does not work
  bool hasBegun = false;
  Dress worn;
  std::unique_ptr<ClipReader> reader;
  std::deque<Piece> pieces;
  size_t nextSample = 0;  // that will be read
};
