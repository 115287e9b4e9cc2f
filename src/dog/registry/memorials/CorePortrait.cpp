#include "dog/registry/memorials/CorePortrait.h"

#include "dog/registry/portraits/DogPortrait.h"
#include "dog/registry/roster/DogRegistration.h"
#include "engine/input/Window.h"

void DrawMissingPortrait(const SaveableDogCore& core, std::function<void(const SaveableThumbSet&)> take) {
  const auto dogs = GlobalIfAny<DogRegistration>();
  if (!dogs || !Window::Current() || LoadPortrait(core.thumbSet)) return;
  const auto Portray = [take = std::move(take)](Ref<Object> dog) {
    if (!dog) return;
    const SaveableThumbSet portrait = DogPortrait::Of(*dog).Save();
    dog->Remove();
    take(portrait);
  };
  dogs->RequestNewDog({.pos = backstage,
                       .dogGene = core.dogGene,
                       .callback = Portray,
                       .customDogAge = core.dogAge,
                       .isDisplayDog = true});
}
