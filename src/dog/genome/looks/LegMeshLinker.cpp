/*
 * Fits a leg's skin to its body by scaling and moving the bones it follows. The named bones must
 * exist below the holder.
 */
#include "dog/genome/looks/LegMeshLinker.h"

#include "engine/scene/Template.h"

COMPONENT(LegMeshLinker)

void LegMeshLinker::BeefUpLeg(float factor) {
  const auto Grow = [&](const char* name, Vector3 by) {
    const Ref<Object> bone = object->FindBelow(name);
    bone->SetLocalScale(bone->LocalPose().scale * by);
    return bone;
  };
  // Only the thickness changes, not the length. Scales are multiplied, so a second call adds to
  // the first.
  for (const char* name : {"HipBone", "UpperBone", "LowerBone"}) Grow(name, {factor, 1, factor});
  const Ref<Object> ankle = Grow("FootBone", {std::sqrt(factor), factor, factor});
  // At factor 1.5 the ankle rises by 0.5, making up for the foot's growth downwards.
  ankle->SetLocalPosition(ankle->LocalPose().position + Vector3{0, factor - 1, 0});
}

void LegMeshLinker::LeanIn(const Object& segment) {
  constexpr float depth = 0.33f;  // how far from its middle a leg may end, where a segment's skin is at 0.5 or more
  const Ref<Object> top = object->FindBelow("HipBone"), thigh = object->FindBelow("UpperBone");
  const Vector3 place = segment.WorldPose().Inward(top->Position());
  const float away = std::hypot(place.y, place.z);
  Vector3 inside = place;
  // Off the long axis by (-0.6, 0.8), a distance of 1, the top moves to (-0.198, 0.264).
  if (away > depth) inside = {place.x, place.y * depth / away, place.z * depth / away};
  // Keeps the top from ending above the segment's middle.
  inside.y = std::min(inside.y, 0.f);
  const Vector3 way = segment.WorldPose().Outward(inside) - top->Position();
  top->SetPosition(top->Position() + way);
  // The thigh takes half the shift, which spreads the bend.
  thigh->SetPosition(thigh->Position() + way * 0.5f);
}
