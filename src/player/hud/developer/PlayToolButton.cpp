#include "engine/scene/Scene.h"
#include "home/DogHome.h"
#include "home/developer/PlayTool.h"
#include "presentation/kit/KitPiece.h"

/// A knob that takes a play tool in hand. It is selected as long as that is the current one.
class PlayToolButton : public Component {
 public:
  void Created() override {
    object->Get<KitPiece>()->OnClick([this] { tool->SetMode(newMode); });
  }
  void EachFrame() override { object->Get<KitPiece>()->isSelected = tool->GetCurrentMode() == newMode; }

 private:
  Ref<PlayTool> tool;
  PlayToolMode newMode = PlayToolMode::STANDARD;
  FIELDS(tool, newMode)
};

/// Its badge tells for how many more dogs there is room.
class DogToolButton : public PlayToolButton {
 public:
  void EachFrame() override {
    PlayToolButton::EachFrame();
    const int remaining = Global<DogHome>()->GetRemainingAllowedDogs();
    object->Get<KitPiece>()->badge = remaining > 0 ? std::to_string(remaining) : "";
  }
};

COMPONENT(PlayToolButton)
COMPONENT(DogToolButton)
