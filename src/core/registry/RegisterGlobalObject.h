#pragma once
#include "core/util/GlobalObject.h"
#include "engine/scene/Component.h"

class ObjectRegistration;

/// Names the slot of the registry that its object fills.
class RegisterGlobalObject : public Component {
 public:
  GlobalObject objectType = GlobalObject::INPUT_SIMULATOR;
  bool autoRegisterOnSceneLoad = false;  // again in each scene, for an object that lives on
  FIELDS(objectType, autoRegisterOnSceneLoad)

  void Register(ObjectRegistration& registry);

  void Begin() override;
};
