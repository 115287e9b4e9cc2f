#pragma once
#include "dog/body/hub/BodyPlan.h"

/// Makes a whole dog's body from the template, standing at `place` and facing `heading`. Its mind, looks and voice are
/// not there yet.
Ref<Object> MakeDogBody(World& world, const BodyBuild& build, Vector3 place, float heading = 0);
