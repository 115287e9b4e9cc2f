#include "breeding/cocoon/CocoonTimer.h"

#include "presentation/kit/KitPiece.h"

COMPONENT(CocoonTimer)

void CocoonTimer::DisplayHeart(float fill) {
  heartGraphicRequested = true;
  heartGraphic->amount = fill;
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
