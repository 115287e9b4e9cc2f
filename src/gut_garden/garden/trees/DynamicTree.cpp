#include "gut_garden/garden/trees/DynamicTree.h"

#include "engine/scene/Scene.h"
#include "gut_garden/garden/GrowthKey.h"
#include "gut_garden/garden/trees/LeafSpawner.h"
#include "gut_garden/garden/trees/TreeBranch.h"
#include "persistence/records/WorldRecords.h"

COMPONENT(DynamicTree)

void DynamicTree::Created() {
  Random& random = object->world.random;
  if (grownLook) grownLook->Remove();
  trunkScaler->Activate();
  awakeScale = trunkScaler->LocalPose().scale;
  for (size_t bone = 0; bone + 1 < trunk.bones.size(); ++bone)
    if (random.Chance(branchChance)) branches.push_back(CreateBranch(bone));
  crown = CreateFoliage(foliageTransform, trunkFoliageScaleMod);
  trunk.GenerateBoneJiggle(treeTrunkExtensionMin, treeTrunkExtensionMax, treeTrunkRotationMax, random);
  trunkScaler->SetLocalScale(startingTrunkScale);
  AdjustColliders();
}

Ref<TreeBranch> DynamicTree::CreateBranch(size_t boneIndex) {
  const float size = boneScaleMod[boneIndex];
  const Ref<TreeBranch> branch = object->world.Make(branchBlueprint, {}, trunk.bones[boneIndex])->Get<TreeBranch>();
  branch->trunkBoneIndex = int(boneIndex);
  branch->object->SetLocalPose({{}, Quaternion::About({0, 1, 0}, branchTurn * float(boneIndex)), {size, size, size}});
  branch->limb.GenerateBoneJiggle(treeBranchExtensionMin * size, treeBranchExtensionMax * size, treeBranchRotationMax,
                                  object->world.random);
  branch->leaves = CreateFoliage(branch->foliageTransform, foliageScaleMod[boneIndex]);
  return branch;
}

Ref<LeafSpawner> DynamicTree::CreateFoliage(Ref<Object> anchor, float maximumScale) {
  const Ref<LeafSpawner> leaves = object->world.Make(foliageBlueprint, {}, anchor)->Get<LeafSpawner>();
  leaves->maximumScale = maximumScale;
  return leaves;
}

// --- growth

void DynamicTree::EachFrame() {
  if (doneGrowing) return;
  const float leastStep = 1;  // moves it by less than a millimetre, and spares most frames the new colliders
  owedGrowthTime += FrameSeconds() * (IsGrowthKeyHeld(object->world) ? 1000 : defaultGrowTimeMultiplier);
  if (owedGrowthTime >= leastStep) Grow(std::exchange(owedGrowthTime, 0));
}

void DynamicTree::Grow(float deltaTime) {
  if (doneGrowing) return;
  totalGrowthTime += deltaTime;
  const Vector3 thickness = trunkScaler->LocalPose().scale;
  bool changed = thickness.x < maximumTrunkScale.x;
  if (changed) trunkScaler->SetLocalScale(thickness + Vector3{1, 1, 1} * (scaleSpeed * deltaTime));
  for (size_t bone = 0; bone < trunk.bones.size(); ++bone) changed |= trunk.Rise(bone, positionSpeed * deltaTime);
  changed |= trunk.Bend(rotSpeed * deltaTime);
  changed |= crown->Swell(foliageScaleSpeed * deltaTime);
  for (const Ref<TreeBranch>& branch : branches) {
    changed |= branch->Grow(positionSpeed * deltaTime, rotSpeed * deltaTime);
    changed |= branch->leaves->Swell(foliageScaleSpeed * deltaTime);
  }
  AdjustColliders();
  doneGrowing = !changed;
}

void DynamicTree::AdjustColliders() {
  trunk.AdjustColliders(trunkScaler->Scale().x);
  for (const Ref<TreeBranch>& branch : branches) branch->limb.AdjustColliders(branch->object->Scale().x);
}

// --- saved games

void DynamicTree::Save(SaveablePlacedObject& record) const {
  SaveableTree& tree = record.treeRef.emplace();
  tree.totalGrowthTime = totalGrowthTime;
  tree.currentTrunkScale = trunkScaler->LocalPose().scale.x;
  tree.awakeScale = awakeScale;
  tree.foliageIndex = crown->GetCluster();
  tree.currentFoliageScale = crown->object->LocalPose().scale;
  tree.finalTrunkGrowth = trunk.growth.finalGrowth;
  tree.finalTrunkRotation = trunk.growth.finalRotation;
  tree.currentTrunkGrowth = trunk.growth.currentGrowth;
  tree.currentTrunkRotation = trunk.growth.currentRotation;
  TreeLimb::SavePoses(trunk.bones, tree.currentTrunkPositions, tree.currentTrunkRotations);
  for (const Ref<TreeBranch>& branch : branches) tree.branches.push_back(branch->SaveBranch());
  tree.doneGrowing = doneGrowing;
}

void DynamicTree::Load(const SaveablePlacedObject& record) {
  if (!record.treeRef) return;
  const SaveableTree& tree = *record.treeRef;
  const TreeLimb::Growth growth{tree.finalTrunkGrowth, tree.finalTrunkRotation, tree.currentTrunkGrowth,
                                tree.currentTrunkRotation};
  if (!trunk.Load(growth, trunk.bones, tree.currentTrunkPositions, tree.currentTrunkRotations))
    return Log::Warning("The saved growth of " + object->name + " does not fit it. It begins anew.");
  const float thickest = 2 * maximumTrunkScale.x;  // its last step may lead beyond the maximum
  trunkScaler->SetLocalScale(Vector3{1, 1, 1} * std::clamp(tree.currentTrunkScale, 0.f, thickest));
  crown->Load(tree.foliageIndex, tree.currentFoliageScale);

  for (const Ref<TreeBranch>& branch : std::exchange(branches, {})) branch->object->Remove();
  for (const SaveableBranch& saved : tree.branches) {
    if (size_t(saved.trunkBoneIndex) >= boneScaleMod.size()) continue;
    const Ref<TreeBranch> branch = CreateBranch(size_t(saved.trunkBoneIndex));
    if (branch->LoadBranch(saved)) branches.push_back(branch);
    else branch->object->Remove();
  }
  totalGrowthTime = 0;
  doneGrowing = tree.doneGrowing;
  AdjustColliders();
}
