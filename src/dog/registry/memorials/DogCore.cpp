#include "dog/registry/memorials/DogCore.h"

COMPONENT(DogCore)
COMPONENT(CrackedDogCore)
