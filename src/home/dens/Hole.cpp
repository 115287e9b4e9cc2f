#include "home/dens/Hole.h"

COMPONENT(Hole)
