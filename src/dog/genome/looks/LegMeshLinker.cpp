#include "dog/genome/looks/LegMeshLinker.h"

#include "engine/scene/Template.h"

COMPONENT(LegMeshLinker)
