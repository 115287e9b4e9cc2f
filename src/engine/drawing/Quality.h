#pragma once

/// What drawing may cost.
enum class Quality {
  Low,     // hard edges, no shadows, and coarse pixels on large screens; for tests and old machines
  Medium,  // smooth edges, plain shadows
  High     // fine shadows, and flecks as in felt
};

/// What a quality level means.
struct Luxury {
  int samples = 1;  // of each pixel
  int shadowMapSize = 0;
  int shadowTaps = 0;  // looks into the shadow map for each pixel: 0, 4 or 8
  bool hasFlecks = false;
  int mostRows = 0;  // pixels along the window's shorter side; a finer one gets a stretched picture; 0: no limit

  static Luxury Of(Quality quality) {
    switch (quality) {
      case Quality::Low: return {.mostRows = 720};
      case Quality::Medium: return {4, 1024, 4, false, 1080};
      case Quality::High: return {4, 2048, 8, true};
    }
    return {};
  }
};
