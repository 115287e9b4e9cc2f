/*
 * Applies COMPONENT to LevitateBehavior, whose request calls its callback at once.
 */
#include "dog/actions/acts/LevitateBehavior.h"

COMPONENT(LevitateBehavior)
