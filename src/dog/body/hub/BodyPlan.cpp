#include "dog/body/hub/BodyPlan.h"

#include "dog/body/hub/LegController.h"
#include "dog/body/legs/Stabilizer.h"
#include "dog/body/physics/Gravboost.h"
#include "dog/body/physics/Unbouncable.h"
#include "engine/physics/Collider.h"
#include "engine/scene/World.h"

COMPONENT(BodyPlan)

static constexpr float halfPawWidth = 0.24f;  // of the template, and a little more for its sway

/// Sizes of a leg's parts. Girth makes feet higher and wider, but not longer: long feet trip.
static std::array<Vector3, 4> SizesOf(const LegBuild& build, const std::vector<Ref<Object>>& parts) {
  std::array<Vector3, 4> sizes;
  const float girth = 1 + build.girth;
  const Vector3 factors[4] = {{girth, 1, girth},
                              {girth, 1 + build.top, girth},
                              {girth, 1 + build.bottom, girth},
                              {std::min(girth, 1.f), girth, girth}};
  for (size_t i = 0; i < 4; ++i) sizes[i] = parts[i]->LocalPose().scale * factors[i];
  return sizes;
}

/// From the middle of the hip down to the ground.
static float LengthOf(const std::array<Vector3, 4>& sizes) {
  return sizes[1].y + sizes[2].y + sizes[3].y;
}

void BodyPlan::Build(const BodyBuild& build) {
  LegController& hub = *object->Get<LegController>();
  object->Deactivate();  // joints take the pose in which they are switched on as their rest pose
  const Ref<Object> sample = object->world.Make(legTemplate, {}, object);
  float legLength = 0;
  for (const LegBuild* end : {&build.front, &build.back})
    if (end->pairs > 0 && (end->hasLeft || end->hasRight))
      legLength = std::max(legLength, LengthOf(SizesOf(*end, sample->Children())));
  sample->RemoveNow();

  // Hips keep their distance from the belly.
  const float growth = hub.bodyFront->LocalPose().scale.y * build.height;
  const float hipHeight = legLength > 0 ? legLength : hub.bodyFront->LocalPose().scale.y / 2 + hip.y;
  SizeTrunk(build, hipHeight - hip.y + growth / 2);

  hub.frontLegGirth = build.front.girth;
  hub.backLegGirth = build.back.girth;
  hub.legPairs.clear();
  for (const bool isFront : {true, false}) {
    const LegBuild& legs = isFront ? build.front : build.back;
    PlaceCollisionHelpers(legs, isFront);
    for (int pair = 0; pair < legs.pairs; ++pair)
      hub.legPairs.push_back({legs.hasLeft ? AddLeg(legs, isFront, true, pair, hipHeight) : nullptr,
                              legs.hasRight ? AddLeg(legs, isFront, false, pair, hipHeight) : nullptr});
  }
  object->SetLocalScale({build.scale, build.scale, build.scale});
  object->Activate();
}

/// What hangs on a half, like the head, keeps its distance from that half's end and top.
void BodyPlan::SizeTrunk(const BodyBuild& build, float standingHeight) {
  LegController& hub = *object->Get<LegController>();
  for (const Ref<Object>& segment : {hub.bodyFront, hub.bodyBack}) {
    const Vector3 old = segment->LocalPose().scale;
    const Vector3 size = old * Vector3{1 + build.length, 1 + build.height, 1 + build.width};
    const float side = segment == hub.bodyFront ? -1 : 1;
    const Vector3 place = segment->LocalPose().position, newPlace{side * size.x / 2, standingHeight, 0};
    const Vector3 shift = newPlace - place + Vector3{side * (size.x - old.x), size.y - old.y, 0} * 0.5f;
    for (const Ref<Object>& part : object->Children()) {
      const Ref<Joint> joint = part->GetBelow<Joint>(Include::All);
      if (part != hub.bodyFront && joint && joint->settings.connected &&
          joint->settings.connected->object == segment.Get())
        part->SetLocalPosition(part->LocalPose().position + shift);
    }
    segment->SetLocalPosition(newPlace);
    segment->SetLocalScale(size);
  }
}

