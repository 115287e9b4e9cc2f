/*
 * Answers questions about the inside of a den and opens its chambers. Capacity, targets and leave
 * to dig are asked of the DenExpansion at each call and not kept here; ExpandDen adds the falling
 * dirt and the cloud to what that one does.
 */
#include "home/dens/DogDenInterior.h"

#include "core/space/BoundingBoxComponent.h"
#include "engine/scene/World.h"
#include "home/DogHome.h"
#include "home/dens/DenExpansion.h"
#include "home/dens/DogDen.h"

COMPONENT(DogDenInterior)

void DogDenInterior::Created() {
  if (expansions) expansions->ShowInitialExpansion();
}

void DogDenInterior::Removed() {
  if (associatedDenRef) associatedDenRef->PreDestroy();
}

void DogDenInterior::CenterFocusTransform() const {
  // Inward turns the centre of the box from world space into the interior's own. Only x is taken
  // from it, so the stand moves sideways and keeps its height.
  const Vector3 middle = object->WorldPose().Inward(object->Get<BoundingBoxComponent>()->GetBoxCenter());
  focusStand->SetLocalPosition({middle.x, focusStand->LocalPose().position.y, 0});
  focusTransform->SetLocalPosition({0, 1.75f, 0});
}

bool DogDenInterior::CanExpand() const {
  return expansions->CanDogExpand();
}

Ref<DenExpansion> DogDenInterior::GetFreeDenExpansion() const {
  return CanExpand() ? expansions : nullptr;
}

int DogDenInterior::GetAdditionalCapacity() const {
  return expansions->GetAdditionalCapacity();
}

Vector3 DogDenInterior::GetExpansionTypeTarget(ExpansionType type) const {
  const Ref<Object> chamber = expansions->GetTarget(type);
  return (chamber ? chamber : mainRoomTargetTransform)->Position();
}

void DogDenInterior::ExpandDen() {
  // Fetched before Expand, which may move on to another chamber, while the dirt belongs at the one
  // just dug.
  const Ref<Object> site = expansions->GetCurrentExpansionTransform();
  expansions->Expand(true);
  if (!site) return;
  Random& dice = object->world.random;
  // The upper bound is left out: 10 and 15 give 10 to 14 clumps.
  for (int left = dice.Whole(dirtClumpLow, dirtClumpHigh); left > 0; --left) {
    // At one point they would shoot apart.
    const Vector3 scatter{dice.Between(-1.5f, 1.5f), dice.Between(1.5f, 5), dice.Between(-1.5f, 1.5f)};
    const Ref<Object> clump = Global<DogHome>()->TrySpawnItem(dirtClumpObject, site->Position() + scatter, {}, false);
    clump->SetLocalScale(clump->LocalPose().scale * (1 + dice.Between(dirtScaleMultRangeLow, dirtScaleMultRangeHigh)));
  }
  const Ref<Object> cloud = Make(roomCreationParticleEffect, site->Position());
  cloud->SetLocalScale(cloud->LocalPose().scale * 4);
}
