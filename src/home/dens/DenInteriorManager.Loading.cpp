// Older games numbered their dens in a row when one of them was gone, and turned a den without what lay in it.
#include <set>

#include "core/objects/ObjectUtil.h"
#include "core/registry/ObjectRegistration.h"
#include "core/space/BoundingBoxComponent.h"
#include "home/dens/DenInteriorManager.h"
#include "home/dens/DogDenInterior.h"
#include "persistence/records/WorldRecords.h"

static bool IsAround(Vector3 place, Vector3 point) {
  return (point - place).Length() < 50;
}

void DenInteriorManager::FindFormerPlaces(SaveableDogHome& home, const SaveableTaggedObjects& things) {
  std::vector<int*> dens;
  for (SavedRoom& room : home.rooms)
    for (SaveablePlacedObject& placed : room.placedObjects)
      if (placed.resourceString == "RoomCustomization/Misc/Den" && placed.intList.size() > 2 && placed.intList[2] >= 0)
        dens.push_back(&placed.intList[2]);
  std::set<int> used;
  for (const SaveableTaggedObject& thing : things.objects) {
    const Vector3 point = thing.scenePiece ? Vector3(thing.scenePiece->transform.position) : Vector3{};
    const int place = int(std::lround((point - PlaceFor(0)).z / (PlaceFor(1) - PlaceFor(0)).z));
    if (place >= 0 && IsAround(PlaceFor(place), point)) used.insert(place);
  }

  const auto HasDen = [&](int place) { return std::ranges::any_of(dens, [&](int* den) { return *den == place; }); };
  if (std::ranges::all_of(used, HasDen)) return;
  std::ranges::sort(dens, std::greater(), [](int* den) { return *den; });
  for (int* den : dens) {  // their order has not changed
    if (!used.empty()) *den = std::max(*den, *used.rbegin());
    used.erase(used.lower_bound(*den), used.end());
  }
}

void DenInteriorManager::BringInStrayObjects() {
  for (const Ref<Object>& obj : ObjectRegistration::registryRef->GetAllObjectsForTag(TagsEnum::ALL))
    for (const InteriorInfo& interior : interiors) {
      if (!IsAround(interior.obj->Position(), obj->Position())) continue;
      if (ObjectUtil::GetStageHitpoint(obj->world, ObjectUtil::GetObjCenter(obj))) continue;
      const Vector3 hall = interior.obj->Get<DogDenInterior>()->mainRoomTargetTransform->Position();
      Teleport(*obj, hall - obj->Position()).MoveToGoodLocation({}, {}, interior.obj);
    }
}
