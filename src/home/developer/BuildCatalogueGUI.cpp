/*
 * Fills the catalogue screen from the BuildableManager and hands the choice on to construction.
 * Picking a category rebuilds the boxes and selects the first; SetActiveObject then brings
 * preview, texts and buy button in line with currentObject. Buying closes the screen and enters
 * build mode, where the thing is placed.
 */
#include "engine/scene/Scene.h"
#include "home/DogHome.h"
#include "home/construction/BuildableManager.h"
#include "home/construction/ConstructionManager.h"
#include "presentation/kit/Choice.h"
#include "presentation/kit/KitPiece.h"
#include "presentation/kit/ModalScreen.h"

/// Shows all that can be built, by category, and puts the chosen thing into the player's hand. Prices are only shown.
class BuildCatalogueGUI : public Component {
 public:
  void Begin() override {
    const Ref<ModalScreen> modal = object->Get<ModalScreen>();
    modal->closeWanted.Listen(this, [modal] { modal->Close(); });
    // The index is cast straight to BuildCategory, so the two orders must match.
    categories->changed.Listen(this, [this](int index) { SetBuildCategory(BuildCategory(index)); });
    buyButton->OnClick([this] { BuyButtonClicked(); });
    SetBuildCategory(BuildCategory::PEN);
  }

 private:
  void SetBuildCategory(BuildCategory category) {
    const Ref<BuildableManager> catalogue = Global<BuildableManager>();
    // The list is emptied first, so boxes holds no entry for a box that is being removed.
    for (const auto& [asset, box] : std::exchange(boxes, {})) box->object->RemoveNow();
    for (const uint64_t ID : catalogue->GetAllBuildableObjectsForCategory(category)) {
      const BuildableObject* asset = catalogue->GetObjectForID(ID);
      const Ref<KitPiece> box = object->world.Make(boxBlueprint, {}, boxHolder)->Get<KitPiece>();
      box->term = asset->nameKey;
      box->color = KitPiece::TintFor(ID);
      box->SetIcon(asset->icon);
      // Keeps the bare pointer to the asset, which therefore has to outlive the box.
      box->OnClick([this, asset] { SetActiveObject(asset); });
      boxes.emplace_back(asset, box);
    }
    // An empty category selects nothing, which blanks the texts and disables buying.
    SetActiveObject(boxes.empty() ? nullptr : boxes[0].first);
  }

  void SetActiveObject(const BuildableObject* chosen) {
    currentObject = chosen;
    for (const auto& [asset, box] : boxes) box->isSelected = asset == chosen;
    preview->SetIcon(chosen ? chosen->icon : "");
    objNameText->text = chosen ? chosen->GetName() : "";
    objDescriptionText->text = chosen ? chosen->GetDescription() : "";
    priceText->text = chosen ? chosen->GetFormattedPrice() : "";
    // The order matters: IsPipe reads currentObject, set above, and may only run if there is one.
    // Pipes are exempt from the limit on rooms.
    buyButton->isUsable = chosen && (IsPipe() || Global<ConstructionManager>()->CanPlaceMoreRooms());
    invalidBuyText->Activate(!buyButton->isUsable);
  }

  bool IsPipe() const { return currentObject->buildCategory == BuildCategory::PIPE; }

  void BuyButtonClicked() {
    object->Get<ModalScreen>()->Close();
    Global<DogHome>()->RequestEnterBuildMode();
    // For a pipe only the mode is set, and the chosen asset is not passed on; a room is named
    // outright.
    if (IsPipe()) Global<ConstructionManager>()->SetSubMode(ConstructionManager::SubMode::NEW_PIPE);
    else Global<ConstructionManager>()->BuildSpecificRoom(currentObject);
  }

  Ref<Choice> categories;  // in the order of BuildCategory
  Template boxBlueprint{"interface/Box"};
  Ref<Object> boxHolder, invalidBuyText;
  Ref<KitPiece> preview, buyButton;
  Ref<TextLabel> objNameText, objDescriptionText, priceText;
  FIELDS(categories, boxBlueprint, boxHolder, invalidBuyText, preview, buyButton, objNameText, objDescriptionText,
         priceText)

  std::vector<std::pair<const BuildableObject*, Ref<KitPiece>>> boxes;
  // Null while the category shown has nothing to build.
  const BuildableObject* currentObject = nullptr;
};
COMPONENT(BuildCatalogueGUI)
