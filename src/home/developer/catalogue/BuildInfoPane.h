#pragma once
#include "home/developer/catalogue/SlidingPane.h"

class CoreButton;
class TextLabel;
struct BuildableObject;

/// Tells what the chosen thing costs, which is only shown, and puts it into the player's hand.
class BuildInfoPane : public SlidingPane {
 public:
  void SetActiveObject(const BuildableObject* chosen);

  void Created() override;
  void EachFrame() override;

 private:
  void LoadContents(Callback done) override;
  void UnloadContents(Callback done) override;
  void BuyButtonClicked();
  bool CanBuild() const;

  Ref<Object> objNameTab;  // slides in by itself
  Vector3 nameTabSlideVector{0, 2, 0};
  Ref<CoreButton> buyButton;
  Ref<TextLabel> buyText, priceText;
  Ref<Object> invalidBuyText;
  float validBuyAlpha = 1, invalidBuyAlpha = 0.3f;
  FIELDS_AND(SlidingPane, objNameTab, nameTabSlideVector, buyButton, buyText, priceText, invalidBuyText, validBuyAlpha,
             invalidBuyAlpha)

  const BuildableObject* currentObject = nullptr;
};
