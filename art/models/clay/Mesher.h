#pragma once
#include "Recipe.h"

/// Turns clay into triangles. Normals, shading in creases and bone weights come from the same distances as the surface.
MeshData MakeMesh(const Recipe& recipe);

/// The same as one plain shape of about a hundred triangles, for things to touch.
MeshData MakeSolid(const Recipe& recipe);
