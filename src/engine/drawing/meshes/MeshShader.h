#pragma once

// The look itself: one shader for creatures, furniture and rooms. It is compiled once for each combination of what a
// material needs, because branches would cost every pixel.
//   TEXTURE   0 none, 1 by the mesh's coordinates, 2 in free tiles on all sides
//   CREASES   bent normals
//   LIT       otherwise colours show as they are
//   TAPS      looks into the shadow map for a pixel, 0 when there is none
//   FLECKS    small flecks as in felt or dough
//   PAINT     the game has a piece of its own

extern const char meshVertexShader[];
extern const char meshFragmentShader[];
