#include "home/dens/DenInteriorManager.h"

#include "core/objects/OOBDestroy.h"
#include "core/objects/ObjectConnectionsManager.h"
#include "core/objects/ObjectID.h"
#include "core/objects/ObjectUtil.h"
#include "core/registry/ObjectRegistration.h"
#include "core/space/BoundingBoxComponent.h"
#include "core/space/NavmeshHelper.h"
#include "dog/actions/digging/DogDenController.h"
#include "dog/body/hub/LegController.h"
#include "dog/mind/decision/DogAI.h"
#include "engine/physics/Body.h"
#include "engine/scene/World.h"
#include "home/dens/DogDen.h"
#include "home/dens/DogDenInterior.h"
#include "player/camera/PenFocus.h"

// --- places

Vector3 DenInteriorManager::PlaceFor(int index) {
  static constexpr Vector3 startingLocation{0, 0, 1000}, spacing{150, 150, 150};
  return startingLocation + spacing * float(index);
}

static bool IsWithinWorld(Vector3 place) {
  return place.x < OOBDestroy::highLimit.x && place.y < OOBDestroy::highLimit.y && place.z < OOBDestroy::highLimit.z;
}

bool DenInteriorManager::CanBuildNewDenInteriors() {
  return IsWithinWorld(PlaceFor(int(interiors.size())));
}

Ref<Object> DenInteriorManager::CreateDenInterior(const Template& interiorBlueprint, uint64_t denUID, DogDen& denRef,
                                                  std::optional<int> specificIndex) {
  if (!CanBuildNewDenInteriors()) {
    Log::Error("Cannot place new den interior! Too many to safely find a location!");
    return nullptr;
  }
  const auto IsFree = [](int index) { return !std::ranges::count(interiors, index, &InteriorInfo::index); };
  int index = 0;
  if (specificIndex && IsFree(*specificIndex) && IsWithinWorld(PlaceFor(*specificIndex))) index = *specificIndex;
  while (!IsFree(index)) ++index;

  const Ref<Object> interior = denRef.object->world.Make(interiorBlueprint, PlaceFor(index));
  interior->SetRotation(denRef.object->Rotation());
  interior->Get<BoundingBoxComponent>()->ForceUpdateBoundingBox();
  interior->Get<DogDenInterior>()->associatedDenRef = &denRef;
  interiors.push_back({index, interior, denUID});
  Global<NavmeshHelper>()->AddPortalForDen(denRef.object);
  return interior;
}

void DenInteriorManager::DestroyDenInterior(uint64_t denUID, BoundingBoxComponent& denBBC, bool fromTravel) {
  const auto record = std::ranges::find(interiors, denUID, &InteriorInfo::associatedDenUID);
  if (record == interiors.end()) return;
  if (!fromTravel) {
    const bool hasRoom = denBBC.GetRoomUID(false).has_value();
    const Vector3 centre = denBBC.GetBoxCenter();
    for (const Ref<Object>& obj : GetAllContainedObjects(denUID, TagsEnum::ALL, true)) {
      const Ref<Body> body = obj->GetBelow<Body>();
      if (!hasRoom || !body) {
        obj->Remove();
      } else if (const auto dens = obj->Get<DogDenController>(); dens && dens->IsInDen()) {
        obj->Get<DogAI>()->ForceInterruptBehavior();
        dens->ExitDen(centre, false);
      } else {
        Teleport(*obj, centre - body->object->Position());
      }
    }
    if (denBBC.object->IsActive()) Global<NavmeshHelper>()->RemovePortalForDenUID(denUID);  // a lifted den has none
    denBBC.object->Deactivate();  // it would press out who stands in it now, until the frame ends
    Global<NavmeshHelper>()->Rebuild();
  }
  if (record->obj) record->obj->Remove();
  interiors.erase(record);
}

int DenInteriorManager::GetInteriorIndexForDenID(uint64_t denUID) {
  const auto record = std::ranges::find(interiors, denUID, &InteriorInfo::associatedDenUID);
  if (record != interiors.end()) return record->index;
  Log::Error("No interior found.");
  return -1;
}

Ref<Object> DenInteriorManager::GetInteriorForDenID(uint64_t denUID) {
  const auto record = std::ranges::find(interiors, denUID, &InteriorInfo::associatedDenUID);
  return record != interiors.end() && record->obj ? record->obj : nullptr;
}

Ref<Object> DenInteriorManager::GetInteriorForDen(Ref<Object> den) {
  return GetInteriorForDenID(den->Get<PlacedObjectID>()->GetUID());
}

// --- what is inside

