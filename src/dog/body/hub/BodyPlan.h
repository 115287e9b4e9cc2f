#pragma once
#include "engine/scene/Template.h"

/// How the legs at one end of a dog differ from the template's. Sizes are added shares: 0.2 makes a part a fifth
/// larger.
struct LegBuild {
  int pairs = 1;
  bool hasLeft = true, hasRight = true;
  float girth = 0.3f;         // the template's legs are thin; every dog's genes thicken them
  float top = 0, bottom = 0;  // length of the upper and of the lower leg
  float stance = 0;           // metres outwards, at scale 1
};

/// How a dog's body differs from the template's. The genome's looks code works these numbers out.
struct BodyBuild {
  float scale = 1;
  float length = 0, height = 0, width = 0;  // of the trunk, as added shares
  LegBuild front, back;
};

/// Knows how a dog is put together. It sits on the root of the dog's template, which holds the trunk, the head and the
/// tail; the legs are copies of a template of their own.
class BodyPlan : public Component {
 public:
  Template legTemplate;
  Vector3 hip{0.65f, -0.16f, 0.38f};  // share of a half's length from the waist; above its middle; to either side
  float legEndOffset = 0.4f;          // of a half's length; what further pairs of legs leave free at the waist
  FIELDS(legTemplate, hip, legEndOffset)

  /// Gives a dog that was just made its size and its legs. Its hub is initialized next. The root is then on the ground
  /// below the waist.
  void Build(const BodyBuild& build);

 private:
  void SizeTrunk(const BodyBuild& build, float standingHeight);
  void PlaceCollisionHelpers(const LegBuild& build, bool isFront);
  Ref<Object> AddLeg(const LegBuild& build, bool isFront, bool isLeft, int pair, float hipHeight);
};

/// Adds what every dog in the world carries: its own kind of gravity, and parts that don't hop.
void AddDogPhysics(Object& dog);
