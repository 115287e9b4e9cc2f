#pragma once
#include "engine/scene/Template.h"

class Body;
class Joint;
class Line;

/// One wiggling arm of a tendril bin. It grows from where it stands to a body, takes hold of it by a joint and hauls it
/// in, by fits and starts. It lets go only when the body, the joint or its bin is gone.
class Tendril : public Component {
 public:
  void Reach(Ref<Body> target) { Run(PullRoutine(target)); }

  void Removed() override;

 private:
  Routine PullRoutine(Ref<Body> target);
  void CreateAttachmentJoint(Body& target, Vector3 hold);
  void CreateTendrilLine(Vector3 end, float phaseFactor);
  float LineLength() const;
  /// The point of the line that lies so far from its tip.
  Vector3 PointBeforeTip(float distance) const;

  Ref<Line> line;
  Template finalAttachmentParticleBlueprint;
  float attachRate = 100, ascensionRate = 45;  // metres a second: of growing, and of the hardest pull
  float dustScale = 0.25f;
  float tendrilCurveDist = 0.5f, tendrilCurveAmount = 0.25f;
  float tendrilLineStartWidth = 0.75f, tendrilLineEndWidth = 0.15f;
  FIELDS(line, finalAttachmentParticleBlueprint, attachRate, ascensionRate, dustScale, tendrilCurveDist,
         tendrilCurveAmount, tendrilLineStartWidth, tendrilLineEndWidth)

  Ref<Joint> attachmentJoint;
};
