#include "engine/scene/Scene.h"
#include "gut_garden/garden/GrowableObject.h"
#include "gut_garden/garden/plots/GardenPlot.h"
#include "gut_garden/garden/plots/Mulch.h"
#include "gut_garden/garden/plots/PlantingWindow.h"
#include "player/inventory/InventoryManager.h"
#include "presentation/kit/KitPiece.h"
#include "presentation/kit/ModalScreen.h"

/// The earlier planting window, the only one that offers mulch. Its two rows each open a list to choose from.
class GardenSignGUIController_Old : public PlantingWindow {
 public:
  void SetPlotRef(Ref<GardenPlot> plot) override {
    gardenPlotRef = plot;
    currentGrowable = plot->GetLatestGrowable();
    const Ref<ModalScreen> modal = object->Get<ModalScreen>();
    modal->closeWanted.Listen(this, [modal] { modal->Close(); });
    OpenGrowableSelection();
  }

  void OpenGrowableSelection() {
    OpenSelection();
    const Ref<InventoryManager> catalogue = Global<InventoryManager>();
    for (const GrowableObject* crop : catalogue->GetAllGrowables())
      if (crop->startUnlocked && catalogue->playerInventory.GetUnlockStatusForFood(crop->finalObject))
        AddChoice(crop->finalObject->GetName(), crop->finalObject->icon, crop == currentGrowable,
                  [this, crop] { currentGrowable = crop; });
  }

  void OpenMulchSelection() {
    OpenSelection();
    for (const Mulch* mulch : Resources::LoadAll<Mulch>("Mulches"))
      AddChoice(mulch->recipeName, mulch->icon, mulch == currentMulch, [this, mulch] { currentMulch = mulch; });
  }

  void RemoveMulch() {
    currentMulch = nullptr;
    gardenPlotRef->ClearPreviousMulch();
    ShowBaseWindow();
  }

  void UpdateGrowableAndCloseGUI() {
    gardenPlotRef->PlantNewGrowable(currentGrowable, currentMulch);
    object->Get<ModalScreen>()->Close();
  }

  CALLS(OpenGrowableSelection, OpenMulchSelection, RemoveMulch, UpdateGrowableAndCloseGUI)

 private:
  void OpenSelection() {
    baseWindow->Deactivate();
    popupObjectSelectionWindow->Activate();
    for (const Ref<Object>& old : choices->Children()) old->Remove();
  }

  void AddChoice(const std::string& name, const std::string& icon, bool isSelected, Callback choose) {
    KitPiece& box = *object->world.Make(Template("interface/Box"), {}, choices)->Get<KitPiece>();
    box.text = name;
    box.SetIcon(icon);
    box.isSelected = isSelected;
    box.OnClick([this, choose] {
      choose();
      ShowBaseWindow();
    });
  }

  void ShowBaseWindow() {
    popupObjectSelectionWindow->Deactivate();
    baseWindow->Activate();
    cropRow->text = currentGrowable->finalObject->GetName();
    cropRow->SetIcon(currentGrowable->finalObject->icon);
    mulchRow->text = currentMulch ? currentMulch->recipeName : "No mulch";
    mulchRow->value = currentMulch ? IngredientsOf(*currentMulch) : "";
    mulchRow->SetIcon(currentMulch ? currentMulch->icon : "");
    mulchRemoveButton->Activate(currentMulch != nullptr);
  }

  /// "Ball 2/5" for two of five.
  static std::string IngredientsOf(const Mulch& mulch) {
    std::string text;
    for (const auto& [item, amount] : mulch.ingredients) {
      const int owned = Global<InventoryManager>()->playerInventory.GetNumberOfItemHeld(item);
      text += " " + item->GetName() + " " + std::to_string(owned) + "/" + std::to_string(amount);
    }
    return text;
  }

  Ref<Object> baseWindow, popupObjectSelectionWindow, choices, mulchRemoveButton;
  Ref<KitPiece> cropRow, mulchRow;
  FIELDS(baseWindow, popupObjectSelectionWindow, choices, mulchRemoveButton, cropRow, mulchRow)

  Ref<GardenPlot> gardenPlotRef;
  const GrowableObject* currentGrowable = nullptr;
  const Mulch* currentMulch = nullptr;
};

COMPONENT(GardenSignGUIController_Old)
