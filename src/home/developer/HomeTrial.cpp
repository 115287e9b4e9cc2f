#include "core/registry/ObjectRegistration.h"
#include "core/space/BoundingBoxComponent.h"
#include "dog/body/hub/LegController.h"
#include "dog/body/walking/WalkController.h"
#include "dog/mind/decision/DogAI.h"
#include "dog/registry/roster/DogRegistration.h"
#include "engine/scene/Scene.h"
#include "home/DogHome.h"
#include "home/construction/BuildObjectInfo.h"
#include "home/construction/ConstructionManager.h"

/// Fills a small home with random dogs. They come out of its walls, so each has to find a free place first.
class HomeTrial : public Component {
 public:
  void Begin() override { Run(MoveInRoutine()); }

  /// All dogs give up their own plans and walk to the room that was built last.
  void SendDogs() {
    const Ref<Object> target = object->world.Make("Meeting Point", object);
    target->SetPosition(Global<ConstructionManager>()->GetAllRooms().back()->Position() + Vector3{0, -9, 0});
    for (const Ref<Object>& dog : Global<DogRegistration>()->GetAllDogs()) {
      dog->Get<DogAI>()->SetEnabled(false);
      const auto hub = dog->Get<LegController>();
      if (hub->walkControllerRef->SetPathingTarget(target, {}, {.isGroundPosition = true})) hub->StartSimulatedWalk();
    }
  }

 private:
  Routine MoveInRoutine() {
    while (!Global<DogHome>()->GetTargetRoom()) co_await NextFrame();
    const Ref<Object> room = Global<DogHome>()->GetTargetRoom();
    const auto MoveIn = [room](Ref<Object> dog) {
      if (!dog->Get<BoundingBoxComponent>()->MoveToGoodLocation(room->Get<BuildObjectInfo>()->GetUID())) dog->Remove();
    };
    for (int i = 0; i < dogs; ++i)
      Global<DogRegistration>()->RequestNewDog(
          {.pos = room->Position() + Vector3{float(i % 2 ? 15 : -15), -7, 0},
           .rot = Quaternion::About({0, 1, 0}, object->world.random.Between(0, 360)),
           .callback = MoveIn,
           .randomGenome = true,
           .customDogAge = DogAge::ADULT});
  }

  int dogs = 5;
  FIELDS(dogs)
  CALLS(SendDogs)
};
COMPONENT(HomeTrial)
