// Which picture stands for a dog. A record carries the small one, so that a stored dog needs no body to be shown.
#include "dog/registry/roster/DogRegistration.h"
#include "dog/registry/memorials/CorePortrait.h"
#include "dog/registry/portraits/DogPortrait.h"
#include "engine/drawing/gl/Texture.h"
#include "player/inventory/InventoryManager.h"

std::shared_ptr<Texture> DogRegistration::GetDefaultThumbnailForDogID(uint64_t dogID, bool useCocoonSprite,
                                                                      bool highQuality) {
  // The choice goes from special to general: the cocoon picture, then the large one if it is
  // wanted and was drawn in this session, then the small one from the record.
  const SaveableDog* record = GetSaveableDogFromID(dogID);
  if (!record) return nullptr;
  if (useCocoonSprite && record->inCocoon) return Texture::Load(cocoonPortrait);
  if (const auto large = highQualityDogThumbnailsByID.find(dogID);
      highQuality && large != highQualityDogThumbnailsByID.end())
    return large->second;
  // A reference into the map, so the loaded picture is kept for the next call. If loading gives
  // null, the next call tries again.
  std::shared_ptr<Texture>& small = dogThumbnailsByID[dogID];
  if (!small) small = LoadPortrait(record->thumbSet);
  return small;
}

void DogRegistration::CacheThumbnailForDog(Ref<Object> dog, const DogPortrait& portrait) {
  SaveableDog* record = GetSaveableDogFromDog(dog);
  if (!record || !portrait.large) return;
  highQualityDogThumbnailsByID[record->dogID] = portrait.large;
  // The large picture is replaced each time, but the small one is saved just once, until something
  // resets `thumbSet`.
  if (record->thumbSet) return;
  record->thumbSet = portrait.Save();
  // An entry made while the record had no picture would hide the new one.
  dogThumbnailsByID.erase(record->dogID);
}

void DogRegistration::CacheThumbnailForCore(const SaveableDogCore& core) {
  // Genome and age are copied, because the core may be gone or moved when the picture is ready. It
  // is then looked up among the held cores, and equal ones all get it.
  DrawMissingPortrait(core, [genome = core.dogGene.dogGene, age = core.dogAge](const SaveableThumbSet& portrait) {
    for (SaveableDogCore* held : Global<InventoryManager>()->playerInventory.GetHeldDogCores())
      if (held->dogGene.dogGene == genome && held->dogAge == age) held->thumbSet = portrait;
  });
}

void DogRegistration::ClearCachedThumbnailsForSaveableDog(SaveableDog& savedDog) {
  savedDog.thumbSet.reset();
  // `savedDog` may be a copy, so the registry's own record is cleared as well.
  if (SaveableDog* own = GetSaveableDogFromID(savedDog.dogID)) own->thumbSet.reset();
  dogThumbnailsByID.erase(savedDog.dogID);
  // Keeps the selection on this id although it leaves the list.
  lineup.Remove(savedDog.dogID, true);
}
