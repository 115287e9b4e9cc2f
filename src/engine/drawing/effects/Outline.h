#pragma once
#include "engine/base/Geometry.h"
#include "engine/scene/Component.h"

/// Can draw a coloured line around everything that is to be seen of its object and what hangs below it.
class Outline : public Component {
 public:
  Outline();
  ~Outline() override;

  bool isOverlay = true;    // shows through whatever is in front
  bool isOccluder = false;  // covers the outlines of things behind it while it has none itself
  FIELDS(isOverlay, isOccluder)

  /// Switches the line on or off: at once, or within some seconds.
  void Show(Color color, float fadeSeconds = 0);
  void Hide(float fadeSeconds = 0);
  bool IsShown() const { return isShown; }

  void EachFrame() override;

 private:
  friend class Drawing;
  static inline std::vector<Outline*> all;  // of all worlds
  Color color;
  bool isShown = false;
  float strength = 0, fade = 0;  // 0 to 1, and the seconds for all of that
};
