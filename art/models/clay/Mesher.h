#pragma once
#include "Recipe.h"

/// Turns clay into triangles. Normals, shading in creases and bone weights come from the same distances as the surface.
MeshData MakeMesh(const Recipe& recipe);
