#include "engine/physics/ColliderCore.h"

#include "engine/base/Log.h"
#include "engine/scene/Object.h"

static uint32_t lastNumber = 0;

ColliderCore::ColliderCore(Collider& collider) : collider(collider), number(++lastNumber) {}

ColliderCore::~ColliderCore() {
  for (const Collider* other : ignored) {
    std::vector<const Collider*>& theirs = Of(*other).ignored;
    theirs.erase(std::ranges::lower_bound(theirs, &collider));
  }
}

Collider& ColliderCore::At(const btCollisionObject& object, int piece) {
  const btCollisionShape* shape = object.getCollisionShape();
  if (shape->isCompound()) shape = static_cast<const btCompoundShape*>(shape)->getChildShape(std::max(piece, 0));
  return *static_cast<Collider*>(shape->getUserPointer());
}

/// The collider's object as the body's object sees it, in metres. Going down the tree keeps it exact in far places,
/// where world poses are rounded to a millimetre.
Pose ColliderCore::SeenFromBody() const {
  const Object* top = body->body.object;
  Pose pose;
  for (const Object* place = collider.object; place != top; place = &*place->Parent())
    pose = place->LocalPose().Outward(pose);
  return Pose{{}, {}, top->Scale()}.Outward(pose);
}

bool ColliderCore::Fit() {
  Pose pose = body ? SeenFromBody() : collider.object->WorldPose();
  const Vector3 middle = pose.Outward(collider.Middle());
  if (!middle.IsFinite()) {
    if (!std::exchange(hasComplained, true))
      Log::Error("The collider of \"" + collider.object->name + "\" was given a place that is not a number.");
    if (shape) return false;
    pose = {};
  }
  // A mesh is another shape on a body than as scenery.
  const bool isResized = !shape || pose.scale != fittedScale || bool(body) != isFittedToBody;
  if (isResized) {
    if (body) body->DropShape();
    shape = collider.MakeShape(pose.scale);
    shape->setUserPointer(&collider);
    fittedScale = pose.scale;
    isFittedToBody = bool(body);
  }
  const btTransform before = place;
  place = ToBullet(middle.IsFinite() ? middle : Vector3{}, pose.rotation);
  return isResized || !(place == before);
}

btTransform ColliderCore::WorldPlace() {
  if (body) return body->ObjectPose() * place;
  Fit();
  return place;
}

btScalar ColliderCore::Volume() const {
  btVector3 low, high;
  shape->getAabb(btTransform::getIdentity(), low, high);
  const btVector3 size = high - low;
  return size.x() * size.y() * size.z();
}
