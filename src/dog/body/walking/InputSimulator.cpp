#include "dog/body/walking/InputSimulator.h"

#include "engine/scene/Template.h"

COMPONENT(InputSimulator)
