#pragma once

/// Factors of a leg's tension: how tight the springs of its joints are, and how hard and bouncy their limits.
struct TensionContainer {
  float jointDriveX = 1, jointDriveYZ = 1;
  float jointBounce = 1, jointSpring = 1;
  bool operator==(const TensionContainer&) const = default;
};
