/*
 * Keeps a full-grown fruit tree growing: branches fill slots up the trunk, the trunk rises when
 * the next slot is above its top, and the foliage swells in small steps. FinalStageConfirmation
 * sets the start, then FinalGrow grows the tree when that is due and looks after the fruit on
 * every call. Branches and foliage are changed first, tested for overlap after, and undone if they
 * fail. The length of branchList limits both the height of the trunk and the number of fruit.
 */
#include "gut_garden/garden/trees/TreeController.h"

#include "core/registry/ObjectRegistration.h"
#include "core/space/BoundingBoxComponent.h"
#include "core/util/ListUtil.h"
#include "engine/physics/Physics.h"
#include "engine/scene/Scene.h"

COMPONENT(Branch)
COMPONENT(TreeController)

void TreeController::FinalStageConfirmation(bool fromLoad) {
  currentFruitTimer = fruitSpawnTimer;
  crown->SetLocalPosition({0, GetTreeHeight(), 0});
  if (fromLoad) return;
  // Each try uses up a slot even when no branch comes of it, so there may be fewer than
  // initialBranchNum.
  for (int i = 0; i < initialBranchNum; ++i) TryGrowBranch();
}

void TreeController::FinalGrow() {
  if (IsGrowthDue()) TryGrow();
  TickFruit();
}

// --- wood and leaves

void TreeController::TryGrow() {
  // One that stands out from a wall stays short, or it would bar the room.
  const bool isUpright = (object->Rotation() * Vector3{0, 1, 0}).y > 0.7f;
  // With the holder at 1, a branchDist of 2 and three slots used this is 7, so a trunk of 6 has to
  // rise first. It may do so while it is below branchesPerMeter times the branches: 8 for two of
  // them at 4.
  const float nextSlot = branchHolder->LocalPose().position.y + branchDist * float(branchCount);
  if (nextSlot < GetTreeHeight()) TryGrowBranch();
  else if (isUpright && GetTreeHeight() < branchesPerMeter * float(branchList.size()) && TryHeighten(*treeBox))
    crown->SetLocalPosition({0, GetTreeHeight(), 0});
  TryScaleBranches();
}

void TreeController::TryGrowBranch() {
  Random& random = object->world.random;
  // Counted before anything can fail, so a slot that chance or an obstacle leaves empty is not
  // tried again.
  const float slot = float(branchCount++);
  if (random.Chance(randomNoBranchChance)) return;
  const Template& shape = branchBlueprints[size_t(random.Whole(0, int(branchBlueprints.size()) - 1))];
  const Ref<Object> branch = object->world.Make(shape, {}, branchHolder);
  branch->SetLocalPose(
      {{0, branchDist * slot, 0}, Quaternion::About({0, 1, 0}, branchRotDiff * slot), startingBranchScale});
  if (IsInTheWay(*branch)) return branch->Remove();
  UpdateBranchCollisions(*branch, true);
  // Fruit that already hangs ignores only the colliders that were there when it grew, so the new
  // branch's have to be added.
  for (const Fruit& fruit : currentFruit)
    if (fruit.object) UpdateBranchCollisions(*fruit.object, true);
  branchList.push_back(branch->Get<Branch>());
  branchList.back()->wantedFoliageScale = startingBranchScale.x;
}

bool TreeController::IsInTheWay(Object& branch) const {
  std::vector<Ref<Object>> ownFruit;
  // Fruit hangs in the foliage, so a branch would be stopped by its own crop if that were not
  // passed along.
  for (const Fruit& fruit : currentFruit) ownFruit.push_back(fruit.object);
  return branch.Get<BoundingBoxComponent>()->CheckGlobalIntersect(true, true, ownFruit);
}

bool TreeController::TrySwell(Branch& branch) {
  const Vector3 before = branch.foliage->LocalPose().scale;
  branch.foliage->SetLocalScale(before + Vector3{1, 1, 1} * foliageGrowthAmount);
  if (!IsInTheWay(*branch.object)) return true;
  branch.foliage->SetLocalScale(before);
  return false;
}

