#include "presentation/kit/KitPiece.h"
#include "progression/developer/adventures/AdventureManager.h"

/// The knob that opens the adventures. It has a mark while a dog may leave.
class AdventureButtonBase : public Component {
 public:
  void Begin() override {
    object->Get<KitPiece>()->OnClick([this] { LoadGUI(); });
  }
  void EachFrame() override { object->Get<KitPiece>()->badge = Global<AdventureManager>()->CanAdventure() ? "!" : ""; }

 private:
  void LoadGUI() {
    if (instantiatedGUIRef) return Log::Error("Attempting to open the research GUI when it's already open.");
    instantiatedGUIRef = object->world.Make(adventureGUIRef);
  }

  Template adventureGUIRef;
  FIELDS(adventureGUIRef)

  Ref<Object> instantiatedGUIRef;
};

COMPONENT(AdventureButtonBase)
