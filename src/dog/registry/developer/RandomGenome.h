#pragma once
#include "engine/base/Random.h"
#include "persistence/records/DogRecords.h"

/// Any dog there could be, but few lack a leg: chance alone would take one from every second dog.
SaveableDogGene RandomGenome(Random& chance);
