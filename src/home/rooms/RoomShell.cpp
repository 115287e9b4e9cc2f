#include "home/rooms/RoomShell.h"

#include "core/util/Layers.h"
#include "engine/drawing/Light.h"
#include "engine/drawing/meshes/MeshRenderer.h"
#include "engine/drawing/meshes/Shapes.h"
#include "engine/navigation/NavigationShape.h"
#include "engine/physics/Collider.h"
#include "home/construction/ConstructionGrid.h"
#include "home/pipes/PipeSizes.h"
#include "home/rooms/RoomBase.h"

COMPONENT(RoomShell)

namespace {

constexpr Vector3 allAxes{1, 1, 1};

/// 1 on the axis across that wall, 0 on the others.
Vector3 AxisAcross(WallDirection direction) {
  const Vector3 outward = OutwardStep(direction).ToVector();
  return outward * outward;
}

/// `all`, with what `from` has on one axis.
Vector3 With(Vector3 all, Vector3 axis, Vector3 from) {
  return all + (from - all) * axis;
}

/// What is left of a slab beside holes that lie in a row along `row` and are equally wide along `across`.
std::vector<Box> AroundHoles(const Box& slab, const std::vector<Box>& holes, Vector3 row, Vector3 across) {
  if (holes.empty()) return {slab};
  const Vector3 low = With(slab.Low(), across, holes[0].Low()), high = With(slab.High(), across, holes[0].High());
  std::vector<Box> boxes{Box::FromCorners(slab.Low(), With(slab.High(), across, low)),
                         Box::FromCorners(With(slab.Low(), across, high), slab.High())};
  Vector3 from = low;
  for (const Box& hole : holes) {
    boxes.push_back(Box::FromCorners(from, With(high, row, hole.Low())));
    from = With(from, row, hole.High());
  }
  boxes.push_back(Box::FromCorners(from, high));
  return boxes;
}

/// Adds a box to a mesh: those of its sides that `keeps` wants, by their normal. Pictures span `whole`.
void AddSides(MeshData& mesh, const Box& box, float radius, const Box& whole, auto keeps) {
  const MeshData shape = Shapes::RoundBox(box.half, radius);
  const uint32_t first = uint32_t(mesh.vertices.size());
  for (MeshData::Vertex vertex : shape.vertices) {
    vertex.position += box.centre;
    const Vector3 at = vertex.position - whole.Low(), size = whole.half * 2;
    vertex.uv = {std::abs(vertex.normal.x) > 0.5f ? at.z / size.z : at.x / size.x,
                 std::abs(vertex.normal.y) > 0.5f ? at.z / size.z : at.y / size.y};
    // Sides that look away from the light glow in their own colours, or they would turn grey.
    vertex.surface[3] = uint8_t(62 * SmoothShare(-Dot(vertex.normal, Light().towards), -0.3f, 0.4f));
    mesh.vertices.push_back(vertex);
  }
  for (const uint32_t index : shape.indices)
    if (keeps(shape.vertices[index].normal)) mesh.indices.push_back(first + index);
}

}  // namespace

void RoomShell::Created() {
  RoomBase& room = *object->Get<RoomBase>();
  using enum WallDirection;
  for (const WallDirection direction : {LEFT, RIGHT, UP, DOWN, FRONT, BACK})
    room.allWalls.push_back(MakeWall(direction));
  MakeFrame(room);
}

Box RoomShell::SlabOf(WallDirection direction) const {
  const Vector3 halfThickness = allAxes * (thickness / 2);
  return {OutwardStep(direction).ToVector() * (half - halfThickness), With(half, AxisAcross(direction), halfThickness)};
}

