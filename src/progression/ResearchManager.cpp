/*
 * The class keeps no state, and its one method does nothing.
 */
#include "progression/ResearchManager.h"

COMPONENT(ResearchManager)
