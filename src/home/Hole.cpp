#include "home/Hole.h"

COMPONENT(Hole)
