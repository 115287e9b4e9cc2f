#pragma once
#include "engine/scene/Component.h"

/// Shows the menu of what can be done with an object. It does not do so yet.
class ObjectIndicatorController : public Component {};
