#include "dog/mind/senses/DogState.h"

#include "core/space/RaycastUtil.h"
#include "core/util/Tags.h"
#include "dog/body/head/MouthController.h"
#include "dog/body/hub/LegController.h"
#include "dog/body/walking/WalkController.h"
#include "dog/mind/brain/DoggyBrain.h"
#include "dog/mind/decision/DogAI.h"
#include "dog/mind/distractions/Distractions.h"
#include "home/rooms/RoomBase.h"

COMPONENT(DogState)

static Hit results[100];  // of one cast at a time

void DogState::EachFrame() {
  currentStateUpdateTime -= FrameSeconds();
  if (currentStateUpdateTime > 0) return;
  currentStateUpdateTime = stateUpdateTimer;
  CheckFace();
}

void DogState::CheckFace() {
  currentObjectInFrontOfFace = nullptr;
  DogAI& ai = *object->Get<DogAI>();
  if (!ai.Brain().IsInitialized() || ai.Brain().IsDead() || object->Get<MouthController>()->IsCarryingObject()) return;
  const std::optional<Hit> hit = GetFaceHitInfo();
  if (!hit || hit->object->Root().Get<RoomBase>()) return;
  Object& met = hit->object->Root();
  currentObjectInFrontOfFace = &met;

  if (const Ref<Object> target = ai.GetTargetObject()) {
    if (&target->Root() != &met) object->Get<WalkController>()->OnObjectInFrontOfFace(met);
    return;
  }
  const float weight = met.tag == Tags::DOG ? dogDistractionRate : objectDistractionRate;
  ai.TryAddNewDistraction(std::make_shared<DistractionObject>(ai, weight, &met));
}

std::optional<Hit> DogState::GetFaceHitInfo() const {
  const Vector3 mouth = object->Get<DogAI>()->MouthPosition();
  const Vector3 ahead = object->Get<LegController>()->bodyFront->Rotation() * Vector3{-1, 0, 0};
  const size_t count =
      RaycastUtil::GoodBoxCastAllNonAlloc(object->world, {mouth, faceCastExtents}, ahead, {}, faceCastDist, results);
  return RaycastUtil::GetClosestHitIgnoringObjects(std::span(results, count), mouth, {object}, true, true);
}

std::optional<Hit> DogState::GetFaceHitInfoForGauranteedObject(Object& target, Vector3 bitePosition,
                                                               int headIndex) const {
  static constexpr float runUp = 0.5f;  // a ray that begins inside a thing misses it, and a snout can be stuck in one
  const Vector3 mouth = object->Get<DogAI>()->MouthPosition(headIndex), way = bitePosition - mouth;
  const size_t count = RaycastUtil::GoodRaycastAllNonAlloc(object->world, mouth - way.Normalized() * runUp, way,
                                                           runUp + std::max(way.Length() + 0.05f, 1.f), results);
  std::optional<Hit> nearest;
  for (const Hit& hit : std::span(results, count))
    if (&hit.object->Root() == &target.Root() && (!nearest || hit.distance < nearest->distance)) nearest = hit;
  return nearest;
}

/// `side` is 1 for the right and -1 for the left. What it carries is no obstacle, nor is the floor to a dog that lies.
bool DogState::SideBlocked(float side, float zMult) const {
  const LegController& hub = *object->Get<LegController>();
  const Object& front = *hub.bodyFront;
  const Vector3 size = front.Scale(), ahead = front.Rotation() * Vector3{1, 0, 0};
  const float headLength = hub.GetHeadLength();
  const Quaternion rotation = Quaternion::About({0, 1, 0}, std::atan2(-ahead.z, ahead.x) * 180 / pi);
  const Vector3 centre = front.Position() + rotation * Vector3{(size.x - headLength) / 2, 0, 0};
  const Box box{centre, {size.x + headLength / 2, size.y / 4, size.z / 2}};
  const size_t count = RaycastUtil::GoodBoxCastAllNonAlloc(object->world, box, rotation * Vector3{0, 0, side}, rotation,
                                                           size.z / 2 * zMult, results);
  const Ref<Object> carried = object->Get<MouthController>()->GetCarriedObject();
  return std::ranges::any_of(std::span(results, count), [&](const Hit& hit) {
    const Object& met = hit.object->Root();
    return &met != object && !(carried && &met == &carried->Root());
  });
}
