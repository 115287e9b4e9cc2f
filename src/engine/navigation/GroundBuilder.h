#pragma once
#include "engine/navigation/GroundMesh.h"
#include "engine/navigation/GroundShapes.h"

struct rcHeightfield;

/// Finds the ground among the solid things of one place, for one body size after the other, small ones first.
class GroundBuilder {
 public:
  explicit GroundBuilder(GroundShapes shapes);
  ~GroundBuilder();

  std::shared_ptr<const GroundMesh> Build(float bodyRadius);

 private:
  struct Free {
    void operator()(rcHeightfield* field) const;
  };
  void FillField();
  void Fill(const GroundShapes::Block& block);

  GroundShapes shapes;
  std::unique_ptr<rcHeightfield, Free> field;
};
