#pragma once
#include "engine/scene/Ref.h"

class Object;

// Stand-in: the far-away insides of dens. Nothing is in one yet.
struct DenInteriorManager {
  static void ExpelObjectFromDen(Ref<Object>) {}
};
