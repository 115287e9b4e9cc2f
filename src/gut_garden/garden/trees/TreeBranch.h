#pragma once
#include "gut_garden/garden/trees/TreeLimb.h"

class LeafSpawner;
struct SaveableBranch;

/// A branch of a growing tree, with a clump of leaves at its tip. Its first bone is where it joins the trunk.
class TreeBranch : public Component {
 public:
  TreeLimb limb;
  Ref<Object> foliageTransform;
  FIELDS(limb, foliageTransform)

  int trunkBoneIndex = 0;
  Ref<LeafSpawner> leaves;

  /// All its bones finish rising together. Tells whether anything was left to do.
  bool Grow(float shareOfRise, float degrees);

  SaveableBranch SaveBranch() const;
  /// False when the record has another number of bones.
  bool LoadBranch(const SaveableBranch& record);
};