Box RoomShell::HoleOf(const Connector& connector) const {
  const GridCell dimensions = ConstructionGrid::GetDimensionsForRoom(half);
  const Vector3 anywhere = ConstructionGrid::GetRoomPosForCoords({}, dimensions);
  const GridCell corner =
      ConstructionGrid::GetStartingCoordsForRoom(anywhere, ConstructionGrid::GetInflatedSizeForRoom(dimensions));
  const Vector3 before = ConstructionGrid::MiddleOf(corner + connector.gridCellOffset) - anywhere;
  const Box slab = SlabOf(connector.wall);
  const Vector3 axis = AxisAcross(connector.wall);
  return {With(before, axis, slab.centre), With(allAxes * PipeSizes::bore, axis, slab.half)};
}

Ref<WallBase> RoomShell::MakeWall(WallDirection direction) {
  static constexpr const char* names[] = {"Left", "Right", "Ceiling", "Floor", "Front", "Back"};
  const Box slab = SlabOf(direction);
  const Ref<WallBase> wall = object->world.Make(names[int(direction)], object)->Add<WallBase>();
  wall->object->SetLocalPosition(slab.centre);
  wall->wallDirection = direction;
  wall->centerPoint = wall->object;
  wall->canFade = direction != WallDirection::DOWN;
  wall->UVScale = {1, 1};  // the materials say how large their prints are
  // It stays whole where pipes open: dogs find those by their links.
  const auto ground = wall->object->Add<NavigationShape>();
  ground->box = {{}, slab.half};
  ground->isWalkable = direction == WallDirection::DOWN;

  const bool isCeiling = direction == WallDirection::UP;
  std::vector<Box> holes, seenHoles;
  for (const Connector& connector : connectors) {
    if (connector.wall != direction) continue;
    static constexpr float seam = 0.2f;  // so wide, the edge of the wall hides behind the mouth of the pipe
    holes.push_back(HoleOf(connector));
    seenHoles.push_back({holes.back().centre, holes.back().half + (allAxes - AxisAcross(direction)) * seam});
    const Ref<Object> plug = MakePanel("Plug", *wall, {holes.back()}, {seenHoles.back()});
    wall->wallStateStructures.push_back({connector.label, plug, !isCeiling, isCeiling, connector.gridCellOffset});
  }
  wall->canBecomeDoor = !holes.empty();
  const Vector3 row = isCeiling ? Vector3{1, 0, 0} : Vector3{0, 1, 0}, across{0, 0, 1};
  MakePanel("Panel", *wall, AroundHoles(slab, holes, row, across), AroundHoles(slab, seenHoles, row, across));
  wall->renderers = wall->object->GetAllBelow<MeshRenderer>(Include::All);
  return wall;
}

