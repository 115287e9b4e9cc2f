#include "progression/goals/ResearchManager.h"

COMPONENT(ResearchManager)
