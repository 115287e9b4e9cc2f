#include "home/NodeAssociationController.h"

#include "core/NavmeshHelper.h"
#include "core/ObjectRegistration.h"
#include "core/ObjectUtil.h"
#include "dog/actions/InteractableBase.h"
#include "home/BuildObjectInfo.h"

COMPONENT(NodeAssociationController)

void NodeAssociationController::SetCurrentPipe(Ref<Object> newPipe) {
  const Ref<BuildObjectInfo> info = newPipe ? newPipe->Get<BuildObjectInfo>() : nullptr;
  currentPipe = info ? std::optional(info->GetUID()) : std::nullopt;
}

std::vector<PathPosition> NodeAssociationController::GetPathToTarget(Ref<Object> target,
                                                                     bool useTargetPosDirectly) const {
  if (!target) {
    Log::Error("Attempting to path a null object.");
    return {};
  }
  const Ref<InteractableBase> interactable = target->Get<InteractableBase>();
  const Vector3 aim = useTargetPosDirectly ? target->Position()
                      : interactable       ? interactable->GetInteractionPoint()
                                           : ObjectUtil::GetObjCenter(target);
  const std::optional<Vector3> floor = ObjectUtil::GetStageHitpoint(object->world, aim);
  const Ref<ObjectRegistration> registry = ObjectRegistration::registryRef;
  const auto navmesh =
      registry ? registry->GetGlobalComponent<NavmeshHelper>(GlobalObject::NAVMESH_HELPER) : Ref<NavmeshHelper>();
  if (!floor || !navmesh) return {};
  return navmesh->GetPath(object, *floor);
}
