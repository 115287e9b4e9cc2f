#pragma once
#include "engine/drawing/Light.h"
#include "engine/drawing/View.h"

/// What all shaders know about the view that is being drawn: the uniform block "Frame", as laid out by std140. Places
/// are measured from the eye.
struct Frame {
  using Four = std::array<float, 4>;
  std::array<float, 16> toClip, toShadow;
  Four forward;  // and 1 when the view is orthographic
  Four towardsLight, key, sky, floor;
  Four shadow;  // depth to spare, blur as a share of the map, step along the normal in metres,
                // length as a share of the map's depth, 0 when there are none

  static constexpr char text[] = R"(
layout(std140) uniform Frame {
  mat4 toClip, toShadow;
  vec4 forward, towardsLight, key, sky, ground, shadow;
};
)";
};
