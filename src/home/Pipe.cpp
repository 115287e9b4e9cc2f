#include "home/Pipe.h"

COMPONENT(Pipe)
