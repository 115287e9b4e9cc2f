/*
 * Applies COMPONENT to InteractableBase here, outside the header that subclasses include.
 */
#include "dog/actions/InteractableBase.h"

COMPONENT(InteractableBase)
