#include "dog/registry/memorials/CoreKeeper.h"

#include "dog/genome/GeneMigration.h"
#include "dog/registry/codes/GenomeText.h"
#include "dog/registry/memorials/CorePortrait.h"

void CoreKeeper::Restore(const SaveableDogCore& record) {
  dog = record;
  UnpackGenes(dog.dogGene);
  if (!dog.dogGene.dogGene.empty()) MigrateSaveableDogGene(dog.dogGene);
  if (!dog.dogPersonality) dog.dogPersonality = SaveableDogPersonality{};
  DrawMissingPortrait(dog, [self = Ref(this)](const SaveableThumbSet& portrait) {
    if (self) self->dog.thumbSet = portrait;
  });
}
