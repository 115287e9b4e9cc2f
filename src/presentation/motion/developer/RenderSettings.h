#pragma once
#include "engine/drawing/meshes/MeshRenderer.h"

/// Switches what its object shows on or off once, and is gone.
class AutoRenderEnable : public Component {
 public:
  bool enable = true;
  FIELDS(enable)

  void Begin() override;
};

/// Gives a renderer its turn among all that is drawn.
class FadeHelper : public Component {
 public:
  Ref<MeshRenderer> renderRef;  // the one on its object when there is none
  int renderQueuePosition = 2499;
  FIELDS(renderRef, renderQueuePosition)

  void Created() override;
};
