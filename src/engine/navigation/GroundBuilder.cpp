#include "engine/navigation/GroundBuilder.h"

#include <recastnavigation/DetourNavMesh.h>
#include <recastnavigation/DetourNavMeshBuilder.h>
#include <recastnavigation/Recast.h>

#include <algorithm>
#include <cmath>

#include "engine/base/Log.h"

// All in metres. The plan is a grid of cells; heights are counted in steps.
static constexpr float cellSize = 0.25f, stepSize = 0.05f;
static constexpr float steepestSlope = 45;  // degrees

// What a body needs, in radii: a body of 0.5 m passes below 2 m and steps up 0.3 m.
static constexpr float headroom = 4, climb = 0.6f;

void GroundBuilder::Free::operator()(rcHeightfield* field) const {
  rcFreeHeightField(field);
}

GroundBuilder::GroundBuilder(GroundShapes shapes) : shapes(std::move(shapes)) {}
GroundBuilder::~GroundBuilder() = default;

void GroundBuilder::FillField() {
  field.reset(rcAllocHeightfield());
  rcContext silent(false);
  const Box bounds = shapes.Bounds();
  const Vector3 low = bounds.Low(), high = bounds.High();
  int width = 0, depth = 0;
  rcCalcGridSize(&low.x, &high.x, cellSize, &width, &depth);
  rcCreateHeightfield(&silent, *field, width, depth, &low.x, &high.x, cellSize, stepSize);

  for (const GroundShapes::Block& block : shapes.blocks) Fill(block);
  if (shapes.triangles.empty()) return;

  std::vector<int> indices;
  for (const GroundShapes::Triangle& triangle : shapes.triangles)
    indices.insert(indices.end(), triangle.corners, triangle.corners + 3);
  const int count = int(shapes.triangles.size()), cornerCount = int(shapes.corners.size());
  std::vector<unsigned char> areas(count, RC_NULL_AREA);
  const float* corners = &shapes.corners.data()->x;
  rcMarkWalkableTriangles(&silent, steepestSlope, corners, cornerCount, indices.data(), count, areas.data());
  for (int i = 0; i < count; ++i)
    if (!shapes.triangles[i].isWalkable) areas[i] = RC_NULL_AREA;
  rcRasterizeTriangles(&silent, corners, cornerCount, indices.data(), areas.data(), count, *field);
}

/// Fills every cell that the block touches. Done as triangles it would be hollow, and four times as slow.
void GroundBuilder::Fill(const GroundShapes::Block& block) {
  rcContext silent(false);
  struct Point {
    float x, z;
  };
  Point plan[4];  // in cells
  Point low{INFINITY, INFINITY}, high{-INFINITY, -INFINITY};
  for (int i = 0; i < 4; ++i) {
    plan[i] = {(block.corners[i].x - field->bmin[0]) / cellSize, (block.corners[i].z - field->bmin[2]) / cellSize};
    low = {std::min(low.x, plan[i].x), std::min(low.z, plan[i].z)};
    high = {std::max(high.x, plan[i].x), std::max(high.z, plan[i].z)};
  }
  // How far the middle of a cell lies along each side of the plan, compared with the plan's own reach along it.
  struct Side {
    Point way;
    float from, to;
  } sides[2];
  for (int i = 0; i < 2; ++i) {
    const Point way{plan[i + 1].x - plan[i].x, plan[i + 1].z - plan[i].z};
    const float a = plan[i].x * way.x + plan[i].z * way.z, b = plan[i + 1].x * way.x + plan[i + 1].z * way.z;
    const float cell = (std::abs(way.x) + std::abs(way.z)) / 2 - 1e-3f;  // half a cell, seen along the side
    sides[i] = {way, std::min(a, b) - cell, std::max(a, b) + cell};
  }

  const auto Steps = [&](float height) { return int(std::lround((height - field->bmin[1]) / stepSize)); };
  const int bottom = std::clamp(Steps(block.low), 0, RC_SPAN_MAX_HEIGHT - 1);
  const int top = std::clamp(Steps(block.high), bottom + 1, RC_SPAN_MAX_HEIGHT);
  const int lastX = std::min(int(std::ceil(high.x - 1e-3f)), field->width);
  const int lastZ = std::min(int(std::ceil(high.z - 1e-3f)), field->height);
  for (int z = std::max(int(low.z + 1e-3f), 0); z < lastZ; ++z)
    for (int x = std::max(int(low.x + 1e-3f), 0); x < lastX; ++x) {
      const bool isTouched = std::ranges::all_of(sides, [&](const Side& side) {
        const float at = (x + 0.5f) * side.way.x + (z + 0.5f) * side.way.z;
        return at > side.from && at < side.to;
      });
      if (isTouched)
        rcAddSpan(&silent, *field, x, z, bottom, top, block.isWalkable ? RC_WALKABLE_AREA : RC_NULL_AREA, 1);
    }
}

