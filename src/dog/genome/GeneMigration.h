#pragma once
#include "dog/genome/GenomeLayout.h"
#include "persistence/records/DogRecords.h"

/// Brings a stored genome up to date: genes that joined the genome later are added as zeros, traits as their defaults.
/// A current one is left as it is, so this may be called on every load.
void MigrateSaveableDogGene(SaveableDogGene& record, const GenomeLayout& layout = GenomeLayout::OfDogs());
