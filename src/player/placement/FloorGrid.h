#pragma once
#include <span>
#include <vector>

#include "player/placement/Cell.h"

/// One value for each cell of a floor. It has no cells until it is shaped.
template <class Value>
class FloorGrid {
 public:
  FloorGrid() = default;
  /// `size` counts the cells in both directions.
  explicit FloorGrid(Cell size) : size(size), values(size_t(size.x * size.y)) {}

  bool IsShaped() const { return !values.empty(); }
  Cell Size() const { return size; }
  bool Has(Cell cell) const { return cell.x >= 0 && cell.y >= 0 && cell.x < size.x && cell.y < size.y; }
  /// Inside the grid, and holding nothing.
  bool IsFree(Cell cell) const { return Has(cell) && (*this)[cell] == Value(); }

  Value& operator[](Cell cell) { return values[size_t(cell.x * size.y + cell.y)]; }
  const Value& operator[](Cell cell) const { return values[size_t(cell.x * size.y + cell.y)]; }

  /// Cells outside the grid are skipped.
  void Set(std::span<const Cell> cells, const Value& value) {
    for (const Cell cell : cells)
      if (Has(cell)) (*this)[cell] = value;
  }

  /// Calls `visit(cell)` for all cells, column by column.
  void EachCell(auto visit) const {
    for (int x = 0; x < size.x; ++x)
      for (int y = 0; y < size.y; ++y) visit(Cell{x, y});
  }

  bool operator==(const FloorGrid&) const = default;

 private:
  Cell size;
  std::vector<Value> values;
};
