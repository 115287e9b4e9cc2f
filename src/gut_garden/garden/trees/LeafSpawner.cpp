#include "gut_garden/garden/trees/LeafSpawner.h"

#include "engine/scene/Scene.h"

COMPONENT(LeafSpawner)

void LeafSpawner::Created() {
  SetCluster(object->world.random.Whole(0, int(clusterVariations.size())));
  SetSize(0);
}

void LeafSpawner::SetCluster(int index) {
  chosenCluster = std::clamp(index, 0, int(clusterVariations.size()) - 1);
}

void LeafSpawner::SetSize(float size) {
  if (Size() <= 0) {
    leafTotal = maxLeaves;
    nextBurstTime = 0;
  }
  object->SetLocalScale({size, size, size});
  for (const Ref<Object>& shape : clusterVariations)
    shape->Activate(size > 0 && shape == clusterVariations[size_t(chosenCluster)]);
}

bool LeafSpawner::Swell(float amount) {
  object->SetRotation({});
  if (Size() >= maximumScale) return false;
  SetSize(Size() + amount);
  return true;
}

void LeafSpawner::Load(int cluster, Vector3 scale) {
  SetCluster(cluster);
  object->SetRotation({});
  SetSize(std::clamp(scale.x, 0.f, 2 * maximumScale));  // its last step may lead beyond the maximum
}

void LeafSpawner::TrySpawnLeafs() {
  const double now = object->world.clock.now;
  if (now < nextBurstTime || Size() <= 0) return;
  nextBurstTime = now + leafRate;
  Make(leafBurst, object->Position());
  if (--leafTotal > 0) return;
  Make(finalLeafBurst, object->Position());
  SetSize(0);
}
