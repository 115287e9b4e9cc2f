#pragma once
// All that a component's file usually needs. Precompiled once for the whole game.
#include <algorithm>
#include <cmath>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/base/Log.h"
#include "engine/scene/World.h"
