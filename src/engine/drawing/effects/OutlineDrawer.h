#pragma once
#include "engine/drawing/gl/ScreenPass.h"
#include "engine/drawing/gl/Target.h"
#include "engine/drawing/meshes/MeshDrawer.h"

/// Draws lines around shapes: first the shapes into a picture of their own, then the rim around them.
class OutlineDrawer {
 public:
  OutlineDrawer();

  struct Wish {
    size_t pastItem;  // in the mesh list; it begins where the wish before ends
    Color color;      // with opacity 0 it only covers others
    bool isOverlay;
  };
  void Draw(const Target& picture, const View& view, const Rect& area, const MeshList& meshes,
            std::span<const Wish> wishes, MeshDrawer& drawer);

 private:
  Target shapes;
  ScreenPass rim;
};
