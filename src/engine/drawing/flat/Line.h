#pragma once
#include "engine/drawing/Renderer.h"
#include "engine/drawing/meshes/Material.h"

/// A ribbon through some points: ropes, beams, marks on the floor.
class Line : public Renderer {
 public:
  std::vector<Vector3> points;
  bool isInWorld = true;  // otherwise the points are given as seen from the object
  bool isClosed = false;  // the last point leads back to the first

  float startWidth = 0.1f, endWidth = 0.1f;  // in metres
  Color startColor, endColor;

  /// Its colour and texture. The texture runs along the line: once, or again each `tile` metres.
  std::shared_ptr<Material> material;
  float tile = 0;

  /// How it is turned about itself: its broad side to the camera, or to where the object's y axis points, as paint on a
  /// floor.
  enum class Facing { Camera, Up };
  Facing facing = Facing::Camera;
  FIELDS_AND(Renderer, points, isInWorld, isClosed, startWidth, endWidth, startColor, endColor, material, tile, facing)

  std::optional<Box> Bounds() override;
  void Draw(Flat& flat) override;

 private:
  /// Its points in the world; neighbours that lie on each other count as one.
  std::vector<Vector3> Course() const;
};
