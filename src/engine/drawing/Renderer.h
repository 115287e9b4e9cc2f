#pragma once
#include <vector>

#include "engine/drawing/flat/Flat.h"
#include "engine/scene/Component.h"

class MeshList;

/// Something that cameras show. A component derives from it and says what it looks like each time a camera asks:
///
///   void Badge::Draw(Flat& flat) {
///     flat.Panel({{-1, -1}, {1, 1}}, {.color = color}, 0.2f);
///   }
class Renderer : public Component {
 public:
  Renderer();
  ~Renderer() override;

  /// Among flat and see-through things higher orders cover lower ones. Equal ones are sorted by their distance.
  int sortingOrder = 0;
  /// Laid out in pixels from the window's lower left corner, instead of metres in the world. No camera is needed; it
  /// covers what the cameras show.
  bool isOnScreen = false;
  FIELDS(sortingOrder, isOnScreen)

  /// Adds what is to be seen of it, at first on the sheet in which the object itself lies.
  virtual void Draw(Flat&) {}
  virtual void DrawMeshes(MeshList&) {}

  /// The space it takes up in the world. What no camera sees is not drawn; without bounds it always is.
  virtual std::optional<Box> Bounds() { return std::nullopt; }

  virtual bool CastsShadows() const { return false; }

  /// Whether any camera had it in view in the last frame drawn.
  bool IsSeen() const;

 protected:
  /// Something else calls Draw, when its turn comes: a canvas does so for all that lies on it.
  bool isDrawnElsewhere = false;

 private:
  friend class Painter;
  friend class Drawing;
  static inline std::vector<Renderer*> all;  // of all worlds, in the order of their making
  uint64_t seenInFrame = 0;
};
