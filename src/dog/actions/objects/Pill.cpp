#include "dog/actions/objects/Pill.h"

#include "core/registry/ObjectRegistration.h"
#include "dog/registry/roster/DogRegistration.h"

COMPONENT(Pill)

void Pill::OnBiteTaken(Ref<Object> dog) {
  const auto dogs = Global<DogRegistration>();
  SaveableDog* record = dogs->GetSaveableDogFromDog(dog);
  MasterDogGene& gene = *dog->Get<MasterDogGene>();
  if (!record || !effect.Apply(gene, record->dogGene, object->world.random)) return;
  // The old body takes the new genome too, or a save or a further bite during the puff would undo this one.
  gene.MapDogGene(&record->dogGene, false, false, object->world.random);
  dogs->RebuildDog(dog, false);
}
