/*
 * Applies COMPONENT to InteractibleDogDen in a source file, outside its header.
 */
#include "dog/actions/InteractibleDogDen.h"

COMPONENT(InteractibleDogDen)