/// All panels of a wall are measured from its middle, so that a print runs on from one to the next.
Ref<Object> RoomShell::MakePanel(const std::string& name, WallBase& wall, const std::vector<Box>& solids,
                                 const std::vector<Box>& boxes) {
  static constexpr float skirtingHeight = 0.9f, skirtingDepth = 0.16f;
  const Box slab = SlabOf(wall.wallDirection), whole{{}, slab.half};
  const Vector3 inward = -OutwardStep(wall.wallDirection).ToVector();
  const bool isFloor = inward.y > 0, isUpright = inward.y == 0;
  const float floorHeight = thickness - half.y;

  const Ref<Object> panel = object->world.Make(name, wall.object);
  panel->SetLocalPose({});
  panel->layer = Layers::stageLayer;
  for (const Box& box : solids) {
    const auto solid = panel->Add<BoxCollider>();
    solid->SetShape({box.centre - slab.centre, box.half});
    if (isFloor) solid->material = {.staticFriction = 1, .dynamicFriction = 1};
  }
  MeshData lining, outside, strips;
  for (Box box : boxes) {
    box.centre -= slab.centre;
    // Where walls overlap, only the frame is to be seen.
    const Vector3 inner = With(half - allAxes * thickness, inward * inward, slab.half);
    const Box seen = Box::FromCorners(Most(box.Low(), -inner), Least(box.High(), inner));
    if (std::min({seen.half.x, seen.half.y, seen.half.z}) < 0.01f) continue;
    AddSides(lining, seen, 0, whole, [&](Vector3 normal) { return Dot(normal, inward) > 0.5f; });
    AddSides(outside, seen, 0, whole, [&](Vector3 normal) { return Dot(normal, inward) < -0.5f; });
    if (!isUpright || seen.Low().y > floorHeight + 0.01f) continue;
    // Its round ends hide in the next strip, but for those beside a pipe.
    const Vector3 along = Vector3{1, 0, 1} - inward * inward;
    const auto Reach = [&](float end) {
      return along * (boxes.size() == 1 || end > Dot(inner, along) - 0.01f ? skirtingDepth : 0);
    };
    Box strip =
        Box::FromCorners(seen.Low() - Reach(-Dot(seen.Low(), along)), seen.High() + Reach(Dot(seen.High(), along)));
    strip = {strip.centre + inward * (thickness / 2), With(strip.half, inward * inward, allAxes * skirtingDepth)};
    strip.centre.y = floorHeight;
    strip.half.y = skirtingHeight;
    AddSides(strips, strip, skirtingDepth * 0.7f, whole, [](Vector3) { return true; });
  }
  const auto Part = [&](const char* partName) {
    const Ref<Object> part = object->world.Make(partName, panel);
    part->SetLocalPose({});
    return part;
  };
  wall.wallRenderers.push_back(Show(panel, std::move(lining), boards));
  // The front has no outside, so that one always looks into the room.
  if (!isFloor && wall.wallDirection != WallDirection::FRONT) Show(Part("Boards"), std::move(outside), boards);
  if (isUpright && wall.wallDirection != WallDirection::FRONT)
    wall.wallTrimRenderers.push_back(Show(Part("Skirting"), std::move(strips), boards));
  return panel;
}

void RoomShell::MakeFrame(RoomBase& room) {
  static constexpr float beam = 0.72f, knob = 1.05f, plinth = 0.85f;  // half their thickness
  const Ref<Object> frame = object->world.Make("Frame", object);
  frame->SetLocalPose({});
  const auto Add = [&](const char* name, Box box, float radius, const std::shared_ptr<Material>& material) {
    const Ref<Object> part = object->world.Make(name, frame);
    part->SetLocalPose({box.centre});
    return Show(part, Shapes::RoundBox(box.half, radius), material);
  };
  const Vector3 edge = half - allAxes * (thickness / 3);
  const auto Beam = [&](Vector3 side) {
    return Add("Beam", {side * edge, With(edge, side * side, allAxes * beam)}, 0.3f, beams);
  };
  const auto Knob = [&](Vector3 corner) { return Add("Knob", {corner * edge, allAxes * knob}, 0.7f, knobs); };
  room.frameFrontTop = Beam({0, 1, -1});
  room.frameFrontLeft = Beam({-1, 0, -1});
  room.frameFrontRight = Beam({1, 0, -1});
  room.frameLeftTop = Beam({-1, 1, 0});
  room.frameRightTop = Beam({1, 1, 0});
  room.frameBackTop = Beam({0, 1, 1});
  room.frameBackLeft = Beam({-1, 0, 1});
  room.frameBackRight = Beam({1, 0, 1});
  room.frameConnectorFrontLeft = Knob({-1, 1, -1});
  room.frameConnectorFrontRight = Knob({1, 1, -1});
  room.frameConnectorBackLeft = Knob({-1, 1, 1});
  room.frameConnectorBackRight = Knob({1, 1, 1});
  const float justBelowFloor = thickness - half.y - 0.04f;
  Add("Plinth", {{0, justBelowFloor - plinth, 0}, {half.x + 0.8f, plinth, half.z + 0.8f}}, 0.4f, beams);
}

Ref<MeshRenderer> RoomShell::Show(Ref<Object> on, MeshData mesh, const std::shared_ptr<Material>& material) {
  const auto renderer = on->Add<MeshRenderer>();
  renderer->mesh = std::make_shared<Mesh>(std::move(mesh));
  renderer->materials = {material};
  renderer->castsShadows = false;
  return renderer;
}
