#include "gut_garden/garden/SeedPacket.h"

COMPONENT(SeedPacket)
