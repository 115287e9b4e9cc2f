#pragma once
#include "engine/scene/Template.h"

/// The mere look of a thing: only its meshes, so that no machine starts to run and nothing can be touched.
Ref<Object> LookOf(const Object& model);
/// Of what a template makes; nothing to be seen when there is none.
Ref<Object> LookOf(World& world, const Template& recipe);
