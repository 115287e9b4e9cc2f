#pragma once
#include <map>

#include "engine/scene/Routine.h"
#include "engine/scene/Service.h"
#include "engine/text/TextLabel.h"
#include "presentation/motion/Easing.h"

class World;

/// Whose line a text is: its face moves as long as letters appear.
class Speaker : public Component {
 public:
  virtual void RequestTalkAnimation() = 0;
  virtual void RequestIdleAnimation() = 0;
};

/// Lets the letters of a text pop in one after another, or out. It works on any text, also in several fonts, and goes
/// on while the text's own object is switched off.
class TextScaleInEffect : public Service {
 public:
  explicit TextScaleInEffect(World& world) : world(world) {}

  using Key = uint64_t;
  using TextInFinishedCallback = std::function<void(Key)>;
  struct Options {
    Ref<Speaker> conversationRef;  // only moves its face for a long line
    TextInFinishedCallback callback = {};
    float scaleTime = 0.25f;      // of one letter
    float letterOffset = 0.015f;  // until the next one starts
    Easing::Function getEaseValue = Easing::GetBouncePastValue;
    bool scaleOut = false;
    float initialDelay = 0;
  };

  /// The callback is called once, whatever ends the effect. For a text without letters that happens at once.
  static Key ScaleInText(Ref<TextLabel> text, const Options& options);
  static Key ScaleInText(Ref<TextLabel> text) { return ScaleInText(text, {}); }
  /// Shows the whole text at once.
  static void RequestEffectEnd(Key key, Ref<TextLabel> text, Ref<Speaker> conversationRef = nullptr);

  void AfterFrame() override;

 private:
  struct MovingLetter {
    size_t index;
    float currentTime;  // below 0 while it waits for its turn
    std::array<Vector2, 4> corners;
    Vector2 boxCentre;
  };
  struct Effect {
    Key key;
    Ref<TextLabel> text;
    Options options;
    float delay;
    bool hasIdled = false;
    std::vector<MovingLetter> letters = {};
  };
  static bool Gather(Effect& effect, bool isFirst);
  /// False when it has ended.
  bool Advance(Effect& effect, float seconds);
  void End(Key key, Ref<TextLabel> text, Ref<Speaker> speaker, bool isShown);

  World& world;
  Key keyCount = 0;
  std::map<Key, Effect> effects;
};
