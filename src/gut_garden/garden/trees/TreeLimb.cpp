/*
 * Moves a chain of bones in small steps towards a random shape and stretches box colliders between
 * them. GenerateBoneJiggle has to come first: it sizes the lists in which Rise and Bend count
 * their progress, notes the widths that AdjustColliders scales, and sets the limits that Load
 * clamps to. Rise and Bend do not refit the colliders, so AdjustColliders has to follow them.
 */
#include "gut_garden/garden/trees/TreeLimb.h"

#include "engine/scene/Scene.h"

void TreeLimb::GenerateBoneJiggle(float minHeightJiggle, float maxHeightJiggle, float rotationJiggle, Random& random) {
  growth = {};
  mostGrowth = maxHeightJiggle;
  mostRotation = rotationJiggle;
  growth.currentGrowth.resize(bones.size());
  growth.currentRotation.resize(bones.size());
  const auto Turn = [&] { return random.Between(-rotationJiggle, rotationJiggle); };
  for (size_t i = 0; i < bones.size(); ++i) {
    growth.finalGrowth.push_back(random.Between(minHeightJiggle, maxHeightJiggle));
    growth.finalRotation.push_back(Vector3{Turn(), Turn(), Turn()});
  }
  colliderWidths.clear();
  for (const Ref<Object>& collider : colliders) colliderWidths.push_back(collider->LocalPose().scale.x);
}

bool TreeLimb::Rise(size_t bone, float metres) {
  // Tested before the step, so the last one may go past the goal: steps of 0.04 towards 0.1 end at
  // 0.12.
  if (growth.currentGrowth[bone] >= growth.finalGrowth[bone]) return false;
  growth.currentGrowth[bone] += metres;
  // Not by way of the world's coordinates: far from the origin such small steps would be lost in their rounding.
  Pose parent = bones[bone]->Parent()->WorldPose();
  parent.position = {};
  // With the position cleared, Inward only turns the step into the parent's axes, so a bone on a
  // tilted parent still rises straight up.
  bones[bone]->SetLocalPosition(bones[bone]->LocalPose().position + parent.Inward(Vector3{0, metres, 0}));
  return true;
}

bool TreeLimb::Bend(float degrees) {
  bool changed = false;
  // `reached` counts without a sign and `wanted` gives the direction. For -5 in steps of 2 it goes
  // 2, 4, 6, while the bone turns by -2 three times.
  const auto Step = [&](float& reached, float wanted) {
    if (reached >= std::abs(wanted)) return 0.f;
    reached += degrees;
    changed = true;
    return std::copysign(degrees, wanted);
  };
  for (size_t i = 0; i < bones.size(); ++i) {
    Vector3& reached = growth.currentRotation[i];
    const Vector3& wanted = growth.finalRotation[i];
    const Vector3 turn{Step(reached.x, wanted.x), Step(reached.y, wanted.y), Step(reached.z, wanted.z)};
    // Normalized each time, or rounding errors would build up over many small turns.
    bones[i]->SetLocalRotation((bones[i]->LocalPose().rotation * Quaternion::FromAngles(turn)).Normalized());
  }
  return changed;
}

void TreeLimb::AdjustColliders(float thickness) const {
  for (size_t i = 0; i < colliders.size(); ++i) {
    // Collider `i` spans bones `i` and `i + 1`, so allBones needs at least one entry more than
    // colliders.
    const Vector3 from = allBones[i]->Position(), way = allBones[i + 1]->Position() - from;
    // Taken from the noted width, not the present one, or the thickness would multiply with every
    // call.
    const float width = colliderWidths[i] * thickness;
    colliders[i]->SetWorldPose({from + way * 0.5f, Quaternion::Looking(way, {0, 0, 1}), {width, width, way.Length()}});
  }
}

void TreeLimb::SavePoses(const std::vector<Ref<Object>>& posed, Positions& positions, Rotations& rotations) {
  for (const Ref<Object>& bone : posed) {
    positions.push_back(bone->LocalPose().position);
    rotations.push_back(bone->LocalPose().rotation);
  }
}

bool TreeLimb::Load(Growth saved, const std::vector<Ref<Object>>& posed, const Positions& positions,
                    const Rotations& rotations) {
  // Every check comes before the first change, so that a refused record leaves the limb untouched.
  for (const size_t count :
       {saved.finalGrowth.size(), saved.finalRotation.size(), saved.currentGrowth.size(), saved.currentRotation.size()})
    if (count != bones.size()) return false;
  if (positions.size() != posed.size() || rotations.size() != posed.size()) return false;
  static constexpr float longestBone = 10;
  if (std::ranges::any_of(positions, [](Vector3 place) { return place.Length() > longestBone; })) return false;

  growth = std::move(saved);
  for (size_t i = 0; i < bones.size(); ++i) {
    const auto Limit = [](float& value, float least, float most) { value = std::clamp(value, least, most); };
    Limit(growth.finalGrowth[i], 0, mostGrowth);
    // It has no upper limit, because a finished bone may have gone past its goal by part of a
    // step.
    Limit(growth.currentGrowth[i], 0, INFINITY);
    for (float Vector3::*axis : {&Vector3::x, &Vector3::y, &Vector3::z}) {
      Limit(growth.finalRotation[i].*axis, -mostRotation, mostRotation);
      Limit(growth.currentRotation[i].*axis, 0, INFINITY);
    }
  }
  for (size_t i = 0; i < posed.size(); ++i) posed[i]->SetLocalPose({positions[i], rotations[i].Normalized()});
  return true;
}
