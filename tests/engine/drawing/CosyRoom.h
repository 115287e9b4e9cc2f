#pragma once
#include "engine/drawing/Camera.h"
#include "engine/drawing/meshes/MeshRenderer.h"
#include "engine/scene/Scene.h"

/// A room with furniture and creatures whose limbs bend, for looking, testing and measuring.
class CosyRoom {
 public:
  CosyRoom(World& world, int creatures);

  /// Makes everybody walk on the spot and look around.
  void Move(float time);

  Ref<Camera> camera;
  std::vector<Ref<Object>> creatures;

 private:
  struct Limb {
    std::array<Ref<Object>, 4> bones;
    float phase, girth;
    bool isFront;
  };
  struct Creature {
    Ref<Object> root, head, tail;
    std::array<Limb, 4> limbs;
    float phase;
  };
  Ref<MeshRenderer> Put(const std::string& model, Vector3 place, float heading = 0, float size = 1,
                        Ref<Object> parent = nullptr);
  void Furnish();
  void AddCreature(Vector3 place, float heading, int kind);
  static void Bend(Limb& limb, float swing);

  World& world;
  std::vector<Creature> moving;
};
