#include "home/rooms/RoomBase.h"

#include "core/objects/ObjectID.h"
#include "core/objects/ObjectUtil.h"
#include "core/registry/ObjectRegistration.h"
#include "core/space/BoundingBoxComponent.h"
#include "engine/drawing/meshes/MeshRenderer.h"
#include "engine/physics/Body.h"
#include "engine/physics/Joint.h"
#include "home/construction/BuildObjectInfo.h"
#include "home/construction/BuildableObject.h"
#include "home/construction/ConstructionGrid.h"
#include "home/dens/DogDen.h"
#include "home/rooms/WallBase.h"

COMPONENT(RoomBase)

void RoomBase::Created() {
  for (const Ref<WallBase>& wall : allWalls) wall->attachedRoom = this;
  ApplyCarpet(defaultCarpet);
  ApplyWallpaper(defaultWallpaper);
  if (!focusTransform) focusTransform = object->world.Make("Focus", object);
}

// --- where it is

uint64_t RoomBase::GetUID() const {
  return object->Get<BuildObjectInfo>()->GetUID();
}

Ref<BoundingBoxComponent> RoomBase::GetBBC() const {
  return object->GetOrAdd<BoundingBoxComponent>();
}

Vector3 RoomBase::GetRoomCenter() const {
  return GetBBC()->GetBoxCenter();
}

RoomFootprint RoomBase::GetFootprint() const {
  const Vector3 half = GetBBC()->GetBoxSize();
  const bool isCustom = associatedBuildableObject && associatedBuildableObject->useCustomGridSize;
  return {ConstructionGrid::GetStartingCoordsForRoom(object->Position(), half),
          isCustom ? associatedBuildableObject->customGridSize : ConstructionGrid::GetDimensionsForRoom(half)};
}

void RoomBase::CenterFocusTransform() {
  focusTransform->SetPosition(object->Position() + Vector3{0, 5 - GetBBC()->GetBoxSize().y, 0});
}

std::vector<Ref<Object>> RoomBase::LooseObjects() const {
  std::vector<Ref<Object>> found = ObjectRegistration::registryRef->GetAllObjectsForTag(TagsEnum::ALL);
  std::erase_if(found, [&](const Ref<Object>& obj) {
    return obj->Get<PlacedObjectID>() || !obj->GetOrAdd<BoundingBoxComponent>()->CheckBoxIntersect(GetBBC());
  });
  return found;
}

std::vector<Ref<Object>> RoomBase::GetAllFreeObjects() const {
  std::vector<Ref<Object>> found = LooseObjects();
  std::erase_if(found, [](const Ref<Object>& obj) { return obj->tag == Tags::COCOON; });
  return found;
}

std::vector<Ref<Object>> RoomBase::Contents() const {
  std::vector<Ref<Object>> all = LooseObjects();
  for (const auto* list : {&placedObjects, &placedPlants, &placedPuddles})
    for (const Info& info : *list)
      if (info->objectRef) all.push_back(info->objectRef);
  for (size_t i = 0; i < all.size(); ++i)
    for (const Ref<Joint>& joint : all[i]->GetAllBelow<Joint>()) {
      const Ref<Object> holder = joint->settings.connected ? &joint->settings.connected->object->Root() : nullptr;
      if (holder && holder != object && !std::ranges::count(all, holder)) all.push_back(holder);
    }
  return all;
}

void RoomBase::MovePosition(Vector3 newPos, bool newRoom) {
  const Vector3 by = newPos - object->Position();
  if (!newRoom)
    for (const Ref<Object>& obj : Contents())
      ObjectUtil::MoveTo(*obj, {obj->Position() + by, obj->Rotation(), obj->Scale()});
  object->SetPosition(newPos);
  GetBBC()->ForceUpdateBoundingBox();
  CenterFocusTransform();
}

// --- walls

Ref<WallBase> RoomBase::GetWallForDirection(WallDirection dir) const {
  const auto found = std::ranges::find(allWalls, dir, &WallBase::wallDirection);
  return found != allWalls.end() ? *found : nullptr;
}

bool RoomBase::IsAnyWallVisible() const {
  return std::ranges::any_of(allWalls, &WallBase::IsVisible);
}

bool RoomBase::CanAnyWallExpand() const {
  return std::ranges::any_of(allWalls, &WallBase::CanAnyLabelExpand);
}

void RoomBase::EnableFrame() {
  for (const Ref<MeshRenderer>& piece : {frameFrontTop, frameFrontLeft, frameFrontRight, frameLeftTop, frameRightTop,
                                         frameBackTop, frameBackLeft, frameBackRight, frameConnectorFrontLeft,
                                         frameConnectorFrontRight, frameConnectorBackLeft, frameConnectorBackRight})
    if (piece) piece->Enable();
}

// --- gravity

void RoomBase::RemoveGravMod(uint64_t placedObjectUID) {
  if (gravMods.erase(placedObjectUID) == 0) Log::Error("Attempting to remove a gravity mod that hasn't been added.");
}

float RoomBase::GetGravMod() const {
  float sum = 0;
  for (const auto& [uid, mod] : gravMods) sum += mod;
  return gravMods.empty() ? 1 : sum / float(gravMods.size());
}

// --- dens

std::vector<Ref<Object>> RoomBase::Dens() const {
  std::vector<Ref<Object>> dens;
  for (const Info& info : placedObjects)
    if (info->objectRef && info->objectRef->tag == Tags::DOG_DEN && info->objectRef->Get<DogDen>())
      dens.push_back(info->objectRef);
  return dens;
}

int RoomBase::GetNumberOfDens(bool requireComplete) const {
  return int(std::ranges::count_if(
      Dens(), [&](const Ref<Object>& den) { return !requireComplete || den->Get<DogDen>()->IsCompleted(); }));
}

float RoomBase::GetDistanceFromExistingDen(Cell gridPos) {
  const Vector3 from = GetWorldPositionForGridSquare(gridPos);
  float least = INFINITY;
  for (const Ref<Object>& den : Dens()) least = std::min(least, (den->Position() - from).Length());
  return least;
}
