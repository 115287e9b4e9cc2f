#pragma once
#include "engine/scene/Template.h"

/// The face of somebody who speaks: a picture for each feeling, and the sign by which a script asks for it.
class ConvoPortrait : public Component {
 public:
  static constexpr const char* defaultSymbol = ":)";

  bool Knows(const std::string& symbol) const;
  /// It bounces for all but the default one, if it may.
  void SetEmotion(const std::string& symbol, bool requestBounce);

  /// Called when the face changes, and not when it is asked for the one that it has.
  using EmotionChangeCallback = std::function<void(const std::string& previous, const std::string& next)>;
  void SetEmotionCallback(EmotionChangeCallback callback) { currentEmotionChangeCallback = std::move(callback); }

 private:
  struct Emotion {
    std::string symbol;
    Ref<Object> picture;
    FIELDS(symbol, picture)
  };

  std::vector<Emotion> emotions;
  std::string currentEmotion = defaultSymbol;
  FIELDS(emotions, currentEmotion)

  EmotionChangeCallback currentEmotionChangeCallback;
};
