/*
 * Holds the COMPONENT line of InputSimulator and no functions.
 */
#include "dog/body/InputSimulator.h"

#include "engine/scene/Template.h"

COMPONENT(InputSimulator)
