#include "persistence/scenes/SceneManagerBase.h"

/// On the knob that opens the breeding console, which is of use at home only.
class BreedingTravelButton : public Component {
 public:
  void Begin() override {
    if (SceneManagerBase::CurrentMode() != GameMode::HOME) object->Deactivate();
  }
};

COMPONENT(BreedingTravelButton)