void TreeController::TryScaleBranches() {
  // Foliage below its wanted scale catches up here by one step a call, which does not count
  // towards the budget below.
  for (const Ref<Branch>& branch : branchList)
    if (branch->foliage->LocalPose().scale.x < branch->wantedFoliageScale && !TrySwell(*branch)) break;

  // The budget rises with the trunk: 3 metres at 20 steps a metre allow 60. It is checked once a
  // call, so the loop below can run a little past it.
  if (GetTreeHeight() * float(maxBranchGrowth) <= float(currentBranchGrowth)) return;
  for (size_t i = 0; i < branchList.size(); ++i) {
    Branch& branch = *branchList[i];
    const float lead =
        i + 1 < branchList.size() ? branch.wantedFoliageScale - branchList[i + 1]->wantedFoliageScale : 0;
    // A branch more than two steps ahead of the next one up waits for it: 1.06 against 1 is a lead
    // of 0.06, over the 0.04 allowed. The topmost has a lead of 0 and does not wait.
    if (lead > 2 * foliageGrowthAmount) continue;
    if (!TrySwell(branch)) return;
    branch.wantedFoliageScale += foliageGrowthAmount;
    ++currentBranchGrowth;
  }
}

void TreeController::UpdateBranchCollisions(Object& other, bool ignore) {
  Physics& physics = object->world.Get<Physics>();
  // If `other` is itself part of finalPlant, its colliders turn up in both lists, so a collider
  // must not be paired with itself.
  for (const Ref<Collider>& own : finalPlant->GetAllBelow<Collider>())
    for (const Ref<Collider>& collider : other.GetAllBelow<Collider>())
      if (own != collider) physics.Ignore(*own, *collider, ignore);
}

// --- fruit

void TreeController::TickFruit() {
  if (!fruitItem) return;
  // Backwards, because DropFruit erases the entry at `i`. An empty stalk means that the joint is
  // gone.
  for (size_t i = currentFruit.size(); i-- > 0;)
    if (!currentFruit[i].stalk) DropFruit(i);
  currentFruitTimer -= FrameSeconds();
  if (currentFruitTimer <= 0) TrySpawnFruit();
}

void TreeController::TrySpawnFruit() {
  Random& random = object->world.random;
  // Restarted before the tests, so a failed attempt costs the full wait as well.
  currentFruitTimer = fruitSpawnTimer;
  // The limit is one fruit a branch, counted over the whole tree. Without branches it ends here,
  // before a random one is picked.
  if (currentFruit.size() >= branchList.size() || !random.Chance(fruitChance)) return;

  const Branch& branch = *ListUtil::GetRandomElement(branchList, random);
  const float reach = branch.foliage->Get<Collider>()->Bounds().half.x;
  const Vector3 share{random.Fraction(), random.Fraction(), random.Fraction()};
  const Ref<Object> fruit = Make(fruitItem->itemBlueprint, branch.foliage->Position() + share * reach);
  // One that grew into something would be torn off at once, and the tree would never stop shedding.
  if (fruit->Add<BoundingBoxComponent>()->CheckGlobalIntersect(false, true, {object})) return fruit->Remove();
  ObjectRegistration::registryRef->AssignID(fruit, fruitItem, false);
  const Ref<Joint> stalk = fruit->GetBelow<Body>()->object->Add<Joint>();
  stalk->settings = JointSettings::Fixed(branch.object->Get<Body>());
  stalk->settings.breakForce = stalkStrength;
  UpdateBranchCollisions(*fruit, true);
  currentFruit.push_back({fruit, stalk});
}

void TreeController::DropFruit(size_t index) {
  // A copy, since erasing the entry would spoil a reference to it.
  const Fruit fruit = currentFruit[index];
  currentFruit.erase(currentFruit.begin() + std::ptrdiff_t(index));
  if (fruit.stalk) fruit.stalk->Remove();
  if (!fruit.object) return;
  fruit.object->GetBelow<Body>()->Wake();
  // Only when it has fallen clear of them, or the leaves that it hung in would hold it or shoot it away.
  CallIn(1, [this, fallen = fruit.object] {
    if (fallen) UpdateBranchCollisions(*fallen, false);
  });
}

void TreeController::OnAttackedByDog() {
  Random& random = object->world.random;
  PlantController::OnAttackedByDog();
  if (!currentFruit.empty() && random.Chance(fallChance)) DropFruit(size_t(random.Whole(0, int(currentFruit.size()))));
}

void TreeController::OnBreak() {
  // The list is emptied before the loop runs. Collisions come back at once, without the delay that
  // DropFruit gives them.
  for (const Fruit& fruit : std::exchange(currentFruit, {})) {
    if (fruit.stalk) fruit.stalk->Remove();
    if (fruit.object) UpdateBranchCollisions(*fruit.object, false);
  }
}
