#pragma once
#include "engine/scene/Component.h"

/// Makes dust where an object hits something hard. It does not do so yet.
class DustBurstController : public Component {};

/// Tells the controller of a body's impacts.
class DustBurst : public Component {};
