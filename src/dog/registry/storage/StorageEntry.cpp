/*
 * Works out the name, label and kind to show for an entry, whichever of its sources is set. Name
 * and Label try the dog's record first and fall back to the core's, while Kind tries the core
 * first. Records are looked up afresh on each call, so a change to them shows at once.
 */
#include "dog/registry/storage/StorageEntry.h"

#include "dog/registry/memorials/DogCore.h"
#include "dog/registry/memorials/DogMemorial.h"
#include "dog/registry/roster/DogRegistration.h"

SaveableDog* StorageEntry::Dog() const {
  return dogID ? Global<DogRegistration>()->GetSaveableDogFromID(*dogID) : nullptr;
}

// The result points into the core object's or memorial's own record, or is heldCore itself, which
// may be null.
SaveableDogCore* StorageEntry::Core() const {
  return coreObject ? &coreObject->dog : memorial ? &memorial->dog : heldCore;
}

std::string StorageEntry::Name() const {
  if (const SaveableDog* dog = Dog()) return dog->dogName;
  return Core() ? Core()->dogName : "";
}

DogLabelType StorageEntry::Label() const {
  // The star only fills a gap: a favourite labelled CIRCLE stays CIRCLE.
  if (const SaveableDog* dog = Dog())
    return dog->favorite && dog->labelType == DogLabelType::NONE ? DogLabelType::STAR : dog->labelType;
  return Core() ? Core()->labelType : DogLabelType::NONE;
}

DogLabelType StorageEntry::Kind() const {
  if (Core()) return memorial ? DogLabelType::MEMORIAL : DogLabelType::CORE;
  const SaveableDog* dog = Dog();
  return dog && dog->inCocoon ? DogLabelType::COCOON : DogLabelType::NONE;
}

std::string IconForLabel(DogLabelType label) {
  switch (label) {
    case DogLabelType::STAR: return "Signs/Star";
    case DogLabelType::CIRCLE: return "Signs/Circle";
    case DogLabelType::SQUARE: return "Signs/Square";
    case DogLabelType::SQUISHED_OVAL: return "Signs/Oval";
    case DogLabelType::DIAMOND: return "Signs/Diamond";
    case DogLabelType::TRIANGLE: return "Signs/Triangle";
    case DogLabelType::COCOON: return "Icons/Cocoon";
    case DogLabelType::CORE: return "Icons/Gem";
    case DogLabelType::MEMORIAL: return "Icons/Leaf";
    case DogLabelType::NONE: break;
  }
  return "";
}
