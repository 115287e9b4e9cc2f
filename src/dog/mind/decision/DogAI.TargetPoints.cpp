// Where exactly a dog aims its mouth or walks to.
#include "dog/mind/decision/DogAI.h"
#include "core/objects/ObjectUtil.h"
#include "core/space/BoundingBoxComponent.h"
#include "core/space/RaycastUtil.h"
#include "core/util/Tags.h"
#include "dog/actions/objects/InteractableBase.h"
#include "dog/body/head/FaceController.h"
#include "dog/body/hub/LegController.h"

static Hit results[100];  // of one cast at a time

Vector3 DogAI::MouthPosition(int head) const {
  const Ref<FaceController> face = object->Get<FaceController>();
  const DogHead* found = face ? face->GetDogHeadForIndex(head) : nullptr;
  const Ref<Object> mouth = found ? found->mouthTransform : object->Get<LegController>()->mouth;
  return mouth ? mouth->Position() : FacingPoint();
}

Vector3 DogAI::MiddleOfMouths() const {
  const Ref<FaceController> face = object->Get<FaceController>();
  const int heads = face ? std::max(face->GetNumberOfDogHeads(), 1) : 1;
  Vector3 sum;
  for (int head = 0; head < heads; ++head) sum += MouthPosition(head);
  return sum * (1 / float(heads));
}

Vector3 DogAI::FacingPoint() const {
  return object->Get<LegController>()->internalFacingObj->Position();
}

static bool HasColliderBelow(const Object& object) {
  if (object.Get<Collider>()) return true;
  for (size_t i = 0; i < object.ChildCount(); ++i)
    if (HasColliderBelow(*object.Child(i))) return true;
  return false;
}

/// Only shapes that can be aimed at count, not the helpers around them.
static Ref<Collider> AimCollider(const Object& target) {
  static constexpr int helpers[] = {Layers::collisionHelperLayer, Layers::collisionHelperBodyLayer,
                                    Layers::collideAndIgnoreRaycasts, Layers::collideAndIgnoreRaycastsAndRouting};
  return std::ranges::count(helpers, target.layer) ? nullptr : target.Get<Collider>();
}

/// From the nearest point of its bounds to one on the shape itself, seen from `origin`.
static Vector3 PointOn(Collider& collider, Vector3 origin) {
  const Vector3 near = collider.NearestOnBounds(origin), middle = collider.object->Position();
  if (near == origin) return near;
  Physics& physics = collider.object->world.Get<Physics>();
  const Vector3 way = near - origin;
  std::optional<Hit> hit =
      physics.CastRayAt(collider, origin, way.Normalized() * (way.Length() + (near - middle).Length()));
  if (!hit) hit = physics.CastRayAt(collider, origin, middle - origin);
  return hit ? hit->point : near;
}

static bool IsSized(const Object& object) {
  return object.Scale() != Vector3{};
}

TransformAndPos DogAI::GetBestTransformAndPosForTarget(Object& target, bool topLevel, int chosenHeadIndex) {
  TransformAndPos best;
  if (!target.IsActive()) return best;
  const Ref<InteractableBase> interactable = target.Root().Get<InteractableBase>();
  if (interactable && interactable->HasCustomInteractionPoint())
    return {false, interactable->GetInteractionPointTransform(), interactable->GetInteractionPoint()};

  const Vector3 origin = MouthPosition(chosenHeadIndex);
  if (const Ref<Collider> collider = AimCollider(target)) {
    best = CleanCastToPosition(FacingPoint(), PointOn(*collider, origin), target);
    // What lies in or on something shows its nearest side last.
    if (!best.transform) best = CleanCastToPosition(origin, collider->Bounds().centre, target);
  } else if (topLevel && !HasColliderBelow(target)) {
    return {true, &target, target.Position()};
  }
  float nearest = best.transform ? (best.closestPosition - origin).Length() : std::numeric_limits<float>::infinity();
  for (size_t i = 0; i < target.ChildCount(); ++i) {
    const Ref<Object> child = target.Child(i);
    if (!IsSized(*child)) continue;
    const TransformAndPos found = GetBestTransformAndPosForTarget(*child, false, 0);
    const float distance = (found.closestPosition - origin).Length();
    if (!found.transform || !IsSized(*found.transform) || distance >= nearest) continue;
    best = found;
    nearest = distance;
  }
  return best;
}

Vector3 DogAI::GetBestPosForTarget(Object& target) {
  const TransformAndPos best = GetBestTransformAndPosForTarget(target, true, 0);
  return best.valid ? best.closestPosition : ObjectUtil::GetObjCenter(&target);
}

TransformAndPos DogAI::CleanCastToPosition(Vector3 from, Vector3 position, Object& target) const {
  const Vector3 way = position - from;
  TransformAndPos found{true, &target, position};
  float nearest = std::numeric_limits<float>::infinity();
  const size_t count = RaycastUtil::NavmeshCastAllNonAlloc(object->world, from, way, way.Length() + 0.005f, results);
  for (const Hit& hit : std::span(results, count)) {
    const Object& root = hit.object->Root();
    if (&root == object) continue;
    if (&root != &target.Root()) return {};
    if (hit.distance >= nearest) continue;
    nearest = hit.distance;
    found.transform = hit.object;
    found.closestPosition = hit.point;
  }
  return found;
}

bool DogAI::CanRaycastToObject(Object& target) {
  if (target.Root().tag == Tags::DOG) return CanRaycastToDog(target.Root());
  static constexpr Vector3 aboveFloor{0, 0.1f, 0};  // a ray along the floor itself would meet the floor
  const auto from = ObjectUtil::GetStageHitpoint(object->world, FacingPoint());
  const auto to = ObjectUtil::GetStageHitpoint(object->world, GetBestPosForTarget(target));
  if (!from || !to) return false;
  const Vector3 way = *to - *from;
  const size_t count =
      RaycastUtil::GoodRaycastAllNonAlloc(object->world, *from + aboveFloor, way, way.Length(), results);
  return std::ranges::all_of(std::span(results, count), [&](const Hit& hit) {
    const Object& root = hit.object->Root();
    return root.tag == Tags::DOG || &root == &target.Root();
  });
}

/// As far as the box around the other dog.
bool DogAI::CanRaycastToDog(Object& dog) {
  const Ref<BoundingBoxComponent> box = dog.GetOrAdd<BoundingBoxComponent>();
  const Vector3 mouth = MouthPosition(0), centre = box->GetBoxCenter(), half = box->GetBoxSize();
  const Vector3 way = Most(centre - half, Least(centre + half, mouth)) - mouth;
  const size_t count = RaycastUtil::GoodRaycastAllNonAlloc(object->world, mouth, way, way.Length(), results);
  return std::ranges::none_of(std::span(results, count), [&](const Hit& hit) {
    const Object& root = hit.object->Root();
    return &root != object && &root != &dog;
  });
}
