#pragma once
#include "engine/scene/Signal.h"

/// Shows a video that the player has asked for, waits for the device to say that he has seen it, and rewards him.
class VideoRewards : public Component {
 public:
  static inline Ref<VideoRewards> Instance;

  enum class Reward { Egg = 1, Crossing };
  void ShowVideo(Reward reward);
  void ShowEggVideo() { ShowVideo(Reward::Egg); }
  CALLS(ShowEggVideo)

  /// An unfertilized egg has come into the inventory; the breeding console counts again.
  static inline Signal<> eggGranted;
  /// The screen of the breeding centre opens another crossing, and says so.
  static inline Signal<bool& /*isOpened*/> crossingEarned;

  /// The flag of the last reward. One that came too late is granted at the next request.
  std::string AndroidWidSuccess;
  FIELDS(AndroidWidSuccess)

  void Created() override { Instance = this; }

 private:
  Routine CheckCNADEnd(Reward reward);
  void Grant(Reward reward);
  void Tell(const char* term, bool autoClose);
};