std::shared_ptr<const GroundMesh> GroundBuilder::Build(float bodyRadius) {
  if (!field) FillField();
  rcContext silent(false);
  const int height = int(std::ceil(headroom * bodyRadius / stepSize)), step = int(climb * bodyRadius / stepSize);
  rcFilterLowHangingWalkableObstacles(&silent, step, *field);
  rcFilterWalkableLowHeightSpans(&silent, height, *field);

  std::unique_ptr<rcCompactHeightfield, void (*)(rcCompactHeightfield*)> open(rcAllocCompactHeightfield(),
                                                                              rcFreeCompactHeightfield);
  rcBuildCompactHeightfield(&silent, height, step, *field, *open);
  rcErodeWalkableArea(&silent, int(std::ceil(bodyRadius / cellSize)), *open);
  static constexpr int smallest = 4, joinsOthersUpTo = 400;  // in cells
  rcBuildRegionsMonotone(&silent, *open, 0, smallest, joinsOthersUpTo);

  std::unique_ptr<rcContourSet, void (*)(rcContourSet*)> outlines(rcAllocContourSet(), rcFreeContourSet);
  rcBuildContours(&silent, *open, 1.0f, 0, *outlines);
  std::unique_ptr<rcPolyMesh, void (*)(rcPolyMesh*)> polygons(rcAllocPolyMesh(), rcFreePolyMesh);
  rcBuildPolyMesh(&silent, *outlines, DT_VERTS_PER_POLYGON, *polygons);
  if (!polygons->npolys) return std::make_shared<GroundMesh>(nullptr);
  std::unique_ptr<rcPolyMeshDetail, void (*)(rcPolyMeshDetail*)> hills(rcAllocPolyMeshDetail(), rcFreePolyMeshDetail);
  // Upright boxes alone make flat ground, which needs no heights of its own.
  if (!shapes.triangles.empty()) rcBuildPolyMeshDetail(&silent, *polygons, *open, 4 * cellSize, 2 * stepSize, *hills);
  std::fill(polygons->flags, polygons->flags + polygons->npolys, 1);  // 0 would hide them from every search

  dtNavMeshCreateParams given{};
  given.verts = polygons->verts;
  given.vertCount = polygons->nverts;
  given.polys = polygons->polys;
  given.polyAreas = polygons->areas;
  given.polyFlags = polygons->flags;
  given.polyCount = polygons->npolys;
  given.nvp = polygons->nvp;
  given.detailMeshes = hills->meshes;
  given.detailVerts = hills->verts;
  given.detailVertsCount = hills->nverts;
  given.detailTris = hills->tris;
  given.detailTriCount = hills->ntris;
  given.walkableHeight = headroom * bodyRadius;
  given.walkableRadius = bodyRadius;
  given.walkableClimb = climb * bodyRadius;
  std::copy_n(polygons->bmin, 3, given.bmin);
  std::copy_n(polygons->bmax, 3, given.bmax);
  given.cs = cellSize;
  given.ch = stepSize;
  given.buildBvTree = true;
  unsigned char* data = nullptr;
  int size = 0;
  dtNavMesh* mesh = dtCreateNavMeshData(&given, &data, &size) ? dtAllocNavMesh() : nullptr;
  if (!mesh || dtStatusFailed(mesh->init(data, size, DT_TILE_FREE_DATA))) {
    Log::Error("Ground with " + std::to_string(polygons->npolys) + " polygons is too much for one place.");
    dtFree(data);
    dtFreeNavMesh(mesh);
    mesh = nullptr;
  }
  return std::make_shared<GroundMesh>(mesh);
}
