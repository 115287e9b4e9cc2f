#pragma once
#include <compare>

/// A square of one of a room's floor grids. x runs along the room's width, y along its depth; 0, 0 is at the front
/// left.
struct Cell {
  int x = 0, y = 0;
  auto operator<=>(const Cell&) const = default;
};

/// The three grids on a floor: one for furniture, a finer one for plants, one for puddles.
enum class GridKind { Placement, Plants, Puddles };
