#include "gut_garden/flora/DogGutController.h"

#include "engine/scene/Template.h"

COMPONENT(DogGutController)
