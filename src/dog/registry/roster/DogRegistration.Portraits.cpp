// Which picture stands for a dog. A record carries the small one, so that a stored dog needs no body to be shown.
#include "dog/registry/roster/DogRegistration.h"
#include "dog/registry/portraits/DogPortrait.h"
#include "engine/drawing/gl/Texture.h"
#include "engine/input/Window.h"
#include "player/inventory/InventoryManager.h"

std::shared_ptr<Texture> DogRegistration::GetDefaultThumbnailForDogID(uint64_t dogID, bool useCocoonSprite,
                                                                      bool highQuality) {
  const SaveableDog* record = GetSaveableDogFromID(dogID);
  if (!record) return nullptr;
  if (useCocoonSprite && record->inCocoon) return Texture::Load(cocoonPortrait);
  if (const auto large = highQualityDogThumbnailsByID.find(dogID);
      highQuality && large != highQualityDogThumbnailsByID.end())
    return large->second;
  std::shared_ptr<Texture>& small = dogThumbnailsByID[dogID];
  if (!small) small = LoadPortrait(record->thumbSet);
  return small;
}

void DogRegistration::CacheThumbnailForDog(Ref<Object> dog, const DogPortrait& portrait) {
  SaveableDog* record = GetSaveableDogFromDog(dog);
  if (!record || !portrait.large) return;
  highQualityDogThumbnailsByID[record->dogID] = portrait.large;
  if (record->thumbSet) return;
  record->thumbSet = portrait.Save();
  dogThumbnailsByID.erase(record->dogID);
}

void DogRegistration::CacheThumbnailForCore(const SaveableDogCore& core) {
  if ((core.thumbSet && !core.thumbSet->IsEmpty()) || !Window::Current()) return;
  const auto Portray = [genome = core.dogGene.dogGene, age = core.dogAge](Ref<Object> dog) {
    if (!dog) return;
    const SaveableThumbSet portrait = DogPortrait::Of(*dog).Save();
    dog->Remove();
    for (SaveableDogCore* held : Global<InventoryManager>()->playerInventory.GetHeldDogCores())
      if (held->dogGene.dogGene == genome && held->dogAge == age) held->thumbSet = portrait;
  };
  RequestNewDog({.pos = backstage,
                 .dogGene = core.dogGene,
                 .callback = Portray,
                 .customDogAge = core.dogAge,
                 .isDisplayDog = true});
}

void DogRegistration::ClearCachedThumbnailsForSaveableDog(SaveableDog& savedDog) {
  savedDog.thumbSet.reset();
  if (SaveableDog* own = GetSaveableDogFromID(savedDog.dogID)) own->thumbSet.reset();
  dogThumbnailsByID.erase(savedDog.dogID);
  lineup.Remove(savedDog.dogID, true);
}
