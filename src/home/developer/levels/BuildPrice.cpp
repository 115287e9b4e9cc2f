/*
 * Shows a price at the pointer and makes short-lived texts from it. BuildPrice refreshes its label
 * each frame from the stored number; on request it makes a pop-up with its own copy of text and
 * colour. BuildPriceApply then raises and fades that text and removes it.
 */
#include "engine/input/Input.h"
#include "engine/text/TextLabel.h"

/// A text that rises and fades away.
class BuildPriceApply : public Component {
 public:
  void EachFrame() override {
    // Capped so that the last frame gives an alpha of exactly 0 and meets the equality below: with
    // a total of 1, a time of 1.2 becomes 1.
    currentEffectTime = std::min(currentEffectTime + FrameSeconds(), totalEffectTime);
    object->SetLocalPosition(object->LocalPose().position + moveRate * FrameSeconds());
    object->Get<TextLabel>()->color.a = 1 - currentEffectTime / totalEffectTime;
    if (currentEffectTime == totalEffectTime) object->Remove();
  }

 private:
  Vector3 moveRate{0, 1, 0};  // a second
  float totalEffectTime = 1;
  FIELDS(moveRate, totalEffectTime)

  float currentEffectTime = 0;
};

/// A price that follows the pointer on a screen, and lets gains and costs rise from there.
class BuildPrice : public Component {
 public:
  // The label follows in the next EachFrame, but an effect spawned right after this already uses
  // the new price.
  void SetPriceText(int newPrice) { price = newPrice; }
  /// Of the price that it shows.
  void SpawnPriceEffect() { Spawn((price >= 0 ? "+" : "") + std::to_string(price), PriceColor()); }
  void SpawnNoMoneyEffect() { Spawn(noCashString, negativeColor); }
  CALLS(SpawnPriceEffect, SpawnNoMoneyEffect)

  void EachFrame() override {
    const Vector2 pointer = object->world.Get<Input>().Pointer();
    object->SetPosition({pointer.x, pointer.y, object->Position().z});
    textRef->text = std::to_string(price);
    textRef->color = PriceColor();
  }

 private:
  Color PriceColor() const { return price < 0 ? negativeColor : positiveColor; }

  void Spawn(const std::string& text, Color color) {
    // Made under the parent and not under this object, so that it does not go along with the
    // pointer.
    const Ref<TextLabel> label = object->world.Make(popUp, {}, object->Parent())->Get<TextLabel>();
    label->object->SetPosition(textRef->object->Position());
    label->text = text;
    label->color = color;
  }

  int price = 0;
  Color positiveColor, negativeColor;
  Ref<TextLabel> textRef;
  Template popUp;  // with a BuildPriceApply
  std::string noCashString = "Not enough money!";
  FIELDS(price, positiveColor, negativeColor, textRef, popUp, noCashString)
};

COMPONENT(BuildPriceApply)
COMPONENT(BuildPrice)
