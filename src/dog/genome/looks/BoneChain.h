#pragma once
#include "engine/scene/Component.h"

/// Makes the objects that a mesh's bones follow, each hung below the one before, so that turning one bends all beyond.
/// Sits beside the MeshRenderer. Bones that have an object already are left alone.
class BoneChain : public Component {
 public:
  void Created() override;
};
