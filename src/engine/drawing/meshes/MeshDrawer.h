#pragma once
#include <map>

#include "engine/drawing/gl/Gl.h"
#include "engine/drawing/meshes/MeshList.h"

/// Brings what a MeshList has collected onto the screen.
class MeshDrawer {
 public:
  MeshDrawer();

  static constexpr int shadowUnit = 3;  // where the shadow map is bound
  int shadowTaps = 0;                   // looks into the shadow map for each pixel: 0, 4 or 8
  bool hasFlecks = false;

  /// Hands the numbers of all items to the graphics card.
  void Upload(const MeshList& list);
  /// Draws one as its material says.
  void Draw(const MeshList::Item& item);
  /// Draws only its shape, in one colour.
  void DrawShape(const MeshList::Item& item, Color color);

 private:
  Program& ProgramFor(const Material& material, const std::string& piece);
  void DrawTriangles(const MeshList::Item& item);

  std::map<std::pair<int, std::string>, Program> programs;  // by what they can do and the game's own piece
  Program shape;
  GlBuffer numbers;
};
