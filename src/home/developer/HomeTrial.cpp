#include "core/BoundingBoxComponent.h"
#include "core/ObjectRegistration.h"
#include "dog/registry/DogRegistration.h"
#include "engine/scene/Scene.h"
#include "home/BuildObjectInfo.h"
#include "home/DogHome.h"

/// Fills a small home with random dogs. They come out of its walls, so each has to find a free place first.
class HomeTrial : public Component {
 public:
  void Begin() override {
    ObjectRegistration& registry = *ObjectRegistration::registryRef;
    const Ref<Object> room = registry.GetGlobalComponent<DogHome>(GlobalObject::DOG_HOME)->GetTargetRoom();
    if (!room) return Log::Error("There is no room for the dogs.");
    const auto MoveIn = [room](Ref<Object> dog) {
      if (!dog->Get<BoundingBoxComponent>()->MoveToGoodLocation(room->Get<BuildObjectInfo>()->GetUID())) dog->Remove();
    };
    for (int i = 0; i < dogs; ++i)
      registry.GetGlobalComponent<DogRegistration>(GlobalObject::DOG_REGISTRATION)
          ->RequestNewDog({.pos = room->Position() + Vector3{float(i % 2 ? 9 : -9), 0, 0},
                           .rot = Quaternion::About({0, 1, 0}, object->world.random.Between(0, 360)),
                           .callback = MoveIn,
                           .randomGenome = true},
                          true);
  }

 private:
  static constexpr int order = 1;  // when the rooms have registered
  int dogs = 5;
  FIELDS(dogs)
  friend class Component;
};
COMPONENT(HomeTrial)
