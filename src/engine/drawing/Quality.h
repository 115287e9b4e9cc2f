#pragma once

/// What drawing may cost.
enum class Quality {
  Low,     // hard edges and no shadows but soft spots; for tests and old machines
  Medium,  // smooth edges, plain shadows
  High     // fine shadows, and flecks as in felt
};

/// What a quality level means.
struct Luxury {
  int samples = 1;  // of each pixel
  int shadowMapSize = 0;
  int shadowTaps = 0;  // looks into the shadow map for each pixel: 0, 4 or 8
  bool hasFlecks = false;

  static Luxury Of(Quality quality) {
    switch (quality) {
      case Quality::Low: return {};
      case Quality::Medium: return {4, 1024, 4, false};
      case Quality::High: return {4, 2048, 8, true};
    }
    return {};
  }
};
