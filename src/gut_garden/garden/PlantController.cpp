#include "gut_garden/garden/PlantController.h"

COMPONENT(PlantController)
