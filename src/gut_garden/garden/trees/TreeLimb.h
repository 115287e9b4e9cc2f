#pragma once
#include "engine/scene/Object.h"
#include "persistence/records/ValueRecords.h"

/// The trunk or a branch of a growing tree: a chain of bones that rise and bend towards values drawn for each of them,
/// and the colliders between them.
class TreeLimb {
 public:
  std::vector<Ref<Object>> bones;      // that rise and bend, from the foot on
  std::vector<Ref<Object>> allBones;   // and those at its ends, which only follow
  std::vector<Ref<Object>> colliders;  // unit boxes, each from one of all bones to the next
  FIELDS(bones, allBones, colliders)

  /// One entry a bone: how far it rises and bends in the end, and has by now. The bend so far has no sign.
  struct Growth {
    std::vector<float> finalGrowth;
    std::vector<SerializableVector3> finalRotation;
    std::vector<float> currentGrowth;
    std::vector<SerializableVector3> currentRotation;
  };
  Growth growth;

  /// Draws its shape, and notes how thick its colliders are.
  void GenerateBoneJiggle(float minHeightJiggle, float maxHeightJiggle, float rotationJiggle, Random& random);

  // Both tell whether anything was left to do.
  bool Rise(size_t bone, float metres);
  bool Bend(float degrees);
  /// `thickness` scales the colliders' widths.
  void AdjustColliders(float thickness) const;

  // --- saved games

  using Positions = std::vector<SerializableVector3>;
  using Rotations = std::vector<SerializableQuaternion>;
  static void SavePoses(const std::vector<Ref<Object>>& posed, Positions& positions, Rotations& rotations);
  /// False, and nothing is changed, when the record has another number of bones.
  bool Load(Growth saved, const std::vector<Ref<Object>>& posed, const Positions& positions,
            const Rotations& rotations);

 private:
  std::vector<float> colliderWidths;
  float mostGrowth = 0, mostRotation = 0;  // that can be drawn for a bone
};
