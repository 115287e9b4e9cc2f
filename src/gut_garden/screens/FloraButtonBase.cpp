#include "engine/scene/Scene.h"
#include "gut_garden/flora/FloraManager.h"
#include "player/hud/GUIManagerPens.h"

/// On the knob of the field guide: keeps its badge on while the guide has something that the player has not seen.
class FloraButtonBase : public Component {
 public:
  void EachFrame() override {
    const auto discoveries = GlobalIfAny<FloraManager>();
    if (const auto hud = object->GetAbove<GUIManagerPens>())
      hud->SetNewFloraStatus(discoveries && discoveries->DoesAnyFloraHaveUnrecognizedInfo());
  }
};
COMPONENT(FloraButtonBase)
