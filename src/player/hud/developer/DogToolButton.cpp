#include "engine/scene/Scene.h"
#include "home/DogHome.h"
#include "presentation/kit/KitPiece.h"

/// A knob that brings a new dog into the home. Its badge tells for how many more there is room.
class DogToolButton : public Component {
 public:
  void Created() override {
    object->Get<KitPiece>()->OnClick([] { Global<DogHome>()->TrySpawnDog(); });
  }
  void EachFrame() override {
    const auto home = GlobalIfAny<DogHome>();
    const int remaining = home ? home->GetRemainingAllowedDogs() : 0;
    object->Get<KitPiece>()->badge = remaining > 0 ? std::to_string(remaining) : "";
  }
};
COMPONENT(DogToolButton)
