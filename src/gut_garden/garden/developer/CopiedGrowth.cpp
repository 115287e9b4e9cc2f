// How plants and crops are copied. Homes only save plants, and those by themselves.
#include "core/registry/ObjectRegistration.h"
#include "engine/scene/Scene.h"
#include "gut_garden/garden/Growable.h"
#include "gut_garden/garden/GrowableObject.h"
#include "gut_garden/garden/plots/GardenPlot.h"
#include "gut_garden/garden/plots/GardenSign.h"
#include "persistence/records/WorldRecords.h"
#include "player/inventory/InventoryManager.h"

void Growable::CopyGrowable(const Growable& other) {
  SaveablePlacedObject record;
  other.Save(record);
  Load(record);
}

void GardenPlot::SaveObject(SaveablePlacedObject& data) const {
  data.intList.push_back(currentGrowStage);
  data.floatList.push_back(currentGrowTime);
  if (const Ref<Object> crop = GetHangingCrop())
    data.ulongList.push_back(ObjectRegistration::registryRef->GetUIDForObject(crop));
  for (const GrowableObject* kind : {growable, previousGrowable})
    data.stringList.push_back(kind ? Resources::PathOf(kind) : "");
}

void GardenPlot::LoadObject(const SaveablePlacedObject& data) {
  if (data.intList.empty() || data.floatList.empty() || data.stringList.size() < 2 ||
      size_t(data.intList[0]) > growStages.size())
    return Log::Warning("The saved growth of " + object->name + " does not fit it. It begins anew.");
  StartBehavior();
  const auto KindAt = [&](size_t i) {
    return data.stringList[i].empty() ? nullptr : Global<InventoryManager>()->GetGrowableForPath(data.stringList[i]);
  };
  if (const GrowableObject* kind = KindAt(0)) PlantNewGrowable(kind, nullptr);
  previousGrowable = KindAt(1);
  if (const GrowableObject* latest = GetLatestGrowable()) sign->DisplayNewPreview(*latest->finalObject);
  currentGrowTime = data.floatList[0];
  SetGrowStage(data.intList[0]);
  grownObject = data.ulongList.empty() ? nullptr : ObjectRegistration::registryRef->GetObjectForUID(data.ulongList[0]);
  if (grownObject) AttachGrownObject();
}
