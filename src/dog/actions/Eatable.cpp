/*
 * Applies COMPONENT to Eatable here, outside the header that subclasses include.
 */
#include "dog/actions/Eatable.h"

COMPONENT(Eatable)
