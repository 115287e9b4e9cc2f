#include "core/registry/TagGrabber.h"

#include "core/registry/ObjectRegistration.h"
#include "dog/registry/roster/DogRegistration.h"

std::vector<Ref<Object>> TagGrabber::GetObjectsForTag(TagsEnum tagType) {
  if (tagType != TagsEnum::DOG) return ObjectRegistration::registryRef->GetAllObjectsForTag(tagType);
  const auto dogs = Global<DogRegistration>();
  return dogs ? dogs->GetAllDogs() : std::vector<Ref<Object>>();
}
