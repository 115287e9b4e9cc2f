#pragma once
#include "engine/scene/Component.h"
#include "home/construction/GridCell.h"

class Material;

/// The grid behind the rooms. It shows which cells are taken, and which ones a room in hand would take. Its object has
/// the renderer, whose shader reads three textures of one pixel a cell: black where it is marked.
class ConstructionPlane : public Component {
 public:
  /// Nothing clears the highlight.
  void Highlight(std::optional<RoomFootprint> footprint, bool isValid = false);

  void Created() override;

 private:
  void ShowRooms();
  void Paint(const char* property, auto isMarked);
};
