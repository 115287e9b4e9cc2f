#include "breeding/cocoon/CocoonTimer.h"

#include "presentation/kit/KitPiece.h"

COMPONENT(CocoonTimer)

void CocoonTimer::DisplayHeart(float fill) {
  static constexpr float low = 0.13f, high = 0.9f;  // the heart's own share of its picture
  heartGraphicRequested = true;
  heartGraphic->amount = Mix(low, high, fill);
}

void CocoonTimer::RequestHeartBurst() {
  ShowFinalHeart();
  bounceTimeLeft = bounceTime;
  heartHolder->Deactivate();  // it pops each time that it comes
}

void CocoonTimer::EachFrame() {
  bounceTimeLeft = std::max(bounceTimeLeft - FrameSeconds(), 0.f);
  const bool showsHeart = heartGraphicRequested || bounceTimeLeft > 0;
  Show(!showsHeart);
  heartHolder->Activate(showsHeart && !IsHomeBeingBuilt());
  mutationText->Activate(isLoved);
  finalHeart->Activate(isLoved && !showsHeart && !IsHomeBeingBuilt());
}
