/*
 * Gives a piece its solid walls and its looks. Assemble lays rings of boxes along the way with
 * AddRing, which also widens the bounds, and then adds the visible parts with Show. The bounds are
 * gathered in world space and made relative to the piece's position at the end.
 */
#include "home/pipes/PipePiece.h"

#include "core/util/Layers.h"
#include "engine/drawing/meshes/MeshRenderer.h"
#include "home/pipes/PipeFlyZone.h"
#include "home/pipes/PipeMeshes.h"
#include "home/pipes/PipeSizes.h"

COMPONENT(PipePiece)

void PipePiece::Assemble(bool hasPieceBefore) {
  static constexpr float halfCell = PipeSizes::step / 2, halfPiece = PipeSizes::pipeSize / 2;
  static constexpr float overlap = halfPiece - halfCell, mitred = -1;
  // Starting from a point at the piece keeps the world's origin out of the bounds.
  bounds = {object->Position(), {}};
  if (shape == Shape::Elbow) {
    // Three rings at 0, 45 and 90 degrees stand in for the curve. The outer two run straight past
    // the cell by the overlap and are mitred towards the middle one.
    AddRing(PipeMeshes::OnElbow(0), overlap, mitred);
    AddRing(PipeMeshes::OnElbow(0.5f), mitred, mitred);
    AddRing(PipeMeshes::OnElbow(1), mitred, overlap);
  } else {
    AddRing({}, halfPiece, halfPiece + (shape == Shape::Long ? PipeSizes::step : 0));
  }
  bounds.centre -= object->Position();

  // One glass is drawn for each piece, so the list of materials must not be empty.
  const auto& glass = potentialMaterials[object->world.random.Whole(0, int(potentialMaterials.size()))];
  const auto& tube = shape == Shape::Elbow  ? PipeMeshes::Elbow()
                     : shape == Shape::Long ? PipeMeshes::Long()
                                            : PipeMeshes::Straight();
  Show("Glass", tube, glass, 0);
  if (hasPieceBefore)
    Show("Collar", PipeMeshes::Collar(), collarMaterial, shape == Shape::Elbow ? halfCell : -halfCell);
  if (shape == Shape::Entrance) Show("Mouth", PipeMeshes::Mouth(), collarMaterial, halfPiece);
}

/// Four boxes around the y of a pose. A reach below 0 stands for a mitre: in an elbow, whose outside is at -z, each box
/// then reaches as far as it must to meet the next ring.
void PipePiece::AddRing(const Pose& at, float back, float ahead) {
  static constexpr float bore = PipeSizes::bore, shell = PipeSizes::shell;
  const Ref<Object> ring = object->world.Make("Ring", object);
  ring->layer = Layers::stageLayer;
  ring->SetLocalPose(at);
  for (const Vector3 side : {Vector3{1, 0, 0}, {-1, 0, 0}, {0, 0, 1}, {0, 0, -1}}) {
    // Neighbouring rings differ by 45 degrees and meet halfway, hence the tangent of 22.5. With a
    // half cell of 5 and a bore of 3, the inner box would reach 0.83 and the outer one 3.31; the
    // sides at x take the outer reach, as they span both.
    const float mitre = std::tan(pi / 8) * (PipeSizes::step / 2 + (side.z > 0 ? -bore : bore));
    const float from = back < 0 ? -mitre : -back, to = ahead < 0 ? mitre : ahead;
    const auto solid = ring->Add<BoxCollider>();
    // Minimum makes the friction 0 whatever the other collider's material says.
    solid->material = {.staticFriction = 0, .dynamicFriction = 0, .frictionCombine = Combine::Minimum};
    // The inner face lies exactly at the bore, and the width of bore + shell closes the corners.
    solid->SetShape({side * (bore + shell / 2) + Vector3{0, (from + to) / 2, 0},
                     {side.x ? shell / 2 : bore + shell, (to - from) / 2, side.z ? shell / 2 : bore + shell}});
    bounds = bounds.Around(solid->Bounds());
  }
}

void PipePiece::Show(const char* name, const std::shared_ptr<Mesh>& mesh, const std::shared_ptr<Material>& material,
                     float y) {
  const auto renderer = object->world.Make(name, object)->Add<MeshRenderer>();
  renderer->object->SetLocalPose({{0, y, 0}});
  renderer->mesh = mesh;
  renderer->materials = {material};
  renderer->castsShadows = false;
}
