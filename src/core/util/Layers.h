#pragma once
#include <cstdint>

/// The layers that objects can be on. Data calls them by the same names.
struct Layers {
  enum Number : int {
    defaultLayer = 0,
    ignoreRaycastLayer = 2,
    GUILayer = 5,   // flat outlines of screens
    bodyLayer = 7,  // of dogs
    legsLayer = 8,  // of dogs
    headLayer = 9,  // of dogs
    collisionHelperLayer = 10,
    stageLayer = 11,  // what rooms are made of
    placedPhysicsObjectLayer = 12,
    flyzoneLayer = 13,
    collisionHelperBodyLayer = 14,
    triggerLayer = 15,
    collideAndIgnoreRaycastsAndRouting = 19,
    buildNodeLayer = 20,  // of the construction grid
    collideAndIgnoreRaycasts = 22,
    navmeshObjectLayer = 23,
    navmeshBlockerLayer = 24,
    displacementLayer = 25,
    worldspaceUILayer = 26,
    denInteriorLayer = 29,
    raycastBlockerLayer = 31,
  };
};

/// One bit for each layer.
template <class... Numbers>
constexpr uint32_t MaskOf(Numbers... layers) {
  return ((uint32_t(1) << layers) | ...);
}
