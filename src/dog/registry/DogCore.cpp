#include "dog/registry/DogCore.h"

COMPONENT(DogCore)
COMPONENT(CrackedDogCore)
