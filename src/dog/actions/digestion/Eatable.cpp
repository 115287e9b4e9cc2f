#include "dog/actions/digestion/Eatable.h"

COMPONENT(Eatable)
