#include "home/pipes/Pipe.h"

COMPONENT(Pipe)
