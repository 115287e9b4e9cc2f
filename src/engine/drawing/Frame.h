#pragma once
#include <array>

/// What all shaders know about the picture that is being drawn; the uniform block "Frame", as laid out by std140.
struct Frame {
  std::array<float, 16> toClip;  // from points measured from the eye

  static constexpr char text[] = R"(
layout(std140) uniform Frame {
  mat4 toClip;
};
)";
};
