#include "engine/text/TextLabel.h"

/// A sum of money in the world. It fades in, rises and fades out.
class ConstructionPriceIndicator : public Component {
 public:
  int price = 0;  // whoever makes it sets it at once

  void Begin() override {
    textRef->text = (price < 0 ? "-$" : "+$") + std::to_string(std::abs(int64_t(price)));
    textRef->color = price < 0 ? negativeCashColor : positiveCashColor;
  }

  void EachFrame() override {
    static constexpr float fadeIn = 0.1f, hold = 0.5f, fadeOut = 0.5f, riseSpeed = 5;
    age += FrameSeconds();
    const float left = fadeIn + hold + fadeOut - age;
    textRef->color.a = std::clamp(std::min(age / fadeIn, left / fadeOut), 0.f, 1.f);
    if (age > fadeIn) object->SetPosition(object->Position() + Vector3{0, riseSpeed * FrameSeconds(), 0});
    if (left <= 0) object->Remove();
  }

 private:
  Ref<TextLabel> textRef;
  Color positiveCashColor, negativeCashColor;
  FIELDS(price, textRef, positiveCashColor, negativeCashColor)

  float age = 0;
};

COMPONENT(ConstructionPriceIndicator)
