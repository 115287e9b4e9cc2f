/*
 * Steps a branch towards its drawn shape through its TreeLimb, and copies the limb, the branch's
 * scale and its leaves into a save record and back.
 */
#include "gut_garden/garden/trees/TreeBranch.h"

#include "engine/scene/Scene.h"
#include "gut_garden/garden/trees/LeafSpawner.h"
#include "persistence/records/WorldRecords.h"

COMPONENT(TreeBranch)

bool TreeBranch::Grow(float shareOfRise, float degrees) {
  bool changed = false;
  // Bone 0 is left out, as it sits on the trunk. Each step is a share of the bone's own goal: at a
  // share of 0.1, goals of 0.4 and 0.8 rise by 0.04 and 0.08 and take ten steps each. `|=` does
  // not short-circuit, so no bone misses its step.
  for (size_t i = 1; i < limb.bones.size(); ++i) changed |= limb.Rise(i, limb.growth.finalGrowth[i] * shareOfRise);
  changed |= limb.Bend(degrees);
  return changed;
}

SaveableBranch TreeBranch::SaveBranch() const {
  SaveableBranch record;
  record.foliageIndex = leaves->GetCluster();
  record.currentFoliageScale = leaves->object->LocalPose().scale;
  record.trunkBoneIndex = trunkBoneIndex;
  record.localBranchScale = object->LocalPose().scale;
  record.finalBranchGrowth = limb.growth.finalGrowth;
  record.finalBranchRotation = limb.growth.finalRotation;
  record.currentBranchGrowth = limb.growth.currentGrowth;
  record.currentBranchRotation = limb.growth.currentRotation;
  TreeLimb::SavePoses(limb.allBones, record.currentBranchPositions, record.currentBranchRotations);
  return record;
}

bool TreeBranch::LoadBranch(const SaveableBranch& record) {
  const TreeLimb::Growth growth{record.finalBranchGrowth, record.finalBranchRotation, record.currentBranchGrowth,
                                record.currentBranchRotation};
  // Load refuses before it changes anything, so leaving here keeps the scale and the leaves as
  // they were too.
  if (!limb.Load(growth, limb.allBones, record.currentBranchPositions, record.currentBranchRotations)) return false;
  LoadScale(*object, record.localBranchScale);
  leaves->Load(record.foliageIndex, record.currentFoliageScale);
  return true;
}
