/*
 * Runs one arm as a single routine: a line grows to the body, then a joint on that body is drawn
 * back along the line. The two feed each other, as the line ends at the joint's anchor and its
 * points give the next, nearer connected anchor.
 */
#include "player/inventory/developer/Tendril.h"

#include "engine/drawing/flat/Line.h"
#include "engine/physics/Physics.h"

COMPONENT(Tendril)

Routine Tendril::PullRoutine(Ref<Body> target) {
  co_await Seconds(object->world.random.Between(0, 0.25f));
  for (float reached = 0; target;) {
    const Vector3 way = target->Position() - object->Position();
    // Capped at the present distance, so the equality test below is met exactly on arrival, even
    // if the body moves. With a rate of 100 and a frame of 0.02 s, the line gains 2 a frame.
    reached = std::min(reached + attachRate * FrameSeconds(), way.Length());
    CreateTendrilLine(object->Position() + way.Normalized() * reached, 1);
    if (reached == way.Length()) break;
    co_await NextFrame();
  }
  if (target) {
    Make(finalAttachmentParticleBlueprint, target->Position())->SetLocalScale(Vector3{2, 2, 2} * dustScale);
    CreateAttachmentJoint(*target, target->Position());
  }

  // The lower bound keeps the divisions by startLength from dividing by zero.
  const float startLength = std::max(LineLength(), 0.01f);
  for (float elapsed = 0; attachmentJoint;) {
    elapsed += 2 * FrameSeconds();
    JointSettings& joint = attachmentJoint->settings;
    // The pull starts at its hardest, fades to nothing after about 0.79 s and is full again at
    // about 1.57 s. With a rate of 45 and a frame of 0.02 s, the largest step is 0.9.
    joint.connectedAnchor = PointBeforeTip(std::abs(ascensionRate * std::cos(elapsed)) * FrameSeconds());
    target->Wake();
    CreateTendrilLine(attachmentJoint->Anchor(), LineLength() / startLength);
    // Has to follow CreateTendrilLine, which sets the full width again.
    line->startWidth = Mix(tendrilLineEndWidth, tendrilLineStartWidth, std::min(LineLength() / startLength, 1.f));
    co_await NextFrame();
  }
  object->Remove();
}

void Tendril::CreateAttachmentJoint(Body& target, Vector3 hold) {
  attachmentJoint = target.object->Add<Joint>();
  JointSettings& joint = attachmentJoint->settings;
  joint.configuredInWorldSpace = true;
  joint.anchor = target.object->WorldPose().Inward(hold);
  joint.autoConfigureConnectedAnchor = false;
  joint.xMotion = joint.yMotion = joint.zMotion = JointMotion::Limited;
  joint.linearLimit = {0.1f, 0.5f};
  joint.linearLimitSpring = {5000, 0};
}

void Tendril::CreateTendrilLine(Vector3 end, float phaseFactor) {
  const Vector3 start = object->Position(), aside = Cross(end - start, {0, 1, 0}).Normalized();
  const float length = (end - start).Length();
  line->points = {start};
  // The bends keep 1 away from both ends, so a line no longer than 2 is straight.
  for (float along = 1; along < length - 1; along += tendrilCurveDist)
    line->points.push_back(Mix(start, end, along / length) +
                           aside * (std::sin(length * phaseFactor + along) * tendrilCurveAmount));
  line->points.push_back(end);
  line->startWidth = tendrilLineStartWidth;
  line->endWidth = tendrilLineEndWidth;
}

float Tendril::LineLength() const {
  float length = 0;
  for (size_t i = 1; i < line->points.size(); ++i) length += (line->points[i] - line->points[i - 1]).Length();
  return length;
}

Vector3 Tendril::PointBeforeTip(float distance) const {
  const std::vector<Vector3>& points = line->points;
  // Walks back from the tip: with pieces of 0.5 and a distance of 0.7, it skips one piece and goes
  // 0.2 into the next. A distance beyond the whole line gives its start.
  for (size_t i = points.size() - 1; i > 0; --i) {
    const float piece = (points[i - 1] - points[i]).Length();
    if (distance < piece) return Mix(points[i], points[i - 1], distance / piece);
    distance -= piece;
  }
  return points.front();
}

void Tendril::Removed() {
  // The joint sits on the target's object and would otherwise outlast the arm.
  if (attachmentJoint) attachmentJoint->Remove();
}
