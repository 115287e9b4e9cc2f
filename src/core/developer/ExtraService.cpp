#include "core/registry/ObjectRegistration.h"
#include "core/registry/RegisterGlobalObject.h"

/// Enters a service into the registry that a developer's scene adds to those of its creator.
class ExtraService : public Component {
 public:
  void Begin() override { object->Get<RegisterGlobalObject>()->Register(*ObjectRegistration::registryRef); }
};

COMPONENT(ExtraService)
