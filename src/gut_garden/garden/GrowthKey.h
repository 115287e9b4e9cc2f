#pragma once

class World;

/// Whether a developer holds S, which hurries ground cover and growing trees. Never in the players' build.
bool IsGrowthKeyHeld(World& world);
