/*
 * Chooses between the clock and the hatch button, from the amount that UpdateTimer last gave the
 * clock's graphic. The choice is repeated every frame, so building, petting and hatching take
 * effect without an event.
 */
#include "breeding/eggs/HatchSign.h"

#include "dog/registry/roster/DogRegistration.h"
#include "home/construction/ConstructionManager.h"
#include "player/petting/DogPettingController.h"
#include "presentation/kit/KitPiece.h"

COMPONENT(HatchSign)

void HatchSign::UpdateTimer(float progress) {
  timerGraphic->amount = std::min(progress, 1.f);
}

void HatchSign::OnHatchClicked(Callback call) {
  hatchButton->OnClick(std::move(call));
}

bool HatchSign::IsHomeBeingBuilt() {
  const auto construction = GlobalIfAny<ConstructionManager>();
  // A scene without a ConstructionManager counts as not being built.
  return construction && !construction->IsInStandardMode();
}

void HatchSign::Show(bool isWanted) {
  const auto petting = GlobalIfAny<DogPettingController>();
  const bool isShown = isWanted && !IsHomeBeingBuilt(), isReady = timerGraphic->amount >= 1;
  // A ready egg shows neither clock nor button while the player pets or any dog hatches.
  const bool isPlayerBusy = Global<DogRegistration>()->AnyDogHatching() || (petting && petting->InPettingMode());
  timerHolder->Activate(isShown && !isReady);
  hatchButton->object->Activate(isShown && isReady && !isPlayerBusy);
}
