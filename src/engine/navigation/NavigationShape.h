#pragma once
#include "engine/navigation/GroundShapes.h"
#include "engine/scene/Component.h"

/// Marks something that bodies stand on or have to walk around. It moves, turns and grows with its object; a change is
/// noticed at the next rebuild.
class NavigationShape : public Component {
 public:
  Box box{{}, {0.5f, 0.5f, 0.5f}};  // in the object's own measures; used when there is no mesh
  std::string mesh;                 // resource path of a ".mesh" file
  bool isWalkable = true;           // its top is ground; otherwise it is only in the way
  FIELDS(box, mesh, isWalkable)

  GroundShapes Shapes() const;

  void Enabled() override;
  void Disabled() override;
};
