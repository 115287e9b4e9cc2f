/*
 * Lets the letters of a text grow in or shrink away one after another by rewriting their corners
 * after each frame. ScaleInText files an effect under a key in the world's one service, Gather
 * notes the letters' resting corners, and Advance moves them on until End removes the effect and
 * runs its callback. A speaker may talk meanwhile and is sent back to idle once no letter is
 * waiting.
 */
#include "presentation/motion/TextScaleInEffect.h"

/// A text whose last letter starts later than this makes its speaker talk, in seconds.
static constexpr float idleLead = 0.25f;

TextScaleInEffect::Key TextScaleInEffect::ScaleInText(Ref<TextLabel> text, const Options& options) {
  if (!text) {
    Log::Error("The letters of a missing text cannot appear.");
    return 0;
  }
  auto& service = text->object->world.Get<TextScaleInEffect>();
  const Key key = service.keyCount++;
  Effect& effect = service.effects.emplace(key, Effect{key, text, options, options.initialDelay}).first->second;
  text->Rebuild();
  Gather(effect, true);
  if (options.conversationRef && options.letterOffset * float(effect.letters.size()) > idleLead)
    options.conversationRef->RequestTalkAnimation();
  // Advancing by no time gives the letters their starting shape before the whole text can be seen.
  // A text without visible letters or delay ends right here, so its callback runs before the
  // caller has the key.
  service.Advance(effect, 0);
  return key;
}

void TextScaleInEffect::RequestEffectEnd(Key key, Ref<TextLabel> text, Ref<Speaker> conversationRef) {
  if (text) text->object->world.Get<TextScaleInEffect>().End(key, text, conversationRef, true);
}

/// Notes where the letters belong. False when the text has become shorter than what still moves.
bool TextScaleInEffect::Gather(Effect& effect, bool isFirst) {
  const std::vector<Letter>& all = effect.text->Letters();
  // Start times are staggered below zero by visible letters, not by index: with an offset of 0.05
  // they begin at 0, -0.05 and -0.1.
  if (isFirst)
    for (size_t i = 0; i < all.size(); ++i)
      if (all[i].isVisible)
        effect.letters.push_back({i, -effect.options.letterOffset * float(effect.letters.size()), {}, {}});
  for (MovingLetter& letter : effect.letters) {
    if (letter.index >= all.size()) return false;
    letter.corners = all[letter.index].corners;
    letter.boxCentre = (letter.corners[0] + letter.corners[1] + letter.corners[2] + letter.corners[3]) * 0.25f;
  }
  return true;
}

void TextScaleInEffect::AfterFrame() {
  // The keys are copied and looked up again, because a callback may add or end effects during the
  // loop.
  std::vector<Key> running;
  for (const auto& [key, effect] : effects) running.push_back(key);
  for (const Key key : running)
    if (const auto effect = effects.find(key); effect != effects.end()) Advance(effect->second, world.clock.frame);
}

bool TextScaleInEffect::Advance(Effect& effect, float seconds) {
  const Options& options = effect.options;
  const bool isGone = !effect.text;
  const auto IsTooShort = [&] {  // somebody else may have had the text laid out anew already
    // The letters stay in ascending order, so the last one has the highest index.
    return !effect.letters.empty() && effect.letters.back().index >= effect.text->Letters().size();
  };
  if (isGone || (effect.text->HasChanged() && !Gather(effect, false)) || IsTooShort() ||
      (effect.letters.empty() && effect.delay <= 0)) {
    // A completed scaling out must not be rebuilt, or the text would reappear; one broken off
    // midway is restored.
    const bool isShown = !options.scaleOut || isGone || !effect.letters.empty();
    End(effect.key, effect.text, options.conversationRef, isShown);
    return false;
  }
  // Time left over from the delay goes to the letters: with 0.1 to wait and a frame of 0.25, they
  // advance by 0.15.
  const float late = seconds - effect.delay;
  effect.delay = std::max(effect.delay - seconds, 0.f);
  seconds = std::max(std::min(late, seconds), 0.f);

  std::vector<Letter>& all = effect.text->Letters();
  bool isWaiting = false;
  const auto Move = [&](MovingLetter& letter) {
    std::array<Vector2, 4>& shown = all[letter.index].corners;
    letter.currentTime = std::min(letter.currentTime + seconds, options.scaleTime);
    isWaiting |= letter.currentTime <= 0;
    const bool isDone = letter.currentTime >= options.scaleTime;
    for (size_t i = 0; i < 4; ++i) {
      const Vector2 corner = letter.corners[i], centre = letter.boxCentre;
      const auto At = [&](float start, float totalChange) {
        return options.getEaseValue(letter.currentTime, start, totalChange, options.scaleTime);
      };
      // The end is written exactly, without the easing. Scaled out, the four corners meet in one
      // point and nothing is left to see.
      if (isDone) shown[i] = options.scaleOut ? centre : corner;
      else if (options.scaleOut) shown[i] = {At(corner.x, corner.x), At(corner.y, corner.y)};
      else shown[i] = {At(centre.x, centre.x - corner.x), At(centre.y, centre.y - corner.y)};
    }
    return isDone;
  };
  // When the last letter goes, the effect ends in the next Advance, not in this one.
  std::erase_if(effect.letters, Move);
  if (options.conversationRef && !isWaiting && !effect.hasIdled) {
    effect.hasIdled = true;
    options.conversationRef->RequestIdleAnimation();
  }
  return true;
}

// The arguments are copies, since erasing the effect destroys what they came from. It is erased
// before the callback, which may thus start or end effects, and a second End with this key does
// not call it again.
void TextScaleInEffect::End(Key key, Ref<TextLabel> text, Ref<Speaker> speaker, bool isShown) {
  const auto effect = effects.find(key);
  const TextInFinishedCallback callback = effect != effects.end() ? effect->second.options.callback : nullptr;
  if (effect != effects.end()) effects.erase(effect);
  if (isShown && text) text->Rebuild();
  if (speaker) speaker->RequestIdleAnimation();
  if (callback) callback(key);
}
