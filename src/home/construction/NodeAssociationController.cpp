#include "home/construction/NodeAssociationController.h"

#include "core/objects/ObjectUtil.h"
#include "core/registry/ObjectRegistration.h"
#include "core/space/NavmeshHelper.h"
#include "dog/actions/objects/InteractableBase.h"
#include "home/construction/BuildObjectInfo.h"

COMPONENT(NodeAssociationController)

void NodeAssociationController::SetCurrentPipe(Ref<Object> newPipe) {
  const Ref<BuildObjectInfo> info = newPipe ? newPipe->Get<BuildObjectInfo>() : nullptr;
  currentPipe = info ? std::optional(info->GetUID()) : std::nullopt;
}

std::vector<PathPosition> NodeAssociationController::GetPathToTarget(Ref<Object> target, bool useTargetPosDirectly,
                                                                     bool needsRoom) const {
  if (!target) {
    Log::Error("Attempting to path a null object.");
    return {};
  }
  const Ref<InteractableBase> interactable = target->Get<InteractableBase>();
  const Vector3 aim = useTargetPosDirectly ? target->Position()
                      : interactable       ? interactable->GetInteractionPoint()
                                           : ObjectUtil::GetObjCenter(target);
  const auto navmesh = Global<NavmeshHelper>();
  return navmesh ? navmesh->GetPathToThing(object, *target, aim, needsRoom) : std::vector<PathPosition>{};
}