/// Both lie at the outermost hips. The one around the body stays lower than the back, where loads must be felt.
void BodyPlan::PlaceCollisionHelpers(const LegBuild& build, bool isFront) {
  const LegController& hub = *object->Get<LegController>();
  if (!hub.collisionHelperFront) return;
  const Pose segment = (isFront ? hub.bodyFront : hub.bodyBack)->LocalPose();
  const Vector3 size = segment.scale;
  const auto Place = [&](Object& helper, float height, float radius, float halfWidth) {
    const Vector3 shrink{1 / size.x, 1 / size.y, 1 / size.z};  // it stays round, however the half is stretched
    helper.SetLocalPose({{(hip.x - 0.5f) * (isFront ? -1 : 1), height / size.y, 0}, {}, shrink});
    helper.Get<CapsuleCollider>()->SetShape({}, radius, 2 * std::max(halfWidth, radius), Along::Z);
  };
  const float across = hip.z + build.stance;
  const float clearance = segment.position.y - size.y / 2, keel = std::min(clearance / 3, size.x / 4);
  Place(*(isFront ? hub.collisionHelperFront : hub.collisionHelperBack), -size.y / 2, keel, across);
  Place(*(isFront ? hub.collisionHelperFrontBody : hub.collisionHelperBackBody), 0, 0.47f * std::min(size.x, size.y),
        std::max(across + halfPawWidth * (1 + build.girth), 0.58f * size.z));
}

Ref<Object> BodyPlan::AddLeg(const LegBuild& build, bool isFront, bool isLeft, int pair, float hipHeight) {
  LegController& hub = *object->Get<LegController>();
  const Ref<Object> holder = object->world.Make(legTemplate, {}, object);
  holder->SetLocalPose({});
  holder->name = std::string(isFront ? "Front" : "Back") + (isLeft ? "Left" : "Right") + "Leg" + std::to_string(pair);
  const std::vector<Ref<Object>> parts = holder->Children();
  const std::array<Vector3, 4> sizes = SizesOf(build, parts);

  // Further pairs hang closer to the waist.
  const Ref<Object> segment = isFront ? hub.bodyFront : hub.bodyBack;
  const float length = segment->LocalPose().scale.x;
  const float along = length * hip.x - float(pair) * (length - legEndOffset) / float(build.pairs);
  const float across = hip.z + build.stance;
  const Vector3 hipAt{isFront ? -along : along, hipHeight, isLeft ? -across : across};

  float top = hipHeight;
  for (size_t i = 0; i < 4; ++i) {
    // A part hangs from its joint, which may sit off its middle.
    const Vector3 anchor = parts[i]->Get<Joint>()->settings.anchor * sizes[i];
    parts[i]->Get<Body>()->isKinematic = segment->Get<Body>()->isKinematic;
    parts[i]->SetLocalScale(sizes[i]);
    parts[i]->SetLocalPosition(Vector3{hipAt.x, top, hipAt.z} - anchor);
    if (i > 0) top -= sizes[i].y;
  }
  parts[0]->Get<Joint>()->settings.connected = segment->Get<Body>();
  if (!isLeft) parts[1]->Get<Stabilizer>()->stabilityMultiplier.x *= -1;
  return parts[1];
}

void AddDogPhysics(Object& dog) {
  dog.GetOrAdd<GravboostDog>();
  const LegController& hub = *dog.Get<LegController>();
  const auto Add = [](const Ref<Object>& part) {
    if (part->Get<Body>()) part->GetOrAdd<UnbouncableDog>();
  };
  Add(hub.bodyFront);
  Add(hub.bodyBack);
  for (const LegStructure& leg : hub.GetAllLegStructures())
    for (const Ref<Object>& part : leg.legHolder->Children()) Add(part);
}