static BoundingBoxComponent& BoxAround(Object& obj) {
  return *obj.GetOrAdd<BoundingBoxComponent>();
}

std::vector<Ref<Object>> DenInteriorManager::GetAllContainedObjects(uint64_t denUID, TagsEnum tag, bool dogsAllowed) {
  const Ref<Object> interior = GetInteriorForDenID(denUID);
  if (!interior) return {};
  std::vector<Ref<Object>> objects = ObjectRegistration::registryRef->GetAllObjectsForTag(tag);
  std::erase_if(objects, [&](const Ref<Object>& obj) {
    return !obj || (!dogsAllowed && obj->tag == Tags::DOG) || !BoxAround(*obj).CheckBoxIntersect(&BoxAround(*interior));
  });
  return objects;
}

std::optional<uint64_t> DenInteriorManager::GetUIDForDenBBCIsInsideOf(BoundingBoxComponent& bbc) {
  for (const InteriorInfo& interior : interiors)
    if (interior.obj && bbc.CheckBoxContained(&BoxAround(*interior.obj))) return interior.associatedDenUID;
  return std::nullopt;
}

std::optional<uint64_t> DenInteriorManager::GetUIDForDenObjectIsInsideOf(Ref<Object> obj) {
  return obj && !interiors.empty() ? GetUIDForDenBBCIsInsideOf(BoxAround(*obj)) : std::nullopt;
}

void DenInteriorManager::ExpelObjectFromDen(Ref<Object> obj) {
  const std::optional<uint64_t> denUID = GetUIDForDenObjectIsInsideOf(obj);
  if (!denUID) return;
  DogDen& den = *GetInteriorForDenID(*denUID)->Get<DogDenInterior>()->associatedDenRef;
  if (obj->tag == Tags::DOG) den.ExpelDog(*obj);
  else den.ExpelObject(*obj);
}

// --- in and out

void DenInteriorManager::TurnWithDen(Ref<Object> den) {
  const Ref<Object> interior = GetInteriorForDen(den);
  if (!interior || interior->Rotation() == den->Rotation()) return;
  const Quaternion turn = den->Rotation() * interior->Rotation().Inverse();
  const Vector3 middle = interior->Position();
  for (const Ref<Object>& obj : GetAllContainedObjects(den->Get<PlacedObjectID>()->GetUID(), TagsEnum::ALL, true)) {
    const Vector3 from = obj->Position() - middle;
    obj->SetRotation(turn * obj->Rotation());
    Teleport(*obj, turn * from - from);
  }
  interior->SetRotation(den->Rotation());
  BoxAround(*interior).ForceUpdateBoundingBox();
}

BoundingBoxComponent& DenInteriorManager::Teleport(Object& obj, Vector3 movement) {
  ObjectConnectionsManager::OnObjectTeleported(&obj, movement);
  obj.SetPosition(obj.Position() + movement);
  for (const Ref<Body>& body : obj.GetAllBelow<Body>()) {
    body->SetVelocity({});
    body->SetAngularVelocity({});
  }
  BoundingBoxComponent& box = BoxAround(obj);
  box.ForceUpdateBoundingBox();
  return box;
}

bool DenInteriorManager::EnterDen(Object& dog, Object& interior) {
  const Object& chest = *dog.Get<LegController>()->bodyFront;
  const Vector3 from = chest.Position(), entrance = interior.Get<DogDenInterior>()->entranceTransform->Position();
  if (!Teleport(dog, entrance - from).MoveToGoodLocation(std::nullopt, {}, &interior)) {
    Log::Error("Failed to find a good location for dog: " + ObjectUtil::Describe(&dog) + " to enter its current den.");
    Teleport(dog, from - chest.Position());
    return false;
  }
  if (const auto camera = PenFocus::Of(dog.world)) camera->OnDogEnterDen(&dog, chest.Position() - from);
  return true;
}

void DenInteriorManager::ExitDen(Object& dog, DogDen& den, std::optional<Vector3> customExitPos) {
  const Object& chest = *dog.Get<LegController>()->bodyFront;
  const Vector3 from = chest.Position();
  BoundingBoxComponent& box = Teleport(dog, customExitPos.value_or(den.GetMouth()) - from);
  if (!customExitPos && !box.MoveToGoodLocationInRoom(BoxAround(*den.object).GetRoomUID(false))) {
    Log::Error("Failed to find a good location for dog: " + ObjectUtil::Describe(&dog) +
               " to exit its current den. Destroying it to prevent issues. Sorry.");
    return dog.Remove();
  }
  if (const auto camera = PenFocus::Of(dog.world)) camera->OnDogExitDen(&dog, chest.Position() - from);
}
