/*
 * Holds nothing but the COMPONENT line of a component class.
 */
#include "gut_garden/PlantController.h"

COMPONENT(PlantController)
