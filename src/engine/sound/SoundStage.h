#pragma once
#include <AL/alc.h>

#include <map>
#include <memory>
#include <mutex>

#include "engine/sound/Clip.h"

/// Where voices are mixed into what is heard. OpenAL mixes here only when it is told to, never by itself, so what is
/// changed together is heard together, to the sample, and a test hears the same as the player.
class SoundStage {
 public:
  static constexpr int rate = 48000;  // samples a second
  /// OpenAL plays no voice louder than 1, so it is told a quarter of the volume and the ears hear four times as much.
  static constexpr float headroom = 4;

  SoundStage();
  ~SoundStage();
  SoundStage(const SoundStage&) = delete;

  /// False when OpenAL does not work here; then nothing is heard.
  bool IsOpen() const { return context != nullptr; }

  /// Everything else needs this lock, since the speakers ask for more from a thread of their own.
  class Lock {
   public:
    explicit Lock(SoundStage& stage);
    ~Lock();

   private:
    std::lock_guard<std::recursive_mutex> lock;
    ALCcontext* before;
  };

  /// Mixes so many samples of left and right in turn.
  void Mix(float* into, int samples);

  unsigned BufferOf(const std::shared_ptr<const Clip>& clip);
  /// The place where OpenAL adds an effect to whatever is sent there.
  enum class Effect { Reverb, Chorus };
  unsigned SlotOf(Effect effect);
  /// Dampens what lies below that pitch.
  unsigned HighPassAt(float hertz);

 private:
  std::recursive_mutex mutex;
  ALCdevice* device = nullptr;
  ALCcontext* context = nullptr;
  std::map<std::shared_ptr<const Clip>, unsigned> buffers;
  std::map<Effect, unsigned> slots;
  unsigned filter = 0;
};
