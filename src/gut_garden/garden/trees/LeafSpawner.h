#pragma once
#include "engine/scene/Template.h"

/// A clump of leaves on a growing tree. It sheds some when it is bumped, and goes bare in the end; only the tree's
/// growth brings it back.
class LeafSpawner : public Component {
 public:
  float maximumScale = 1;

  /// Sets it upright, however its tree has bent, and lets it grow. Tells whether it was not full yet.
  bool Swell(float amount);
  void TrySpawnLeafs();

  int GetCluster() const { return chosenCluster; }
  void Load(int cluster, Vector3 scale);

  void Created() override;
  void Touched(const Contact&) override { TrySpawnLeafs(); }

 private:
  void SetCluster(int index);
  /// At size 0 it cannot be touched.
  void SetSize(float size);
  float Size() const { return object->LocalPose().scale.x; }

  Template leafBurst, finalLeafBurst;
  std::vector<Ref<Object>> clusterVariations;  // shapes with their colliders, of which one shows
  float leafRate = 0.5f;                       // least seconds between bursts
  int maxLeaves = 10;                          // bursts until it is bare
  FIELDS(leafBurst, finalLeafBurst, clusterVariations, leafRate, maxLeaves)

  int chosenCluster = 0;
  int leafTotal = 0;
  double nextBurstTime = 0;
};
