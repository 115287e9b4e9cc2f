#include "core/registry/RegisterGlobalObject.h"

#include "core/registry/ObjectRegistration.h"

COMPONENT(RegisterGlobalObject)

void RegisterGlobalObject::Register(ObjectRegistration& registry) {
  registry.RegisterGlobalObject(object, objectType);
}

void RegisterGlobalObject::Begin() {
  if (!autoRegisterOnSceneLoad) return;
  object->world.sceneLoaded.Listen(this, [this](const std::string&) {
    if (ObjectRegistration::registryRef) Register(*ObjectRegistration::registryRef);
  });
}
