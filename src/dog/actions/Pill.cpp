/*
 * Applies COMPONENT to Pill in a source file, outside its header.
 */
#include "dog/actions/Pill.h"

COMPONENT(Pill)
