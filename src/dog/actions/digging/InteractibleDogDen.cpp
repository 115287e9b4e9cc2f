/*
 * Registers the den entrance, whose accessors fall back when interactionPoint is unset.
 */
#include "dog/actions/digging/InteractibleDogDen.h"

COMPONENT(InteractibleDogDen)
