#include "core/space/BoundingBoxComponent.h"
#include "dog/registry/roster/DogRegistration.h"
#include "engine/drawing/Drawing.h"

/// Tells, on the main camera, which zone it is there for.
class WildernessCam : public Component {
 public:
  Ref<Object> focusObject;
};

/// Land on which new dogs appear, one at each child of `spawnPoints`.
class WildernessZone : public Component {
 public:
  /// Tells at once that it is there; the dogs come later.
  void LoadZone(Callback loaded) {
    object->world.Get<Drawing>().MainCamera()->object->Add<WildernessCam>()->focusObject = object;
    for (const Ref<Object>& point : spawnPoints->Children())
      Global<DogRegistration>()->RequestNewDog(
          {.pos = point->Position(),
           .rot = point->Rotation(),
           .callback = [](Ref<Object> dog) { dog->Get<BoundingBoxComponent>()->MoveToGoodLocation(); },
           .customDogAge = DogAge::ADULT});
    spawnPoints->Deactivate();
    loaded();
  }
  void Load() {
    LoadZone([this] { onLoaded(); });
  }
  CALLS(Load)

 private:
  Ref<Object> spawnPoints;
  Event onLoaded;
  FIELDS(spawnPoints, onLoaded)
};

COMPONENT(WildernessZone)
