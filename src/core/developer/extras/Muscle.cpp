#include "core/developer/extras/Muscle.h"

#include "engine/input/Input.h"
#include "engine/physics/Physics.h"

COMPONENT(Muscle)

static Ref<Body> Attach(const Ref<Object>& point, const Ref<Body>& to) {
  if (!point || !to) return nullptr;
  const Ref<Body> body = point->Add<Body>();
  body->mass = 10;
  body->angularDrag = 0;
  point->Add<Joint>()->settings = JointSettings::Fixed(to);
  return body;
}

void Muscle::Created() {
  muscleBodyA = Attach(attachmentPointA, bodyA);
  muscleBodyB = Attach(attachmentPointB, bodyB);
}

void Muscle::EachFrame() {
  const Input& input = object->world.Get<Input>();
  if (input.IsDown(expandKey)) Expand();
  if (input.IsDown(contractKey)) Contract();
}

void Muscle::Move(float force) {
  if (!muscleBodyA || !muscleBodyB) return;
  const Vector3 apart = (attachmentPointA->Position() - attachmentPointB->Position()).Normalized();
  muscleBodyA->AddForce(apart * force);
  muscleBodyB->AddForce(apart * -force);
}

void Muscle::CreateMuscleChain() {
  static constexpr float spring = 5000, damper = 1000;
  if (!muscleBodyA || !muscleBodyB || !linkRef || !(muscleChainRadius > 0)) return;
  const Vector3 from = attachmentPointA->Position(), way = attachmentPointB->Position() - from;
  const int count = int(way.Length() / (muscleChainRadius / 2));
  Ref<Body> before;
  for (int i = 0; i < count; ++i) {
    const Ref<Object> link = object->world.Make(linkRef, from + way * (float(i) / float(count)));
    if (!link) return;
    link->SetLocalScale({muscleChainRadius, muscleChainRadius, muscleChainRadius});
    const Ref<Body> body = link->GetOrAdd<Body>();
    link->Add<Joint>()->settings =
        before ? JointSettings::Spring(before, spring, damper) : JointSettings::Fixed(muscleBodyA);
    muscleChain.push_back(link);
    before = body;
  }
  if (before) before->object->Add<Joint>()->settings = JointSettings::Fixed(muscleBodyB);

  // Neighbours overlap, and their joints let them. The others touch: each lets those up to its mirror image pass.
  const size_t first = muscleChain.size() - size_t(count);
  for (int j = 0; j < count; ++j)
    for (int other = j + 1; other < count - j; ++other) {
      const auto a = muscleChain[first + size_t(j)]->Get<BallCollider>();
      const auto b = muscleChain[first + size_t(other)]->Get<BallCollider>();
      if (a && b) object->world.Get<Physics>().Ignore(*a, *b);
    }
}
