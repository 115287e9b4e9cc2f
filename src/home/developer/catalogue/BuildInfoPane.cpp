/*
 * Shows the price of the chosen object and passes a purchase on to ConstructionManager. The name
 * tab has its own slide, run from the load and unload hooks of the pane, while EachFrame keeps the
 * buy button in step with CanBuild.
 */
#include "home/developer/catalogue/BuildInfoPane.h"

#include "engine/text/TextLabel.h"
#include "home/construction/BuildableObject.h"
#include "home/construction/ConstructionManager.h"
#include "presentation/gui/developer/DogButtonBase.h"

COMPONENT(BuildInfoPane)

void BuildInfoPane::Created() {
  SlidingPane::Created();
  objNameTab->Deactivate();
  buyButton->SetCallback([this] { BuyButtonClicked(); });
}

void BuildInfoPane::LoadContents(Callback done) {
  objNameTab->Activate();
  Slide(objNameTab, nameTabSlideVector, true, std::move(done));
}

void BuildInfoPane::UnloadContents(Callback done) {
  Slide(objNameTab, nameTabSlideVector, false, [this, done = std::move(done)] {
    // Gives back the distance that the slide out took, so that the hidden tab does not drift with
    // each round.
    objNameTab->SetLocalPosition(objNameTab->LocalPose().position + nameTabSlideVector);
    objNameTab->Deactivate();
    done();
  });
}

void BuildInfoPane::SetActiveObject(const BuildableObject* chosen) {
  currentObject = chosen;
  priceText->text = chosen ? chosen->GetFormattedPrice() : "";
}

bool BuildInfoPane::CanBuild() const {
  // The limit on rooms counts for pens alone; pipes and the rest only need to be chosen.
  return currentObject &&
         (currentObject->buildCategory != BuildCategory::PEN || Global<ConstructionManager>()->CanPlaceMoreRooms());
}

void BuildInfoPane::EachFrame() {
  const bool canBuild = CanBuild();
  buyText->color.a = canBuild ? validBuyAlpha : invalidBuyAlpha;
  // The hint is active exactly when building is impossible, so differing values mean that nothing
  // has changed and the lock is left alone.
  if (canBuild != invalidBuyText->IsActiveItself()) return;
  invalidBuyText->Activate(!canBuild);
  canBuild ? buyButton->UnlockScale() : buyButton->LockScale();
}

void BuildInfoPane::BuyButtonClicked() {
  if (currentObject->buildCategory == BuildCategory::PIPE)
    Global<ConstructionManager>()->SetSubMode(ConstructionManager::SubMode::NEW_PIPE);
  else Global<ConstructionManager>()->BuildSpecificRoom(currentObject);
}
